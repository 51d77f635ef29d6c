/*
 * Connects the hub to the rest of the program. `StartNavigationHub` loads the hub's atlas,
 * registers the component types of the window and its sections, and adds two actions and a
 * question to `Operations`. The handlers work on the live game through `WindowManager`,
 * `UserManager` and `SidePanelService`, and keep no state themselves.
 */
#include "ui/main/navigation/navigation_start.h"

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/navigation/card_row_fitter.h"
#include "ui/main/navigation/catalogue/banner_panel.h"
#include "ui/main/navigation/catalogue/material_pack_panel.h"
#include "ui/main/navigation/catalogue/offer_style.h"
#include "ui/main/navigation/catalogue/themed_material_panel.h"
#include "ui/main/navigation/catalogue/unit_offer_panel.h"
#include "ui/main/navigation/cinema/watch_ads_panel.h"
#include "ui/main/navigation/gifts/calendar_panel.h"
#include "ui/main/navigation/gifts/daily_reward_panel.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/main/navigation/piggy_bank/piggy_bank_panel.h"
#include "ui/main/navigation/side_panel.h"
#include "ui/main/navigation/vip/vip_overview.h"

namespace {

// The second word is optional; without it the offer is 0, which stands for none.
void OpenHub(const Words& words) {
    WindowManager::AddUnique<NavigationWindow>(
        WindowPriority::High,
        NavigationWindow::Params(words.Enum<SidePanelService::Sections>(0), words.Has(1) ? words.Int(1) : 0));
}

// Raises the count directly instead of going through `CalendarService::CheckIn`, so this loop
// neither pays the prize nor sends the `MarkCalendar` event, even on reaching 30. From 2,
// `calendar 5` adds three days; a number at or below the count changes nothing.
void MarkCalendarUpTo(const Words& words) {
    while (UserManager::CalendarCountdown() < words.Int(0)) UserManager::IncrementCalendarCountdown();
}

// Answers with the hub closed as well: the tabs come from `SidePanelService` rather than the
// window, and the section is then reported as `Default`.
Json HubFacts() {
    Json tabs = Json::array();
    for (const SideButton::Params& tab : SidePanelService::GetParams().Buttons)
        if (tab.Enable) tabs.push_back(NameOf(tab.Section));
    auto section = SidePanelService::Sections::Default;
    if (auto* hub = WindowManager::Get<NavigationWindow>())
        section = hub->GetObject().GetBelow<SidePanel>(true)->CurrentOpenedSection();
    return {{"section", NameOf(section)}, {"tabs", tabs}, {"calendar", UserManager::CalendarCountdown()}};
}

}  // namespace

void StartNavigationHub() {
    Atlases::Get().Load("hub", Atlases::Pixels::WhenDrawn);

    ComponentTypes& types = ComponentTypes::Get();
    types.Register<NavigationWindow, SidePanel, SideButton, CardRowFitter>();
    types.Register<DailyRewardPanel, CalendarPanel, CalendarMarkItem, CalendarRepresentation>();
    types.Register<BannerPanel, BigBannerItem, SmallBannerItem, BannersTimer, OfferStyle, PackContents>();
    types.Register<MaterialPackPanel, MaterialPackScroll, MaterialPackItem>();
    types.Register<ThemedMaterialPanel, ThemedMaterialScroll, ThemedMaterialItem>();
    types.Register<UnitOfferPanel, UnitOfferItem>();
    types.Register<WatchAdsPanel, WatchAdsHeader, WatchAdsItem>();
    types.Register<PiggyBankPanel, PiggyBankHelpPanel>();
    types.Register<VipOverview, VipItem, VipItemLine, VipProgressPanel>();

    Operations& operations = Operations::Get();
    operations.AddAction("hub SECTION [OFFER]", OpenHub);
    operations.AddAction("calendar COUNT", MarkCalendarUpTo);
    operations.AddQuestion("hub", HubFacts);
}
