#pragma once
#include <map>
#include <optional>

#include "ui/main/dashboard/main_dashboard_top_left_panel.h"
#include "ui/main/dashboard/main_dashboard_top_right_panel.h"

class IWindow;
struct WindowQueue;

/// The counters along the upper edge, 110 units high, in front of every window that says `IsShowDashboard`. A window
/// may arrange them, and add its own cross:
///
///     UISystem::MainDashboardPanel()->Initialize(*this, {.TopRightParams = {{.IsStockActive = true}}});
///
/// The arrangement holds whenever that window is the topmost one, and until it has closed, whatever else opens or
/// closes.
class MainDashboardPanel : public Component {
public:
    /// What a window shows on the two halves of the dashboard; a half without parameters is hidden.
    struct Params {
        std::optional<MainDashboardTopLeftPanel::Params> TopLeftParams{};
        std::optional<MainDashboardTopRightPanel::Params> TopRightParams{};
    };
    using CurrencyType = ::CurrencyType;
    /// The dashboard with only its close cross, for windows that need no counters.
    static Params OnlyCross(std::function<void()> close) {
        return {.TopRightParams = {{.IsCoinActive = false,
                                    .IsBucksActive = false,
                                    .IsFoodActive = false,
                                    .IsCrossButtonActive = true,
                                    .CrossButtonCallback = std::move(close)}}};
    }

    /// The dashboard for the stock's window and those over it, without bucks: goods are sold there, none are bought.
    static Params ForStock(std::function<void()> close) {
        return {.TopRightParams = {{.IsIndicatorsButtonActive = false,
                                    .IsBucksActive = false,
                                    .IsCrossButtonActive = true,
                                    .CrossButtonCallback = std::move(close)}}};
    }

    /// Called when one of the player's worlds has been loaded: the first load sets up the dashboard, later ones refresh
    /// it.
    void OnWorldLoaded() { _isSetUp ? Refresh() : InitialInitialize(); }
    void Initialize(const IWindow& window, Params params);

    /// Makes all counters show at once what the player has in the current world.
    void Refresh();
    /// Rolls a counter in the right half of the dashboard to its new amount, for windows that have switched
    /// `IsNeedAutoRefresh` off.
    void RefreshIndicator(int sid) { _topRight->RefreshIndicator(sid); }
    void LimitAnimation(CurrencyType type) { _topRight->LimitAnimation(type); }

    /// Where a reward flies to: the material's own counter, the friends' button for parts of a profile, or else the
    /// stock's button.
    Object& GetAnchorForSid(int sid) const;
    /// True for a profile's frame, avatar or banner: such rewards fly to the friends' button.
    static bool IsProfileElement(int sid);

    static void Describe(Fields<MainDashboardPanel>& f);

private:
    void InitialInitialize();
    void WindowCallback(const WindowQueue* topmost);
    void Arrange();

    Ref<MainDashboardTopLeftPanel> _topLeft;
    Ref<MainDashboardTopRightPanel> _topRight;
    Ref<Object> _stock, _friend;  // where the bottom bar has its buttons for stock and friends
    Ref<IWindow> _topmost;
    std::map<const IWindow*, Params> _arrangements;  // of open windows; others show what the main screen does
    bool _isSetUp = false;
};
