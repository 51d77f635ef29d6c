/*
 * Finds the worst frame a player meets when opening the hub filled with offers and visiting its
 * pages. Each iteration starts a new game, adds the test packs and banners, then taps through the
 * pages and keeps the longest frame of them all. That single frame, not the sum, is the reported
 * time.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "measured_game.h"
#include "monetisation/offer_manager.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/navigation/catalogue/banner_panel.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/main/navigation/side_panel.h"

namespace {

constexpr int FirstTestPack = 1000;

void AddPacksAndBanners(int packs, int banners) {
    OffersDataItem pack = *OfferManager::GetOfferDataById(10);
    pack.StartParams.StartTime = UnixTime::NowTime();
    // The id is the loop's counter: 30 packs get 1000 to 1029, and it ends at 1030, which the
    // house below takes.
    for (pack.Id = FirstTestPack; pack.Id < FirstTestPack + packs; ++pack.Id) OfferManager::Offers().AddTestOffer(pack);
    for (int i = 0; i < banners; ++i) OfferManager::Banners().AddTestBanner(pack.StartParams);

    OffersDataItem house = *OfferManager::GetOfferDataById(11);  // a banner needs something to offer
    house.Id = pack.Id;
    house.StartParams = pack.StartParams;
    // Takes the last banner, so the banners have to be added before, and there must be at least
    // one.
    house.OfferUnitData.BigBannerId = OfferManager::Banners().States().back().OriginData.Id;
    OfferManager::Offers().AddTestOffer(house);
}

/// The longest frame while the hub opens for the first time with 30 packs and 10 banners, and each page is visited.
void OpenHubAndChangeTabs(benchmark::State& state) {
    using enum SidePanelService::Sections;
    // A new game each time, since only the first opening has to build the window.
    for (auto _ : state) {
        MeasuredGame game;
        AddPacksAndBanners(30, 10);
        double longestFrame = 0;
        const auto measure = [&](const std::function<void()>& tap) {
            const double start = MeasuredGame::ProcessorSeconds();
            tap();
            const double tapping = MeasuredGame::ProcessorSeconds() - start;
            // The tap's own time belongs to the first of the 40 frames: a tap of 5 ms before a
            // frame of 20 ms counts as 25 ms. The others catch work that is spread out or comes
            // late.
            for (int i = 0; i < 40; ++i)
                longestFrame = std::max(longestFrame, game.Frame().Seconds + (i ? 0 : tapping));
        };
        measure([] { WindowManager::AddUnique<NavigationWindow>(WindowPriority::High); });
        const Object& hub = WindowManager::Get<NavigationWindow>()->GetObject();
        // The leading colons are needed: `using enum` brings in a section of the same name, which
        // hides the class.
        measure([&] { hub.GetBelow<::BannerPanel>()->OpenOfferPanelById(FirstTestPack); });
        for (const auto section : {Calendar, WatchAds, PiggyBank, BannerPanel})
            measure([&] { hub.GetBelow<SidePanel>()->OnSectionChanged(section, 0); });
        state.SetIterationTime(longestFrame);
    }
}
BENCHMARK(OpenHubAndChangeTabs)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

}  // namespace
