#pragma once
#include "ui/facilities/building/upgrade/upgrade_panel_base.h"

class UnitInteractionV3UpgradeCostPanel;
class UnitInteractionV3UpgradeInfoPanel;

/// The panel on which the player raises a building to its next level, and watches or shortens the wait.
class UnitInteractionV3UpgradePanel : public UpgradePanelBase {
public:
    void Initialize() override;
    void ShowAnimation(std::function<void()> callback = {}) override;
    void CleanUp() override;
    bool IsNeedPreOpen() const { return Service.IsNeedPreOpen(); }
    void SetTutorialState(const BuildingTutorialParams& params) override;

    static void Describe(Fields<UnitInteractionV3UpgradePanel>& f);

private:
    UnitInteractionV3UpgradeService::Params GetParams();
    void NotEnoughTechnoAnimation() override;
    Routine ShowFinger(int delay);

    Ref<UnitInteractionV3UpgradeInfoPanel> _infoPanel;
    Ref<UnitInteractionV3UpgradeCostPanel> _costPanel;
    RoutineHandle _finger;
};
