/*
 * Answers questions about the hub's sections from one table, in which the section's number is the
 * row's index. Names and backgrounds are fixed in the rows, but availability and badges are
 * functions, so each call reads the present state of the game. `GetParams` gathers the answers
 * into a list of tabs, and `GetAllNotifications` sums the badges.
 */
#include "ui/main/navigation/side_panel_service.h"

#include "economy/account/user_manager.h"
#include "foundation/lookups/texts.h"
#include "monetisation/offer_manager.h"
#include "progression/daily_reward_manager.h"
#include "ui/main/navigation/gifts/calendar_service.h"

namespace {

// The defaults suit a section without a tab: a row that gives only a background has no name, is
// disabled and counts no notifications.
struct HubSection {
    const char* NameKey = nullptr;
    const char* Background = "";
    bool (*IsEnabled)() = [] { return false; };
    int (*Badge)() = [] { return 0; };
};

/// The sections in the hub of gifts and offers, in the order of `SidePanelService::Sections`.
const HubSection HubSections[] = {
    {},
    {"flash:1490864003165", "B_CanyonWithBird", DailyRewardManager::IsEnableDailyBonus,
     [] { return int(!DailyRewardManager::WasGetDailyBonus()); }},
    {"flash:1579088862", "B_ParisStreet",
     [] {
         return !OfferManager::Banners().GetCollection().empty() || !OfferManager::Offers().GetMaterialOffers().empty();
     },
     [] { return OfferManager::Offers().NewOfferCount(); }},
    {"flash:1504339572639", "B_SamsFarm",
     [] { return DailyRewardManager::IsEnableCalendar() && CalendarService::IsRunning(); },
     [] { return int(UserManager::CheckCalendarCountdown()); }},
    {"flash:1562595132", "B_Cinema", [] { return true; }},
    {"flash:1615291901", "B_Fountain", [] { return OfferManager::PiggyBank().CurrentPiggyBank() != nullptr; }},
    {.Background = "B_ParisStreet"},
    {.Background = "B_ParisStreet"},
    {.Background = "B_ParisStreet"},
};
// A new section without a row stops the build here. Only the number of rows is checked, not their
// order.
static_assert(std::size(HubSections) == std::size_t(SidePanelService::Sections::MaterialTheme) + 1);

const HubSection& HubSectionOf(SidePanelService::Sections section) {
    return HubSections[std::size_t(section)];
}

}  // namespace

SidePanelService::Params SidePanelService::GetParams() {
    Params params;
    // Disabled sections are included as well, because `SidePanel` finds a tab by using the
    // section's number as the index.
    for (std::size_t i = 0; i < std::size(HubSections); ++i) {
        const auto section = Sections(i);
        params.Buttons.push_back({section, GetName(section), GetNotifications(section), GetEnable(section)});
    }
    return params;
}

std::string SidePanelService::GetName(Sections section) {
    const char* key = HubSectionOf(section).NameKey;
    return key ? PointerHelper::LoadLocale(key) : "";
}

int SidePanelService::GetNotifications(Sections section) {
    return HubSectionOf(section).Badge();
}

bool SidePanelService::GetEnable(Sections section) {
    return HubSectionOf(section).IsEnabled();
}

std::string SidePanelService::GetBackground(Sections section) {
    return HubSectionOf(section).Background;
}

int SidePanelService::GetAllNotifications() {
    int count = 0;
    // A disabled section may still report a badge, such as a daily bonus not yet taken, so it is
    // left out. With that bonus enabled and 3 new offers the sum is 4; with it disabled, 3.
    for (const HubSection& section : HubSections)
        if (section.IsEnabled()) count += section.Badge();
    return count;
}
