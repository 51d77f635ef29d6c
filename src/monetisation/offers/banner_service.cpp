/*
 * Lists the current banners for which the offers' service knows at least one offer, and refreshes
 * the main screen when a banner becomes current.
 */
#include "monetisation/offers/banner_service.h"

#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_announcements.h"

std::vector<BannerState*> BannerService::GetCollection() const {
    return Where([](const BannerState& banner) {
        return banner.State() == IntervalState::Current &&
               !OfferManager::Offers().GetByBannerId(banner.OriginData.Id).empty();
    });
}

void BannerService::OnStateChanged(BannerState& banner) {
    if (banner.State() == IntervalState::Current) OfferAnnouncements::RefreshMainScreen();
}

void BannerService::AddTestBanner(StartParamsData startParamsData) {
    // A list keeps this row at its address when more test banners are added, so references to it
    // stay valid.
    BigBannerDataItem& item = _testBanners.emplace_back();
    item.Id = 999999;
    item.Duration = OfferManager::TestDuration;
    item.StartParams = std::move(startParamsData);
    item.IsNeedTimer = true;
    item.Title = "Тестовая акция";
    item.View = "Sale_Living_3";
    AddUnsaved(item);
}
