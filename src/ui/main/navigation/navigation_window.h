#pragma once
#include "ui/framework/windows/window.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/navigation/side_panel_service.h"

class BackgroundBlurRenderer;
class SidePanel;

struct NavigationWindowParams : IWindowParams {
    NavigationWindowParams(SidePanelService::Sections section, int offerId) : Section(section), OfferId(offerId) {}
    SidePanelService::Sections Section;  // opens also when it has no tab
    int OfferId;                         // to bring into view among the banners; 0 for none
};

/// The hub of gifts and offers: a column of tabs, and beside it the `NavigationPanel` of the chosen one.
class NavigationWindow : public Window<NavigationWindowParams> {
public:
    /// The owner of all sections' art.
    static constexpr const char* ArtKey = "NavigationWindow";

    bool IsShowDashboard() const override { return true; }

    // ---- for its sections
    /// A badge may have changed, or a tab come or gone.
    void RefreshButtons();
    void SetCurrencyDashboardActive(bool active);
    /// For the time of the section.
    void ArrangeDashboard(MainDashboardPanel::Params params);
    /// Softens the whole window and keeps taps from it, for what lies over it.
    void ActivateBlur();
    void DisableBlur();
    /// Takes the tabs and the close button away or brings them back: at once, or gliding.
    void SetForcedEnabled(bool value);
    void SetSmoothEnabled(bool value);
    /// The close button takes no taps.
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
