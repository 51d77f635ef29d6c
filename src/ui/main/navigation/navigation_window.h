#pragma once
#include "ui/framework/windows/window.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/navigation/side_panel_service.h"

class BackgroundBlurRenderer;
class SidePanel;

struct NavigationWindowParams : IWindowParams {
    NavigationWindowParams(SidePanelService::Sections section, int offerId) : Section(section), OfferId(offerId) {}
    SidePanelService::Sections Section;  // may be one that has no tab
    int OfferId;                         // the offer to bring into view among the banners; 0 for none
};

/// The hub of gifts and offers: a column of tabs, and beside it the `NavigationPanel` of the chosen one.
class NavigationWindow : public Window<NavigationWindowParams> {
public:
    /// The name under which the art of all sections is loaded, and released when the hub closes.
    static constexpr const char* ArtKey = "NavigationWindow";

    bool IsShowDashboard() const override { return true; }

    // ---- for the hub's sections
    /// Refreshes the tabs: a badge may have changed, or a tab come or gone.
    void RefreshButtons();
    void SetCurrencyDashboardActive(bool active);
    /// Chooses which counters, such as those of coins and bucks, stand along the upper edge, until another section of
    /// the hub opens.
    void ArrangeDashboard(MainDashboardPanel::Params params);
    /// Blurs the whole hub and keeps taps from it, while something lies over it.
    void ActivateBlur();
    void DisableBlur();
    /// Hides the tabs and the close button or brings them back: `SetForcedEnabled` at once, `SetSmoothEnabled` gliding.
    void SetForcedEnabled(bool value);
    void SetSmoothEnabled(bool value);
    /// Locks the close button, or unlocks it.
    void SetCleanUpLocked(bool value);

    static void Describe(Fields<NavigationWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    void OnClosed() override;
    std::string AssetKey() const override { return ArtKey; }

private:
    void ShowBlur(bool isShown);

    Ref<SidePanel> _sidePanel;
    Ref<BackgroundBlurRenderer> _backgroundBlurRenderer;
};
