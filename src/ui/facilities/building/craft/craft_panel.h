#pragma once
#include "ui/facilities/building/craft/craft_side_bar_item.h"
#include "ui/facilities/building/craft/craft_sub_panels.h"
#include "ui/facilities/facility_windows.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/framework/panel_base.h"

/// The craft panel of workshops and fields, with either the recipes to choose from or the running craft.
class UnitInteractionV3CraftPanel : public NPanelBase<UnitInteractionV3CraftService> {
public:
    using NPanelBase::Initialize;

    void SupplyExternalDependency(BuildingService::Host host);
    void SetUnitBase(UnitBase& unit) { Service.SetUnitBase(&unit); }
    /// Shows the craft panel. `search` may name the recipe to begin with.
    void Initialize(const UnitInteractionParams::Search& search, bool isNeedUpgrade);
    void ShowAnimation(std::function<void()> = {}) override { SetActive(true); }
    void HideAnimation(std::function<void()> = {}) override { SetActive(false); }
    void Refresh() override;
    void CleanUp() override;
    /// Lets the player touch the recipes while all other taps are blocked.
    void LetRecipesThrough() const;
    /// Tells the panel whether the camera has brought the building to the middle of the screen, where recipes are
    /// dropped.
    void SetBuildingThere(bool isThere) const;
    void SetTutorialState(const BuildingTutorialParams& params);

    static void Describe(Fields<UnitInteractionV3CraftPanel>& f);

private:
    using Params = UnitInteractionV3CraftService::Params;

    void InitializeCards(const Params& params);
    void SelectElement(CraftSideBarItem& card);
    void ShowProcess(const RecipeCardParams& card);
    void OnStartCraft();
    void AllowOnlyDrag(const BuildingTutorialParams& params);
    Routine ShowDragMessage(int delay);

    Ref<UnitInteractionV3CraftChoosePanel> _craftChoosePanel;
    Ref<UnitInteractionV3CraftInfoPanel> _craftInfoPanel;
    Ref<UnitInteractionV3CraftProcessPanel> _craftProcessingPanel;
    ItemPool<CraftSideBarItem> _elements;
    Ref<Object> _upgradeButton;
    Ref<Label> _upgradeButtonText;
    Ref<QuestMarker> _upgradeButtonQuestMarker;
    Ref<RectTransform> _dropArea;
    Event<> _selectEvent;

    Ref<CraftSideBarItem> _currentElement;
    RoutineHandle _dragMessageCoroutine;
};
