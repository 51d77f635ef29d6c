#pragma once
#include "legacy/unit_interaction_v2/older_rules.h"
#include "ui/facilities/building/building_guidance.h"
#include "ui/facilities/building/craft/craft_pointers.h"
#include "ui/facilities/building/craft/craft_side_bar_item.h"
#include "ui/facilities/facility_windows.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/framework/panel_base.h"

/// A tab of the older building window. The tab bar gives each tab a function that deselects the others.
class IDeselect {
public:
    virtual ~IDeselect() = default;
    virtual void Deselect() = 0;
    std::function<void(const IDeselect&)> DeselectAllExceptMe;
};

/// Shows the chosen recipe, with a button to start it, to speed it up, or to get the level that it needs.
class UnitInteractionV2CraftPanel : public Component {
public:
    enum class ButtonState { Upgrade, Default, Boost };

    void Initialize(const CraftSideBarItem& card);
    /// Shows the recipe as running, once it has been started.
    void Reinitialize(const RecipeInfoParams& recipe);
    void CleanUp();
    void HighlightButton(bool isNeedSetHelpArrow = false) const;
    void SetTutorialState(const BuildingTutorialParams& params);
    static void Describe(Fields<UnitInteractionV2CraftPanel>& f);

private:
    void SetButtonState(ButtonState state);
    void OnStartButtonAction();

    Ref<Label> _title;
    Ref<IconFieldPanel> _income, _costPanel;
    Ref<TimePanel> _timePanel;
    Ref<QuestMarker> _questMarker;
    Ref<Object> _startButton, _boostButton, _upgradeButton;

    Ref<const CraftSideBarItem> _card;
    ButtonState _currentButtonState = ButtonState::Default;
    Sequence _sequence;
};

/// Shows a building's recipes in a column. When one is started, the column collapses onto it.
class CraftSideBar : public NPanelBase<UnitInteractionV3CraftService>, public IDeselect {
public:
    using NPanelBase::Initialize;

    void SupplyExternalDependency(BuildingService::Host host);
    void SetUnitBase(UnitBase& unit) { Service.SetUnitBase(&unit); }
    /// `craftFormulaId` is the recipe selected at first; 0 is the topmost one.
    void Initialize(bool isActivePanel, int craftFormulaId);
    void Deselect() override;
    void CleanUp() override;
    void HighlightCraftPanelButton(const UnitInteractionParams::Search& search);
    void SetTutorialState(const BuildingTutorialParams& params);
    static void Describe(Fields<CraftSideBar>& f);

private:
    void SelectElement(CraftSideBarItem& card);
    void SetUpPoses(bool isCollapsed);
    void SetUpInteractable(bool isCollapsed);
    /// Hides all recipes except `only`; without one, shows them all.
    void SetUpAlpha(const Ref<CraftSideBarItem>& only);
    void OnStartCallback();
    void Collapse();
    Sequence FlyIcon();

    Ref<CraftSideBarPointer> _pointer;
    Ref<UnitInteractionV2CraftPanel> _craftPanel;
    ItemPool<CraftSideBarItem> _elements;
    Ref<Image> _craftIcon;
    Curve _iconFlyEase;
    Event<> _startEvent, _selectEvent;

    Ref<CraftSideBarItem> _currentElement;
    Sequence _collapseSequence, _flight;
};
