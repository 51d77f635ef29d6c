#pragma once
#include "ui/facilities/building/building_window_base.h"

class CloseBackButton;
class CurrencyDashboard;
class UnitInteractionV3CraftPanel;
class UnitInteractionV3InfoPanel;
class UnitInteractionV3TitlePanel;
class UnitInteractionV3UpgradePanel;

/// The window of most buildings: the camera goes to the building, and panels around it tell what it gives, start its
/// recipes and upgrade it. `WindowManagerHelper::OpenUnitInteraction` opens it; the panels' rules are in "rules/".
class UnitInteractionV3Window : public BuildingWindowBase {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::OfSteps; }
    /// Raised whenever the building's window begins to close.
    Event<> OnCloseWindow;

    void Reinitialize(Params* params) override { Initialize(params); }
    void Refresh() override;
    /// Goes from the info or craft panel to the upgrade, and turns the close button into the way back.
    void ShowUpgrade();
    void SetTutorialState(const TutorialParams& params);

    static void Describe(Fields<UnitInteractionV3Window>& f);

protected:
    void InitialInitialize() override;
    void InitializeFor(UnitBase& unit, bool isAnother) override;
    void PanelsCleanUp() override;
    void OnCleanUp() override;
    void OnClosed() override;

private:
    /// Fills the panels for the building. True when the window begins with the upgrade panel.
    bool InitializePanels(UnitBase& unit);
    void Aim(const UnitBase& unit, bool startsWithUpgrade);
    void EndAim();
    void OnAimComplete(bool startsWithUpgrade);
    void ShowBlur();
    void HideBlur();
    Routine ShowRunningUpgrade();
    void OnCloseBack();

    Ref<UnitInteractionV3TitlePanel> _titlePanel;
    Ref<UnitInteractionV3InfoPanel> _infoPanel;
    Ref<UnitInteractionV3UpgradePanel> _upgradePanel;
    Ref<UnitInteractionV3CraftPanel> _craftPanel;
    Ref<CurrencyDashboard> _currencyDashboard;
    Ref<CloseBackButton> _closeBackButton;
    Ref<CanvasGroup> _backgroundUiBlur;

    Sequence _aim, _blur;
    bool _isBlockingTaps = false;
};
