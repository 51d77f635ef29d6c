#pragma once
#include <vector>

#include "monetisation/offers/offer_goods.h"
#include "monetisation/offers/offer_states.h"
#include "progression/time_windows/interval_service.h"

/// One offer of the bank for each currency that has sales. Both are empty in a friend's world.
struct ActiveBankOffer {
    Ref<BankState> Coins, Bucks;
};

/// Knows whose prices hold in the bank: of each currency the sale that began last, or else the permanent offer.
class BankService final : public IntervalService<BankState> {
public:
    BankService() : IntervalService({.CreditsProgress = false}) {}

    const ::ActiveBankOffer& ActiveBankOffer() const { return _active; }
    const ::ActiveBankOffer& PermanentBankOffer() const { return _permanent; }
    /// The active ones without the permanent ones.
    ::ActiveBankOffer Sales() const;
    /// One of the active ones was chosen anew.
    Event<> BankOfferChanged;

    /// Sales that the player has not seen.
    int NewOfferCount() const;
    /// For reminders; the second also in a friend's world.
    std::vector<BankState*> AllOffersWithPush() const;
    std::vector<std::unique_ptr<BankState>> FutureOffers() const;

    /// Pays one of the offer's packs.
    void AddReward(const OffersDataItem& offer, std::size_t item, const std::string& iapProductId,
                   const OfferGoods::List& promised);
    /// For developers: a sale of two minutes.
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

    ::ActiveBankOffer _active, _permanent;  // they empty themselves with the states
};
