#pragma once
#include "ui/facilities/building/building_guidance.h"
#include "ui/facilities/building/rules/upgrade_service.h"
#include "ui/facilities/facility_windows.h"
#include "ui/framework/panel_base.h"

class UnitInteractionV3UpgradeCostPanel;
class UnitInteractionV3UpgradeInfoPanel;

/// The panel on which the player raises a building to its next level, and then watches the wait or shortens it.
class UnitInteractionV3UpgradePanel : public NPanelBase<UnitInteractionV3UpgradeService> {
public:
    /// `onStart`: an upgrade that takes time has begun.
    void SupplyExternalDependency(BuildingService::Host host, std::function<void()> onStart);
    void SetUnitBase(UnitBase& unit) { Service.SetUnitBase(&unit); }
    /// A search leads here: the panel shows itself, and points at its button.
    void SetSearchParams(const UnitInteractionParams::Search& search) { _searchParams = search; }

    void Initialize() override;
    void ShowAnimation(std::function<void()> callback = {}) override;
    void HideAnimation(std::function<void()> callback = {}) override;
    void CleanUp() override;
    bool IsNeedPreOpen() const { return Service.IsNeedPreOpen(); }
    void HighlightButton();
    void SetTutorialState(const BuildingTutorialParams& params);

    static void Describe(Fields<UnitInteractionV3UpgradePanel>& f);

private:
    using ButtonState = UnitInteractionV3UpgradeService::ButtonState;

    void InitButtons(const UnitInteractionV3UpgradeService::Params& params);
    Routine ShowFinger(int delay);

    void OnStartButtonAction() { Service.OnStart(false); }
    void OnInstantlyButtonAction() { Service.OnStart(true); }
    void DonatCheckAvailabilityButtonAction();
    void InstantlyCheckAvailabilityButtonAction();

    Ref<UnitInteractionV3UpgradeInfoPanel> _infoPanel;
    Ref<UnitInteractionV3UpgradeCostPanel> _costPanel;
    Ref<Object> _startButton, _startButtonForBucks, _donatButton, _instantButton, _boostButton;
    Ref<QuestMarker> _questMarkerOnUpgradeButton;

    std::optional<UnitInteractionParams::Search> _searchParams;
    ButtonState _currentButtonState = ButtonState::Default;
    RoutineHandle _finger;
};
