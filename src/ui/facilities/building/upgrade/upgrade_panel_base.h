#pragma once
#include "ui/facilities/building/building_guidance.h"
#include "ui/facilities/building/rules/upgrade_service.h"
#include "ui/facilities/facility_windows.h"
#include "ui/framework/panel_base.h"

/// Base of the upgrade panels: the buttons that start an upgrade or shorten it, and the arrow or finger with which
/// "Find" buttons and tutorials point at them.
class UpgradePanelBase : public NPanelBase<UnitInteractionV3UpgradeService> {
public:
    /// Sets what the panel needs of its window. `onStart` is called when an upgrade that takes time has begun.
    void SupplyExternalDependency(BuildingService::Host host, std::function<void()> onStart);
    void SetUnitBase(UnitBase& unit) { Service.SetUnitBase(&unit); }
    /// Called when a "Find" button has led the player to the upgrade: the panel then shows itself and points at its
    /// start button.
    void SetSearchParams(const UnitInteractionParams::Search& search) { _searchParams = search; }

    void HideAnimation(std::function<void()> = {}) override { SetActive(false); }
    void CleanUp() override;
    void HighlightButton();
    virtual void SetTutorialState(const BuildingTutorialParams& params);

    static void Describe(Fields<UpgradePanelBase>& f);

protected:
    using ButtonState = UnitInteractionV3UpgradeService::ButtonState;

    void InitButtons(const UnitInteractionV3UpgradeService::Params& params);
    virtual void NotEnoughTechnoAnimation() = 0;
    Object& StartButton() const { return *_startButton; }

    std::optional<UnitInteractionParams::Search> _searchParams;
    ButtonState _currentButtonState = ButtonState::Default;

private:
    void OnStartButtonAction() { Service.OnStart(false); }
    void OnInstantlyButtonAction() { Service.OnStart(true); }
    void DonatCheckAvailabilityButtonAction();
    void InstantlyCheckAvailabilityButtonAction();

    Ref<Object> _startButton, _donatButton, _instantButton, _boostButton;
    Ref<Object> _startButtonForBucks;  // a second start button, for levels that cost bucks; only some panels have it
    Ref<QuestMarker> _questMarkerOnUpgradeButton;
};
