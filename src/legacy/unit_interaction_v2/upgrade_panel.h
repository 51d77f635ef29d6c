#pragma once
#include "legacy/unit_interaction_v2/older_rules.h"
#include "ui/facilities/building/upgrade/upgrade_panel_base.h"

/// Shows what the next level brings, costs and needs, in one column. When the upgrade begins, the cost folds away.
class UnitInteractionV2UpgradePanel : public UpgradePanelBase {
public:
    void Initialize() override;
    void ShowAnimation(std::function<void()> = {}) override;
    void HideAnimation(std::function<void()> = {}) override;
    void CleanUp() override;
    void Show() { ShowAnimation(); }
    void Hide() { HideAnimation(); }
    /// Shows the upgrade as running, once it has begun.
    void OnStartCallback();
    static void Describe(Fields<UnitInteractionV2UpgradePanel>& f);

private:
    void NotEnoughTechnoAnimation() override;
    void ShowMarkOnSideBar(bool isShown);

    Ref<Label> _title;
    Ref<Image> _bs;
    Ref<BoostPanel> _boostPanel;
    Ref<UnlockPanel> _unlockPanel;
    Ref<ProgressionIncomePanel> _progressionIncomePanel;
    Ref<Object> _price;  // the building that is needed first, and the cost
    Ref<IconFieldPanel> _costPanel;
    Ref<TimePanel> _timePanel;
    Ref<InfrastructureRequirementsPanel> _infrastructureRequirementsPanel;
    Ref<ZoneSizePanel> _zoneSizePanel;
    Ref<QuestMarker> _questMarkerOnSideBar;
    Event<> _startEvent;
    Sequence _sequence;
    float _collapseCostTime = 0.7f;
};
