#pragma once
#include <vector>

#include "monetisation/offers/offer_goods.h"
#include "monetisation/offers/offer_states.h"
#include "progression/time_windows/interval_service.h"

/// Runs all offers but those of the bank and the piggy bank, and tells the screens which ones to show. Its answers only
/// hold at the moment of the call. `GetById` also finds offers that are not current.
class OffersService final : public IntervalService<OfferState> {
public:
    using List = std::vector<OfferState*>;
    /// For how many seconds after its start an offer counts as new.
    static constexpr int TimeToNew = 7200;

    OffersService() : IntervalService({.CreditsProgress = false}) {}

    /// How many offers of packs, buildings and currencies have just begun and were not looked at.
    int NewOfferCount() const;
    List GetByBannerId(int bannerId) const;
    List GetUnitOffersByBannerId(int bannerId) const;
    /// The offers of packs whose time is not over yet, sold out or not.
    List GetMaterialOffers() const;
    List GetSortedMaterialOffers() const;
    List GetThemedOffers() const;
    /// The offers that want an icon on the main screen.
    List GetOffersMainUiBubblePanel() const;
    List GetFutureOffers() const;

    /// Pays out one item of an offer and counts the purchase.
    void AddReward(const OffersDataItem& offer, std::size_t item, const std::string& iapProductId,
                   const OfferGoods::List& promised);

    // ---- for developers
    void AddTestOffer(OffersDataItem testDataItem);
    void ActivateAllOffersByNowTime();
    void ActivateAllOffersByEvents();
    /// Starts a pop-up offer and opens its window. Throws `std::invalid_argument` for an unknown offer.
    void ActivatePopUpOfferAndShow(int offerId);

private:
    bool Belongs(const OffersDataItem& item) const override;
    void OnStateChanged(OfferState& offer) override;
    bool HasRoomFor(const IntervalStateData& offer) const override;
};
