#pragma once
#include <list>
#include <vector>

#include "monetisation/offers/offer_states.h"
#include "progression/time_windows/interval_service.h"

/// Runs the large banners, each of which gathers offers of buildings and currencies.
class BannerService final : public IntervalService<BannerState> {
public:
    BannerService() : IntervalService({.CreditsProgress = false, .DropsAllThatPassed = true}) {}

    /// The current banners that have something to offer.
    std::vector<BannerState*> GetCollection() const;
    /// For developers: adds a banner with offers for two minutes.
    void AddTestBanner(StartParamsData startParamsData);

private:
    void OnStateChanged(BannerState& banner) override;

    std::list<BigBannerDataItem> _testBanners;
};
