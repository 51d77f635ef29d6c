#pragma once
#include "ui/facilities/building/rules/upgrade_cost.h"
#include "ui/framework/fields/material_subscription.h"

/// The upgrade panel's right column: materials, needed buildings, workers and time.
class UnitInteractionV3UpgradeCostPanel : public Component {
public:
    using Params = UpgradeCostParams;

    void Initialize(const Params& params);
    /// Shows which level of the town hall the upgrade needs, or how many buildings of another kind.
    void ShowNeededBuildings(const Params& params);
    /// Makes the cost column wide when it shows a needed building, and narrow otherwise.
    void SetWideState(bool isWide);
    void ShowAnimation();
    /// How high the cost column has to be at least for what it shows.
    float GetTotalContentHeight() const;
    void SetHeight(float height) { _costList->SetHeight(height); }
    void NotEnoughTechnoAnimation();
    void CollapseCost();
    void CleanUp();

    static void Describe(Fields<UnitInteractionV3UpgradeCostPanel>& f);

private:
    void UpdateTechnoResources();
    void CityHallInitialize(const std::optional<Params::CityHall>& params);

    Ref<RectTransform> _costList, _technoTimeRequire;
    Ref<CanvasGroup> _costCanvasGroup;
    Ref<CostFieldPanel> _costPanel;
    Ref<InfrastructureRequirementsPanel> _infrastructureRequirementsPanel;
    Ref<Label> _cityHallLevel, _technoCount, _time;
    Ref<Object> _onlyWorkers;  // fills a column that would be empty
    Ref<Image> _technoIcon;
    Ref<Object> _cityHallCheckMark;
    float _besideButton = 0, _normalWidth = 0, _wideWidth = 0, _collapseCostTime = 0.7f;

    int _requiredTechno = 0;
    MaterialSubscription _subscription;
    Sequence _sequenceCost, _notEnough;
};
