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
    void AddReward(const std::string& iapProductId);
    void Initialize() override;

private:
    bool Belongs(const OffersDataItem& item) const override {
        return item.OfferType == OffersDataItem::Type::PiggyBank;
    }
    void HandleEvent(const EventData& event) override;
    void HandleOrderEvent(const EventData& event);
};
