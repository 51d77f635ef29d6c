/*
 * Registers the component types of placement and edit mode, and gives scripts one question and
 * four actions on them. The question reads the current placement into JSON. The actions change it
 * through PickUpManager, or point the tutorial's finger through the placement panel. Each action
 * first checks that a placement is, or is not, under way, and reports a refusal by throwing.
 */
#include "ui/build/placement/placement_windows_start.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/app/operations.h"
#include "interaction/rearranging.h"
#include "placement/pick_up_manager.h"
#include "ui/build/placement/cleaning_territory_panel.h"
#include "ui/build/placement/pick_up_window.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/build/placement/road_select_items.h"
#include "ui/build/placement/transform_mode_panel.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/framework/ui_system.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "units/units_start.h"

namespace {

Json StateOfPlacement() {
    constexpr const char* Sources[] = {"map", "shop", "stock", "selection"};
    // Returns before ActiveUnitBase is dereferenced below, since that needs a placement under way.
    // The short answer holds just the state and the quiet flag.
    if (!PickUpManager::IsPlacing()) return {{"state", "none"}, {"quiet", Rearranging::IsOn()}};
    const UnitBase& unit = *PickUpManager::ActiveUnitBase();
    const IReplace& place = *unit.ReplaceComponent;
    const Int2 cell = PickUpManager::RelevantGridPosVector2();
    return {{"state", place.IsCanBeLifted ? "carried" : "resting"},
            {"quiet", Rearranging::IsOn()},
            {"id", unit.UnitData.Id()},
            {"sid", unit.UnitData.SId()},
            {"from", Sources[int(PickUpManager::InteractionType())]},
            {"cell", {cell.x, cell.y}},
            {"turned", unit.UnitData.CurrentRotation() == 1},
            {"fits", place.IsCanBePlaced},
            {"lifted", place.IsElevated}};
}

// Throws when the placement state differs from the one asked for. RequirePlacing(false) guards the
// two actions that begin a placement, RequirePlacing(true) those that work on a running one.
void RequirePlacing(bool isPlacing) {
    if (PickUpManager::IsPlacing() != isPlacing)
        throw std::runtime_error(isPlacing ? "nothing is being placed" : "something is being placed already");
}

void PickUnitOfMap(const Words& words) {
    RequirePlacing(false);
    UnitBase& unit = UnitOnMap(words.Int(0));
    if (!PickUpValidationService::IsCanBePicked(unit)) throw std::runtime_error("it cannot be picked");
    PickUpManager::Instance().PickFromMap(unit);
}

void PickUnitOfStock(const Words& words) {
    RequirePlacing(false);
    const UnitData* record = UnitsManager::GetUnitDataFromStockById(words.Int(0));
    if (!record) throw std::runtime_error("there is no such unit in the stock");
    // The cell is optional: "12 5 7" creates the unit of record 12 at cell 5, 7, while "12" alone
    // starts it at Int2(0).
    const Int2 cell = words.Has(1) ? Int2(words.Int(1), words.Int(2)) : Int2(0);
    PickUpManager::Instance().SetUnitAsAlreadyPicked(UnitsCreator::CreateNewUnit(*record, cell),
                                                     UnitCreationType::FromStock);
}

void MovePlacedUnit(const Words& words) {
    RequirePlacing(true);
    PickUpManager::MoveTo({words.Int(0), words.Int(1)});
    PickUpManager::SetActivePickUp();
}

void GuideToConfirm(const Words& words) {
    RequirePlacing(true);
    // BlockRaycast becomes true for the exact word "blocking" and false for "free". The other
    // parameters keep their defaults: the finger goes to Confirm, without delay and without a
    // callback.
    UISystem::PlacementModePanel()->SetTutorial({.BlockRaycast = words.Text(0) == "blocking"});
}

}  // namespace

void StartPlacementWindows() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<PlacementModePanel>();
    types.Register<PickUpWindow>();
    types.Register<CleaningTerritoryPanel>();
    types.Register<TransformModeWindow>();
    types.Register<TransformModePanel>();
    types.Register<RoadSelectItem>();
    types.Register<RoadSelectForDeleteItem>();
    types.Register<TransformRoadDeleteButton>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("placement", StateOfPlacement);
    operations.AddAction("pick ID", PickUnitOfMap);
    operations.AddAction("place-from-stock ID [X Y]", PickUnitOfStock);
    operations.AddAction("place-at X Y", MovePlacedUnit);
    operations.AddAction("guide-placement blocking|free", GuideToConfirm);
}
