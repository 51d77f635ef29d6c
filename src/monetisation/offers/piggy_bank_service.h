#pragma once
#include "monetisation/offers/offer_states.h"
#include "progression/time_windows/interval_service.h"

/// Fills the piggy bank with bucks for each delivered order. The player buys all its bucks for real money, at least as
/// many as it needs to be for sale.
class PiggyBankService final : public IntervalService<PiggyBankState> {
public:
    PiggyBankService() : IntervalService({.CreditsProgress = false, .KeepsAllThatPassed = true}) {}

    /// The last piggy bank of the design data, in whatever state; null when there is none.
    PiggyBankState* ActivePiggyBank() const;
    /// The last piggy bank of the design data while its time runs, else null.
    PiggyBankState* CurrentPiggyBank() const;

    /// How many bucks a purchase of the piggy bank gives now.
    static int BucksFor(const PiggyBankState& pig);
    /// Pays out the piggy bank: at least `promisedBucks`, which it held when it was ordered. If it holds fewer by now,
    /// because of another payment or another save, these bucks were not part of the order, and stay in it.
    void AddReward(const std::string& iapProductId, int promisedBucks);
    void Initialize() override;

private:
    bool Belongs(const OffersDataItem& item) const override {
        return item.OfferType == OffersDataItem::Type::PiggyBank;
    }
    void HandleEvent(const EventData& event) override;
    void HandleOrderEvent(const EventData& event);
};
