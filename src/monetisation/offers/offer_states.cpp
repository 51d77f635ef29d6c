/*
 * Decides from the clock, the player's record and the design data whether an offer, a bank sale or
 * the piggy bank is open. OfferStateBase supplies the time and payer checks, and OfferState adds
 * purchase limits and A/B tests. Changes of an offer's state go through the handler set in its
 * constructor, which opens windows and publishes the start. The bank and the piggy bank replace
 * SetState with rules of their own. A start time of 0 means "not started" throughout.
 */
#include "monetisation/offers/offer_states.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "foundation/lifecycle/play_state.h"
#include "monetisation/ab_test_manager.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_announcements.h"
#include "monetisation/offers/offer_goods.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "world/world_manager.h"

std::int64_t OfferStateBase::SecondsLeft() const {
    // With start 1000, duration 600 and the time 1700, the difference is -100 and the result 0. A
    // duration of 0 puts the end at the start, so the result is 0 from the start on.
    return std::max<std::int64_t>(EndTime() - UnixTime::NowTime(), 0);
}

bool OfferStateBase::IsRunning() const {
    const bool hasBegun = StartTime() != 0 && StartTime() <= UnixTime::NowTime();
    // This goes by times and not by State(). An offer without a duration has no seconds left once
    // begun, so it does not count as running.
    return hasBegun && SecondsLeft() > 0 && OriginData.IsDonaterValid(UserManager::IsPaying());
}

bool OfferStateBase::IsCurrent() const {
    return IntervalStateData::IsCurrent() && OriginData.IsDonaterValid(UserManager::IsPaying());
}

void OfferStateBase::SetViewed() {
    if (_save.IsReviewed()) return;
    // The flag is set before the event goes out, so a listener that calls SetViewed again returns
    // at once.
    _save.SetReviewed(true);
    Publish(EventType::OfferViewed);
}

void OfferStateBase::Publish(EventType event) const {
    EventListener::OnDataUpdate(OfferEventData(event, OriginData.Id, _save.OfferStartParams(), {}));
}

// ---- offers

OfferState::OfferState(const OffersDataItem& item, OfferSaveData& save) : OfferStateBase(item, save), SaveData(save) {
    // The number of items is known only from the design data, so the marks are made here, before
    // anything asks for them.
    if (item.OfferType == OffersDataItem::Type::FirstPayment)
        save.EnsureSubOffers(item.FirstPayment.FirstPaymentItem.size());
    // The handler captures this, so the state must stay at its address while subscribed.
    StateChanged.Subscribe([this](IntervalState state) {
        ShowPopUpOffer(state);
        ShowFirstPaymentOffer(state);
        HandleStart(state);
    });
}

bool OfferState::IsCurrent() const {
    // A one-time offer stops being current as soon as its last item is sold, even with time left.
    return OfferStateBase::IsCurrent() && !IsSoldByLimit() && IsValidForAbTest();
}

bool OfferState::IsRunning() const {
    return OfferStateBase::IsRunning() && !IsSoldByLimit() && IsValidForAbTest();
}

bool OfferState::IsOneTime() const {
    switch (OriginData.OfferType) {
        case OffersDataItem::Type::MaterialsPack:
            return OriginData.OfferMaterialPackData.IsOneTime;
        case OffersDataItem::Type::Unit:
            return OriginData.OfferUnitData.IsOneTime;
        case OffersDataItem::Type::PopUp:
            return OriginData.PopUpOfferData.IsOneTime;
        default:
            // An offer for the first payment is one-time by its nature; the remaining types can be
            // bought again and again.
            return OriginData.OfferType == OffersDataItem::Type::FirstPayment;
    }
}

bool OfferState::IsSold(std::size_t item) const {
    if (!IsOneTime()) return false;
    const bool hasItems = OriginData.OfferType == OffersDataItem::Type::FirstPayment;
    // Only first-payment offers track each item. For the others, one purchase sells the whole
    // offer.
    if (hasItems ? SaveData.IsSoldOut(item) : SaveData.CountPurchase() > 0) return true;
    const std::vector<std::string> products = OfferGoods::ProductsOf(OriginData);
    // A payment still under way blocks a second purchase of the same product. An index past the
    // products is not sold.
    return item < products.size() && IapManager::IsOnItsWay(OriginData.Id, products[item]);
}

bool OfferState::IsSoldByLimit() const {
    if (!IsOneTime()) return false;
    // One unsold item keeps the offer open: with items sold, unsold, sold, the loop stops at the
    // second.
    for (std::size_t item = 0; item < OfferGoods::ProductsOf(OriginData).size(); ++item)
        if (!IsSold(item)) return false;
    return true;
}

bool OfferState::IsValidForAbTest() const {
    return !OriginData.IsAbTest || AbTestManager::AbTestHandler().IsInvolvedInAbTest(OriginData.AbTest);
}

bool OfferState::IsListed() const {
    return std::ranges::count(OriginData.StartParams.Worlds, WorldManager::CurrentWorldName()) > 0;
}

int OfferState::BannerId() const {
    if (OriginData.OfferType == OffersDataItem::Type::Unit) return OriginData.OfferUnitData.BigBannerId;
    const bool isThemed = OriginData.OfferType == OffersDataItem::Type::ThemedMaterial;
    return isThemed ? OriginData.OfferThemedMaterialData.BigBannerId : NoBanner;
}

bool OfferState::IsUnitOfferForBanner(int bannerId) const {
    return OriginData.OfferType == OffersDataItem::Type::Unit && BannerId() == bannerId;
}

bool OfferState::IsThemedMaterialOfferForBanner(int bannerId) const {
    return OriginData.OfferType == OffersDataItem::Type::ThemedMaterial && BannerId() == bannerId;
}

bool OfferState::IsBannerActive() const {
    if (BannerId() == NoBanner) return true;
    const BannerState* banner = OfferManager::Banners().GetById(BannerId());
    // A banner id that the manager does not know counts as closed.
    return banner && banner->State() == IntervalState::Current;
}

/// Opens the window of a pop-up offer that has begun. An offer bound to worlds waits for a tap on its icon.
void OfferState::ShowPopUpOffer(IntervalState state) const {
    // A change that comes before the world is loaded opens no window here, and an offer already
    // seen stays quiet.
    if (state == IntervalState::Current && PlayState::IsWorldLoaded() &&
        OriginData.OfferType == OffersDataItem::Type::PopUp && !IsListed() && !SaveData.IsReviewed())
        OfferAnnouncements::OpenWindow(OriginData.Id);
}

void OfferState::ShowFirstPaymentOffer(IntervalState state) {
    // Unlike a pop-up offer, this one waits for the world. The tutorial and the "seen" flag are
    // checked when the window is about to open, not now.
    if (state == IntervalState::Current && OriginData.OfferType == OffersDataItem::Type::FirstPayment)
        OfferAnnouncements::WhenWorldIsLoaded(*this, [this] { OpenFirstPaymentWindow(); });
}

void OfferState::OpenFirstPaymentWindow() const {
    if (!TutorialManager::IsTutorialActive() && !SaveData.IsReviewed()) OfferAnnouncements::OpenWindow(OriginData.Id);
}

void OfferState::HandleStart(IntervalState state) const {
    if (state == IntervalState::Current && PlayState::IsWorldLoaded()) Publish(EventType::OfferAppeared);
}

// ---- the bank

BankState::BankState(const OffersDataItem& item, BankSaveData& save) : OfferStateBase(item, save), SaveData(save) {
    // One second into Unix time: not 0, so the bank counts as started, yet earlier than the start
    // of any real sale.
    constexpr int BeforeEverySale = 1;
    if (IsPermanent() && save.StartTime() == 0) save.SetStartTime(BeforeEverySale);
}

void BankState::SetState() {
    // Permanent prices skip the time and payer checks.
    IsPermanent() ? Assign(IntervalState::Current) : OfferStateBase::SetState();
}

// ---- the piggy bank

PiggyBankState::PiggyBankState(const OffersDataItem& item, PiggyBankSaveData& save)
    : OfferStateBase(item, save), SaveData(save) {
    // With start 1000, duration 500 and a pause of 200, a new cycle begins once the time is past
    // 1700. The check runs only on construction, and the bucks saved so far are kept. A piggy bank
    // that never started is left alone.
    if (save.StartTime() != 0 && EndTime() + item.PiggyBankOfferData.StartInterval < UnixTime::NowTime())
        save.SetStartTime(UnixTime::NowTime());
}

bool PiggyBankState::IsPaymentOnItsWay() const {
    return IapManager::IsOnItsWay(OriginData.Id, OriginData.PiggyBankOfferData.PlatformPriceKey);
}

bool PiggyBankState::IsForSale() const {
    // Reward.First is the least amount for sale; Reward.Second, in IsFull, is where feeding stops.
    return SaveData.BucksInPiggyBank() >= OriginData.PiggyBankOfferData.Bucks.Reward.First && !IsPaymentOnItsWay();
}

void PiggyBankState::Feed() {
    // The limit is checked before adding: with a limit of 100 and 7 for each order, 98 becomes
    // 105, and the next order adds nothing.
    if (!IsFull())
        SaveData.SetBucksInPiggyBank(SaveData.BucksInPiggyBank() + OriginData.PiggyBankOfferData.Bucks.OrderPrice);
}

void PiggyBankState::SetState() {
    // The order of the checks matters: a start still ahead comes first, then an open run, then
    // waiting for events, which needs a record that never started. What remains, such as the pause
    // between cycles, is Done.
    if (UnixTime::NowTime() < StartTime()) return Assign(IntervalState::Future);
    if (StartTime() != 0 && IsCurrent()) return Assign(IntervalState::Current);
    if (SaveData.StartTime() == 0 && OriginData.StartParams.EventParams.IsAvailableEvents())
        return Assign(IntervalState::Event);
    Assign(IntervalState::Done);
    OfferAnnouncements::RefreshMainScreen();
}
