#pragma once
#include "ui/facilities/building/building_guidance.h"
#include "ui/facilities/building/rules/building_service.h"
#include "ui/facilities/facility_windows.h"

class UnitInteractionV3PurchasingPanel;

/// Base of the windows that show one building: the camera flies to the building, the city's bubbles make room, and a
/// buy panel offers what is missing.
class BuildingWindowBase : public Window<UnitInteractionParams> {
public:
    using SearchParams = UnitInteractionParams::Search;
    using TutorialProcess = BuildingTutorialProcess;
    using TutorialParams = BuildingTutorialParams;
    using IWindow::CleanUp;

    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsReferenceEquals(const UnitBase& unit) const { return _params && _params->UnitBase.Get() == &unit; }

    /// Closes the window if it shows this building. The camera stays.
    void CleanUp(const UnitBase& unit);
    /// Closes the window and flies the camera back; `callback` runs when the camera has arrived. After a "Find" button,
    /// the camera stays at the building, since the player goes on there.
    void CleanUpWithRestoreCamera(std::function<void()> callback = {});
    void CleanUpWithRestoreCamera(const UnitBase& unit);

    void Refresh() override;

    static void Describe(Fields<BuildingWindowBase>& f);

protected:
    static constexpr float AimSeconds = 1;

    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) final;
    void OnCleanUp() override;
    void OnClosed() override;

    /// Fills the panels. `isAnother` is false when the window shows this building already.
    virtual void InitializeFor(UnitBase& unit, bool isAnother) = 0;
    virtual void PanelsCleanUp();
    /// What this window does for the services behind its panels, such as closing itself.
    BuildingService::Host Host();

    Ref<UnitInteractionV3PurchasingPanel> _purchasingPanel;
    std::optional<Params> _params;  // none while the window is closed

private:
    void EnterBuilding(UnitBase& unit) const;
    void LeaveBuilding();

    float _vignettePower = 0.475f;
    bool _isSearched = false;  // true when a search has led the player to the building
};
