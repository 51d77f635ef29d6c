/*
 * Answers the screens' questions about offers by filtering the states that the base service holds,
 * and books purchases. Most lists require the Current state, then narrow by type, world or banner;
 * the packs also include sold-out ones. AddReward pays the goods first, then updates the record,
 * publishes the purchase and sets the state anew. The results point at live states, so they are
 * for use at once and not for keeping.
 */
#include "monetisation/offers/offers_service.h"

#include <stdexcept>
#include <tuple>

#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_announcements.h"
#include "monetisation/offers/offer_goods.h"
#include "server/time/unix_time.h"

namespace {

bool IsOnSale(const OfferState& offer) {
    return offer.State() == IntervalState::Current;
}

OffersService::List InUnitOrder(OffersService::List offers) {
    // Offers with equal Order keep the sequence in which the service holds them.
    std::ranges::stable_sort(offers, {}, [](const OfferState* offer) { return offer->OriginData.OfferUnitData.Order; });
    return offers;
}

}  // namespace

bool OffersService::Belongs(const OffersDataItem& item) const {
    using Type = OffersDataItem::Type;
    // The bank and the piggy bank are left out, as they have services of their own. A new offer
    // type is ignored here until it is added.
    constexpr Type Own[] = {Type::MaterialsPack, Type::Unit, Type::ThemedMaterial, Type::PopUp, Type::FirstPayment};
    return std::ranges::count(Own, item.OfferType) > 0;
}

void OffersService::OnStateChanged(OfferState& offer) {
    // Only offers that open or end change what the main screen shows; waiting ones need no
    // refresh.
    if (IsOnSale(offer) || offer.State() == IntervalState::Done) OfferAnnouncements::RefreshMainScreen();
}

bool OffersService::HasRoomFor(const IntervalStateData& offer) const {
    // The cast holds because this service's states are OfferState objects, which derive from
    // OfferStateBase.
    return OfferManager::HasRoomFor(static_cast<const OfferStateBase&>(offer));
}

// ---- questions

int OffersService::NewOfferCount() const {
    return int(std::ranges::count_if(States(), [](const OfferState& offer) {
        // The type test relies on the enum's order, with ThemedMaterial as the last type that
        // counts. An offer is new at 7199 seconds after its start, but not at 7200.
        return IsOnSale(offer) && offer.OriginData.OfferType <= OffersDataItem::Type::ThemedMaterial &&
               offer.IsListed() && !offer.SaveData.IsReviewed() && offer.IsBannerActive() &&
               UnixTime::NowTime() - offer.StartTime() < TimeToNew;
    }));
}

OffersService::List OffersService::GetByBannerId(int bannerId) const {
    return InUnitOrder(Where([=](const OfferState& offer) {
        return IsOnSale(offer) &&
               (offer.IsUnitOfferForBanner(bannerId) || offer.IsThemedMaterialOfferForBanner(bannerId));
    }));
}

OffersService::List OffersService::GetUnitOffersByBannerId(int bannerId) const {
    return InUnitOrder(
        Where([=](const OfferState& offer) { return IsOnSale(offer) && offer.IsUnitOfferForBanner(bannerId); }));
}

OffersService::List OffersService::GetMaterialOffers() const {
    return Where([](const OfferState& offer) {
        // A one-time pack that is sold out turns Done before its time is up. It stays listed until
        // then, so the player still sees it as bought.
        return offer.OriginData.OfferType == OffersDataItem::Type::MaterialsPack && offer.IsListed() &&
               offer.SecondsLeft() > 0 &&
               (IsOnSale(offer) || (offer.State() == IntervalState::Done && offer.IsSoldByLimit()));
    });
}

OffersService::List OffersService::GetSortedMaterialOffers() const {
    List packs = GetMaterialOffers();
    std::ranges::stable_sort(packs, {}, [](const OfferState* pack) {
        // False sorts before true, so packs on sale come first: one on sale with Order 5 precedes
        // a sold one with Order 1. Equal Order puts the pack that ends sooner first.
        return std::tuple(!IsOnSale(*pack), pack->OriginData.OfferMaterialPackData.Order, pack->EndTime());
    });
    return packs;
}

OffersService::List OffersService::GetThemedOffers() const {
    return Where([](const OfferState& offer) {
        return IsOnSale(offer) && offer.OriginData.OfferType == OffersDataItem::Type::ThemedMaterial;
    });
}

OffersService::List OffersService::GetOffersMainUiBubblePanel() const {
    return Where([](const OfferState& offer) {
        return IsOnSale(offer) && offer.IsListed() && offer.OriginData.IsNeedMainUiOfferBubble;
    });
}

OffersService::List OffersService::GetFutureOffers() const {
    return Where([](const OfferState& offer) { return offer.State() == IntervalState::Future; });
}

// ---- purchases

void OffersService::AddReward(const OffersDataItem& offer, std::size_t item, const std::string& iapProductId,
                              const OfferGoods::List& promised) {
    // The state may be gone when a late payment arrives. The goods are paid out and the purchase
    // is published all the same.
    OfferState* state = GetById(offer.Id);
    OfferGoods::Add(offer, item, promised);
    if (state) {
        // Mark the item before raising the count: SetSoldOut fills missing marks from the count,
        // and a count above 0 would mark unsold items as sold.
        if (offer.OfferType == OffersDataItem::Type::FirstPayment) state->SaveData.SetSoldOut(item);
        state->SaveData.SetCountPurchase(state->SaveData.CountPurchase() + 1);
    }
    // The record goes out while it still holds the event that started the offer, which is cleared
    // below.
    OfferManager::PublishPurchase(offer.Id, state ? &state->SaveData : nullptr, iapProductId);
    if (!state) return;
    state->SaveData.SetOfferStartParams(std::nullopt);
    state->SetState();
}

// ---- for developers

void OffersService::AddTestOffer(OffersDataItem testDataItem) {
    // A state keeps only a reference to its design data, so the item moves into a lasting
    // collection first; the parameter ends with this call.
    AddUnsaved(OfferManager::TestDataCollection().emplace_back(std::move(testDataItem)));
}

void OffersService::ActivateAllOffersByNowTime() {
    for (OfferState& offer : States())
        if (!IsOnSale(offer)) offer.StartAt(UnixTime::NowTime());
}

void OffersService::ActivateAllOffersByEvents() {
    for (OfferState& offer : States()) {
        // Offers with a fixed start time do not depend on events and are skipped.
        if (IsOnSale(offer) || offer.OriginData.StartParams.StartTime != 0) continue;
        // Progress is set to the required amount, as if the player had earned the start.
        offer.SaveData.SetCurrentAmount(offer.OriginData.StartParams.EventParams.Required);
        offer.StartAt(UnixTime::NowTime());
    }
}

void OffersService::ActivatePopUpOfferAndShow(int offerId) {
    OfferState* offer = GetById(offerId);
    if (!offer) throw std::invalid_argument("Offer is null!");
    // An offer already on sale gets no new start, so its window is asked for directly.
    IsOnSale(*offer) ? offer->ShowPopUpOffer(IntervalState::Current) : offer->StartAt(UnixTime::NowTime());
}
