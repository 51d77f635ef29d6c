/*
 * Keeps, for coins and for bucks, the offer whose prices hold now and the permanent one. Changes
 * of state drive it: a state that becomes current may take the slot of its currency, and when one
 * is done, the latest current one left gets the slot. `BankOfferChanged` is raised after each such
 * choice. A purchase gives the goods first, then updates and publishes the offer's state, if it
 * still has one.
 */
#include "monetisation/offers/bank_service.h"

#include <limits>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "foundation/lookups/admin_data_helper.h"
#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_announcements.h"
#include "monetisation/offers/offer_goods.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager.h"

namespace {
/// The field of `slots` that holds the bank's offer for this currency; null for a material that has no sales.
Ref<BankState>* SlotOf(ActiveBankOffer& slots, int sid) {
    if (AdminDataHelper::IsCoin(sid)) return &slots.Coins;
    return AdminDataHelper::isBuck(sid) ? &slots.Bucks : nullptr;
}
}  // namespace

void BankService::Initialize() {
    IntervalService::Initialize();
    // The first permanent state of each currency stays; later ones do not replace it.
    for (BankState& state : States())
        if (auto* slot = SlotOf(_permanent, state.MaterialSid()); slot && !*slot && state.IsPermanent()) *slot = &state;
}

ActiveBankOffer BankService::Sales() const {
    ::ActiveBankOffer sales = _active;
    // Only the copy is changed, so a permanent offer stays active in the bank.
    for (Ref<BankState>* slot : {&sales.Coins, &sales.Bucks})
        if (*slot && (*slot)->IsPermanent()) *slot = nullptr;
    return sales;
}

int BankService::NewOfferCount() const {
    const auto isNew = [](const Ref<BankState>& sale) { return int(sale && !sale->SaveData.IsReviewed()); };
    return isNew(Sales().Coins) + isNew(Sales().Bucks);
}

std::vector<BankState*> BankService::AllOffersWithPush() const {
    return Where([](const BankState& state) { return state.OriginData.IsNeedPushNotification; });
}

std::vector<std::unique_ptr<BankState>> BankService::FutureOffers() const {
    auto sales = Stored();
    // An offer that begins at this very moment counts as begun.
    std::erase_if(sales, [](const auto& sale) { return sale->StartTime() <= UnixTime::NowTime(); });
    return sales;
}

// ---- the slots

void BankService::OnStateChanged(BankState& bankState) {
    if (bankState.State() == IntervalState::Current) ActivateBankOffer(bankState);
    if (bankState.State() == IntervalState::Done) DeactivateBankOffer(bankState);
    OfferAnnouncements::RefreshMainScreen();
}

void BankService::ActivateBankOffer(BankState& bankState) {
    if (Ref<BankState>* slot = SlotOf(_active, bankState.MaterialSid())) {
        // The later start wins, and a tie changes nothing. If the slot's offer began at 100, one
        // from 90 or 100 is turned away without event or window, and one from 101 takes over. A
        // state that becomes current twice ties with itself.
        if (*slot && (*slot)->StartTime() >= bankState.StartTime()) return;
        *slot = &bankState;
        BankOfferChanged.Raise();
    }
    // The step looks up the sale of bucks when it runs, so after a load it goes by the sale that
    // holds then.
    OfferAnnouncements::WhenWorldIsLoaded(bankState, [this] { OpenSaleReminderWindow(); });
}

// Has to run after the state has left `Current`, or `GetSuitableOffer` could choose it again. The
// slot becomes null if no other offer of this currency runs.
void BankService::DeactivateBankOffer(const BankState& bankState) {
    Ref<BankState>* slot = SlotOf(_active, bankState.MaterialSid());
    if (!slot) return;
    *slot = GetSuitableOffer(bankState.MaterialSid());
    BankOfferChanged.Raise();
}

bool BankService::HasRoomFor(const IntervalStateData& offer) const {
    // The cast relies on this service holding only `BankState`, which is an `OfferStateBase`.
    return OfferManager::HasRoomFor(static_cast<const OfferStateBase&>(offer));
}

BankState* BankService::GetSuitableOffer(int materialId) const {
    BankState* latest = nullptr;
    for (BankState& state : States())
        if (state.State() == IntervalState::Current && state.MaterialSid() == materialId &&
            (!latest || state.StartTime() >= latest->StartTime()))
            latest = &state;
    return latest;
}

void BankService::OpenSaleReminderWindow() const {
    if (const Ref<BankState> sale = Sales().Bucks;
        sale && !sale->SaveData.IsReviewed() && !TutorialManager::IsTutorialActive())
        OfferAnnouncements::OpenWindow(sale->OriginData.Id);
}

// ---- purchases

void BankService::AddReward(const OffersDataItem& offer, std::size_t item, const std::string& iapProductId,
                            const OfferGoods::List& promised) {
    Log::Info("Add reward offer id{}", offer.Id);
    BankState* state = GetById(offer.Id);
    OfferGoods::Add(offer, item, promised);
    if (state) state->SetState();
    OfferManager::PublishPurchase(offer.Id, state ? &state->SaveData : nullptr, iapProductId);
    // Cleared last, because `PublishPurchase` reads the start parameters from this record.
    if (state) state->SaveData.SetOfferStartParams(std::nullopt);
}

void BankService::AddTestOffer(StartParamsData startParamsData, BankOfferData offerData) {
    // In this list `GetOfferDataById` finds the row, and `HasRoomFor` lets it begin beside other
    // sales.
    OffersDataItem& item = OfferManager::TestDataCollection().emplace_back();
    item.Id = Random::Get().Int(99999, std::numeric_limits<int>::max());
    item.OfferType = OffersDataItem::Type::Bank;
    item.Duration = OfferManager::TestDuration;
    item.StartParams = std::move(startParamsData);
    item.BankOfferData = std::move(offerData);
    AddUnsaved(item);
}
