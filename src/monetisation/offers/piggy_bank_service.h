#pragma once
#include "monetisation/offers/offer_states.h"
#include "progression/time_windows/interval_service.h"

/// Fills the piggy bank with each delivered order, and pays out all that it holds for one purchase, or the least that
/// it is sold with.
class PiggyBankService final : public IntervalService<PiggyBankState> {
public:
    PiggyBankService() : IntervalService({.CreditsProgress = false, .KeepsAllThatPassed = true}) {}

    /// The last one of the design data, in whatever state; null without any.
    PiggyBankState* ActivePiggyBank() const;
    /// The same while it is current, else null.
    PiggyBankState* CurrentPiggyBank() const;

    /// What a purchase gives now.
    static int BucksFor(const PiggyBankState& pig);
    /// At least the bucks that it held when it was ordered. If it holds fewer by now, they are others: another payment
    /// has emptied it since, or the player has taken another of his towns. Those it keeps.
    void AddReward(const std::string& iapProductId, int promisedBucks);
    void Initialize() override;

private:
    bool Belongs(const OffersDataItem& item) const override {
        return item.OfferType == OffersDataItem::Type::PiggyBank;
    }
    void HandleEvent(const EventData& event) override;
    void HandleOrderEvent(const EventData& event);
};
