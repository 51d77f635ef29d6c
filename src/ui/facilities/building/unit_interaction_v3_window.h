#pragma once
#include "ui/facilities/building/building_guidance.h"
#include "ui/facilities/facility_windows.h"

class CloseBackButton;
class CurrencyDashboard;
class UnitInteractionV3CraftPanel;
class UnitInteractionV3InfoPanel;
class UnitInteractionV3PurchasingPanel;
class UnitInteractionV3TitlePanel;
class UnitInteractionV3UpgradePanel;

/// The window of most buildings: the camera goes to the building, and panels around it tell what it gives, start its
/// recipes and upgrade it. `WindowManagerHelper::OpenUnitInteraction` opens it; the panels' rules are in "rules/".
class UnitInteractionV3Window : public Window<UnitInteractionParams> {
public:
    using SearchParams = UnitInteractionParams::Search;
    using TutorialProcess = BuildingTutorialProcess;
    using TutorialParams = BuildingTutorialParams;
    using IWindow::CleanUp;

    /// At every close, as it begins to leave.
    Event<> OnCloseWindow;

    bool IsNeedDisableCameraComponent() const override { return false; }
    /// It is open for this building.
    bool IsReferenceEquals(const UnitBase& unit) const { return _params && _params->UnitBase.Get() == &unit; }

    /// Closes it if it shows this building. The camera stays.
    void CleanUp(const UnitBase& unit);
    /// Closes it, and the camera flies back; `callback` runs when that has arrived.
    void CleanUpWithRestoreCamera(std::function<void()> callback = {});
    void CleanUpWithRestoreCamera(const UnitBase& unit);

    void Reinitialize(Params* params) override;
    void Refresh() override;
    /// Goes from the info or craft panel to the upgrade, and turns the cross into the way back.
    void ShowUpgrade();
    void SetTutorialState(const TutorialParams& params);

    static void Describe(Fields<UnitInteractionV3Window>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    void EnterBuilding(UnitBase& unit);
    void LeaveBuilding();
    /// Answers whether the window begins with the upgrade panel.
    bool InitializePanels(UnitBase& unit);
    void PanelsCleanUp();
    void Aim(const UnitBase& unit, bool startsWithUpgrade);
    void EndAim();
    void OnAimComplete(bool startsWithUpgrade);
    void ShowBlur();
    void HideBlur();
    void OnUpgradeStarted();
    void OnCloseBack();

    Ref<UnitInteractionV3TitlePanel> _titlePanel;
    Ref<UnitInteractionV3InfoPanel> _infoPanel;
    Ref<UnitInteractionV3UpgradePanel> _upgradePanel;
    Ref<UnitInteractionV3CraftPanel> _craftPanel;
    Ref<UnitInteractionV3PurchasingPanel> _purchasingPanel;
    Ref<CurrencyDashboard> _currencyDashboard;
    Ref<CloseBackButton> _closeBackButton;
    Ref<CanvasGroup> _backgroundUiBlur;

    std::optional<Params> _params;  // none while it is closed
    Sequence _aim, _blur;
    bool _isBlockingTaps = false;
};
