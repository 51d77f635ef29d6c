/*
 * Lays and removes single road tiles. In both cases the tiles round the changed one are adapted
 * first and the road graph follows, because the graph derives its nodes and lines from the links
 * that the tiles have by then.
 */
#include "roads/building/road_builder_spawn_service.h"

#include "roads/cars_citizen_move_manager.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "tools/map_editor/map_editor.h"
#include "units/units_creator.h"
#include "world/grid_manager.h"

namespace {

/// Adapts the tiles round one that was laid or removed. Its neighbours get new links, and may become junctions, which
/// makes or ends crosswalks a tile further on.
void UpdateRoadConfigs(const RoadReplace& changed, bool checkNeighbors) {
    const std::vector<RoadReplace*> neighbors = changed.GetNeighborsRoad();
    for (RoadReplace* neighbor : neighbors) neighbor->CheckNeighbors();
    // Each step runs over all neighbours before the next begins, so none is checked for an
    // intersection while another still has its old links.
    for (RoadReplace* neighbor : neighbors) GridManager::AssignmentUnitSquare(neighbor->Unit());
    for (RoadReplace* neighbor : neighbors) neighbor->CheckForIntersection();
    // The inner call passes false, so the update ends one tile beyond the neighbours.
    if (checkNeighbors)
        for (RoadReplace* neighbor : neighbors) UpdateRoadConfigs(*neighbor, false);
}

}  // namespace

UnitBase* RoadBuilderSpawnService::Spawn(int sid, Int2 position, int roadsCount) {
    if (!RoadHelpService::IsUnitRoad(sid)) return nullptr;
    // The map editor's switch lifts only the need for a connection; the `sid` must still be that
    // of a road.
    if (!RoadHelpService::IsRoadCanBeConnected(position) && !MapEditor::IsRoadCanBeSpawnEverywhere()) return nullptr;
    UnitData record(sid);
    record.SetPosition(position);
    UnitBase* road = UnitsCreator::CreateUnitBaseOnClone(std::move(record), true);
    if (!road) return nullptr;
    road->GetObject().Name = fmt::format("WithCross{}", roadsCount);

    RoadReplace& tile = *RoadReplace::Of(road);
    tile.CheckNeighbors();
    UpdateRoadConfigs(tile, true);
    tile.CheckForIntersection();
    CarsCitizenMoveManager::RefreshLines(tile);
    return road;
}

void RoadBuilderSpawnService::Remove(UnitBase& road, bool isStored) {
    RoadReplace& tile = *RoadReplace::Of(&road);
    tile.DeletedDirtyConnections();
    GridManager::FreeUpUnitSquare(road);
    UpdateRoadConfigs(tile, true);
    CarsCitizenMoveManager::DeleteReplace(tile);
    // The unit goes last, since the steps above still read its tile and neighbours.
    road.Destroy(isStored);
}
