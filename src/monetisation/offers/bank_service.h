#pragma once
#include <vector>

#include "monetisation/offers/offer_goods.h"
#include "monetisation/offers/offer_states.h"
#include "progression/time_windows/interval_service.h"

/// The bank's offers for the two currencies that have sales. Both are null in a friend's world.
struct ActiveBankOffer {
    Ref<BankState> Coins, Bucks;
};

/// Knows which prices hold in the bank, where players buy currencies: for each currency those of the latest sale, or
/// else of the permanent offer.
class BankService final : public IntervalService<BankState> {
public:
    BankService() : IntervalService({.CreditsProgress = false}) {}

    const ::ActiveBankOffer& ActiveBankOffer() const { return _active; }
    const ::ActiveBankOffer& PermanentBankOffer() const { return _permanent; }
    /// The bank's running sales, without the permanent offers.
    ::ActiveBankOffer Sales() const;
    /// Raised when the bank's active offer for a currency was chosen anew.
    Event<> BankOfferChanged;

    /// How many of the bank's sales the player has not seen.
    int NewOfferCount() const;
    /// The bank's offers of which a notification reminds players, and those that have not begun yet. `FutureOffers`
    /// also works in a friend's world.
    std::vector<BankState*> AllOffersWithPush() const;
    std::vector<std::unique_ptr<BankState>> FutureOffers() const;

    void AddReward(const OffersDataItem& offer, std::size_t item, const std::string& iapProductId,
                   const OfferGoods::List& promised);
    /// For developers: adds a sale of two minutes.
    void AddTestOffer(StartParamsData startParamsData, BankOfferData offerData);

    void Initialize() override;

private:
    bool Belongs(const OffersDataItem& item) const override { return item.OfferType == OffersDataItem::Type::Bank; }
    void OnStateChanged(BankState& bankState) override;
    bool HasRoomFor(const IntervalStateData& offer) const override;
    void ActivateBankOffer(BankState& bankState);
    void DeactivateBankOffer(const BankState& bankState);
    BankState* GetSuitableOffer(int materialId) const;
    void OpenSaleReminderWindow() const;

    ::ActiveBankOffer _active, _permanent;  // they become null when the states are gone
};
