#pragma once
#include "ui/facilities/building/rules/info_service.h"
#include "ui/facilities/building/rules/unit_service.h"
#include "ui/framework/panel_base.h"

/// The small parts of the building window.

/// The building's name and level.
class UnitInteractionV3TitlePanel : public Component {
public:
    void Initialize(const UnitBase& unit);
    static void Describe(Fields<UnitInteractionV3TitlePanel>& f);

private:
    Ref<Label> _title, _level;
    Ref<Image> _icon;
};

/// Shows what a building without recipes gives. Base of the info panels.
class BuildingInfoPanel : public NPanelBase<UnitInteractionV3InfoService> {
public:
    void SupplyExternalDependency(BuildingService::Host host) { Service.SupplyExternalDependency(std::move(host)); }
    void SetUnitBase(UnitBase& unit) { Service.SetUnitBase(&unit); }
    void ShowAnimation(std::function<void()> = {}) override { SetActive(true); }
    void HideAnimation(std::function<void()> = {}) override { SetActive(false); }
    void CleanUp() override;
    static void Describe(Fields<BuildingInfoPanel>& f);

protected:
    void Fill(const UnitInteractionV3InfoService::Params& params);

private:
    Ref<Label> _title;
    Ref<TimeIncomePanel> _timeIncomePanel;
    Ref<IconFieldPanel> _incomePanel;
    Ref<SimpleIncomePanel> _simpleIncomePanel;
    Ref<TimePanel> _timePanel;
};

/// Shows what a building without recipes gives, with the button that leads to its upgrade.
class UnitInteractionV3InfoPanel : public BuildingInfoPanel {
public:
    void Initialize() override;
    static void Describe(Fields<UnitInteractionV3InfoPanel>& f);

private:
    Ref<Label> _upgradeButtonText;
    Ref<Object> _upgradeButton;
    Ref<QuestMarker> _questMarkerOnUpgradeButton;
};

/// The building window's close button: a cross, or an arrow while there is a panel to go back to.
class CloseBackButton : public Component {
public:
    void ActivateButton(bool isBackButton);
    static void Describe(Fields<CloseBackButton>& f);

private:
    std::string _closeState, _backState;  // sprites
};

/// Closes a window that leaves the city open to touches: a tap on the city raises "cleanUp" and sends the camera back.
/// With "hearsMoves" it also raises "cleanUp" when the player pulls the view away.
class AimHandlerPanel : public Component {
public:
    void Initialize();
    void CleanUp();
    static void Describe(Fields<AimHandlerPanel>& f);

private:
    void OnBeganInput();
    void OnMovedInput();
    void OnEndedInput();

    Event<> _cleanUp;
    bool _hearsMoves = false;
    bool _isOnCity = false;  // true when the last touch began on the city
};
