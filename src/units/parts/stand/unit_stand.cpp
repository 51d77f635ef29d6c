/*
 * Turns a unit's progress into the colour of the ground under it. Controllers are made at the
 * first state other than `None` and then kept, and the parameters are stored so that a call with a
 * state alone can draw with the last ones. `ShowPlace` asks the grid whether the footprint fits,
 * and sends the answer through the same path.
 */
#include "units/parts/stand/unit_stand.h"

#include "engine/render/pictures/sprite.h"
#include "foundation/lifecycle/play_state.h"
#include "units/parts/components_creator.h"
#include "units/parts/stand/stand_controllers.h"
#include "units/unit_kinds.h"
#include "world/grid_manager.h"

namespace {

IStandController* CreateStandOnUnit(UnitBase& unit) {
    constexpr const char* Pictures = "placement";
    if (!Atlases::Get().Get(Pictures)) Atlases::Get().Load(Pictures);
    if (unit.Kind().Has(UnitKind::CircleStand)) return &ComponentsCreator::AddView<CircleStandController>(unit);
    return &ComponentsCreator::AddView<CellGridController>(unit);
}

}  // namespace

void UnitStand::SetProgressState(ProgressState state, StandStateParameters params) {
    // Stored before the call, because the other overload reads `_params`.
    _params = std::move(params);
    SetProgressState(state);
}

void UnitStand::SetProgressState(ProgressState state) {
    if (state == ProgressState::None) {
        // Hiding makes no controller when nothing has been shown yet.
        if (_behaviorController) _behaviorController->SetStandState(StandState::None, _params);
        return;
    }
    if (!_behaviorController) _behaviorController = CreateStandOnUnit(_unit);
    // Without a list of blocking cells the whole ground turns red; with even one entry it is
    // mixed.
    const StandState blocked = _params.OccupiedNodes.empty() ? StandState::Red : StandState::Mixed;
    _behaviorController->SetStandState(state == ProgressState::Ready ? StandState::Green : blocked, _params);
}

bool UnitStand::ShowPlace(Int2 cell) {
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    const bool fits = GridManager::IsThereAnyPlaceOnGrid(cell, size);
    SetProgressState(
        fits ? ProgressState::Ready : ProgressState::InProgress,
        {.Length = size.x,
         .Width = size.y,
         .IsNeedArrows = PlayState::IsMainTutorialComplete(),  // before that nothing can be moved
         .IsNeedGrid = true,
         .PlacedUnit = &_unit,
         .OccupiedNodes = GridManager::GetCloseNodesInArea(cell, size).value_or(std::vector<const GridNode*>()),
         .RelevantGridPos = cell});
    return fits;
}
