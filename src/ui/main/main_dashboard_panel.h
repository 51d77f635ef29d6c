#pragma once
#include <optional>

#include "ui/main/dashboard/main_dashboard_top_left_panel.h"
#include "ui/main/dashboard/main_dashboard_top_right_panel.h"

struct WindowQueue;

/// The counters along the upper edge, 110 units high, in front of every window that says `IsShowDashboard`. A window
/// may arrange them for its time on the screen:
///
///     UISystem::MainDashboardPanel()->Initialize({.TopRightParams = {{.IsStockActive = true}}});   // as it opens
///     UISystem::MainDashboardPanel()->CleanUp();                                                  // as it closes
class MainDashboardPanel : public Component {
public:
    /// A half without parameters stays hidden.
    struct Params {
        std::optional<MainDashboardTopLeftPanel::Params> TopLeftParams{};
        std::optional<MainDashboardTopRightPanel::Params> TopRightParams{};
    };
    using CurrencyType = ::CurrencyType;
    /// For windows that need no counters, but the cross.
    static Params OnlyCross(std::function<void()> close) {
        return {.TopRightParams = {{.IsCoinActive = false,
                                    .IsBucksActive = false,
                                    .IsFoodActive = false,
                                    .IsCrossButtonActive = true,
                                    .CrossButtonCallback = std::move(close)}}};
    }

    /// A world of the player has been loaded: the first one sets it up, every other one refreshes it.
    void OnWorldLoaded() { _isSetUp ? Refresh() : InitialInitialize(); }
    void Initialize(Params params);
    /// Back to what the main screen shows.
    void CleanUp() { Initialize(Defaults()); }
    void Show();
    void Hide();

    /// All counters show at once what the player has in the world that is there now.
    void Refresh();
    /// Lets a counter of the right half roll, for windows that have switched `IsNeedAutoRefresh` off.
    void RefreshIndicator(int sid) { _topRight->RefreshIndicator(sid); }
    void LimitAnimation(CurrencyType type) { _topRight->LimitAnimation(type); }
    void SetAsBackArrow() { _topRight->SetAsBackArrow(true); }
    void SetAsCloseCross() { _topRight->SetAsBackArrow(false); }

    /// Where rewards land: at the material's own counter, the friends' button for a profile, or else the stock's.
    Object& GetAnchorForSid(int sid) const;
    /// A frame, an avatar or a banner: such rewards go to the friends' button.
    static bool IsProfileElement(int sid);

    static void Describe(Fields<MainDashboardPanel>& f);

private:
    static Params Defaults();
    void InitialInitialize();
    void WindowCallback(const WindowQueue* topmost);

    Ref<MainDashboardTopLeftPanel> _topLeft;
    Ref<MainDashboardTopRightPanel> _topRight;
    Ref<Object> _stock, _friend;  // where those buttons of the bottom bar stand
    Params _currentParams = Defaults();
    bool _isSetUp = false;
};
