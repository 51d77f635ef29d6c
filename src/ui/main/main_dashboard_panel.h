#pragma once
#include <map>
#include <optional>

#include "ui/main/dashboard/main_dashboard_top_left_panel.h"
#include "ui/main/dashboard/main_dashboard_top_right_panel.h"

class IWindow;
struct WindowQueue;

/// The counters along the upper edge, 110 units high, in front of every window that says `IsShowDashboard`. A window
/// may arrange them, and add a cross of its own:
///
///     UISystem::MainDashboardPanel()->Initialize(*this, {.TopRightParams = {{.IsStockActive = true}}});
///
/// That holds whenever it is the topmost window, and until it has closed, whatever else opens or closes meanwhile.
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

    /// For the stock and what lies over it: goods are sold there, and none are bought.
    static Params ForStock(std::function<void()> close) {
        return {.TopRightParams = {{.IsIndicatorsButtonActive = false,
                                    .IsBucksActive = false,
                                    .IsCrossButtonActive = true,
                                    .CrossButtonCallback = std::move(close)}}};
    }

    /// A world of the player has been loaded: the first one sets it up, every other one refreshes it.
    void OnWorldLoaded() { _isSetUp ? Refresh() : InitialInitialize(); }
    void Initialize(const IWindow& window, Params params);

    /// All counters show at once what the player has in the world that is there now.
    void Refresh();
    /// Lets a counter of the right half roll, for windows that have switched `IsNeedAutoRefresh` off.
    void RefreshIndicator(int sid) { _topRight->RefreshIndicator(sid); }
    void LimitAnimation(CurrencyType type) { _topRight->LimitAnimation(type); }

    /// Where rewards land: at the material's own counter, the friends' button for a profile, or else the stock's.
    Object& GetAnchorForSid(int sid) const;
    /// A frame, an avatar or a banner: such rewards go to the friends' button.
    static bool IsProfileElement(int sid);

    static void Describe(Fields<MainDashboardPanel>& f);

private:
    void InitialInitialize();
    void WindowCallback(const WindowQueue* topmost);
    void Arrange();

    Ref<MainDashboardTopLeftPanel> _topLeft;
    Ref<MainDashboardTopRightPanel> _topRight;
    Ref<Object> _stock, _friend;  // where those buttons of the bottom bar stand
    Ref<IWindow> _topmost;
    std::map<const IWindow*, Params> _arrangements;  // of open windows; others have what the main screen shows
    bool _isSetUp = false;
};
