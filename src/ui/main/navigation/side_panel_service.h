#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/fields.h"

/// Knows the sections of the hub of gifts and offers: what each is called, whether it has a tab now, and how many
/// things wait there.
struct SidePanelService {
    enum class Sections {
        Default,  // the first section that has a tab
        DailyReward,
        BannerPanel,
        Calendar,
        WatchAds,
        PiggyBank,
        UnitOffer,  // this section and the following ones open inside `BannerPanel`
        MaterialOffer,
        MaterialTheme
    };
    struct Tab {
        Sections Section = Sections::Default;
        std::string NameText;
        int Notifications = 0;
        bool Enable = true;
        std::function<void()> OnClick{};
    };
    struct Params {
        std::vector<Tab> Buttons;  // in the order of `Sections`
    };

    static Params GetParams();
    static std::string GetName(Sections section);
    static int GetNotifications(Sections section);
    static bool GetEnable(Sections section);
    static bool GetEnableDashboard(Sections) { return false; }
    /// The sprite behind the hub when it opens on this section.
    static std::string GetBackground(Sections section);
    /// Adds up the badges of all tabs, for the button that opens the hub.
    static int GetAllNotifications();
};

inline auto Names(SidePanelService::Sections) {
    using enum SidePanelService::Sections;
    return EnumNames<SidePanelService::Sections>{
        {"Default", Default},     {"DailyReward", DailyReward},     {"BannerPanel", BannerPanel},
        {"Calendar", Calendar},   {"WatchAds", WatchAds},           {"PiggyBank", PiggyBank},
        {"UnitOffer", UnitOffer}, {"MaterialOffer", MaterialOffer}, {"MaterialTheme", MaterialTheme}};
}
