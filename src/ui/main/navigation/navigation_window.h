#pragma once
#include "ui/framework/windows/window.h"

// TODO: navigation window: the service that names and counts the sections, the window and its template.
struct SidePanelService {
    enum class Sections {
        Default,  // the first one that is there
        DailyReward,
        BannerPanel,
        Calendar,
        WatchAds,
        PiggyBank,
        UnitOffer,
        MaterialOffer,
        MaterialTheme
    };
};

struct NavigationWindowParams : IWindowParams {
    NavigationWindowParams(SidePanelService::Sections section, int offerId) : Section(section), OfferId(offerId) {}
    SidePanelService::Sections Section;
    int OfferId;  // to bring into view among the banners; 0 for none
};
/// The hub of rewards and offers. It has no template yet, so it does not open.
class NavigationWindow : public Window<NavigationWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
};
