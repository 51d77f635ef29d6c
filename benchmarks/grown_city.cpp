/*
 * Makes a city larger than a player could: a net of roads spreading from the existing ones, and
 * rows of working cottages. Both put their units into the world's save as well, so these belong to
 * the city like any others. Roads clear their ground, while cottages only look for cells that
 * workers may use.
 */
#include "grown_city.h"

#include <algorithm>

#include "roads/building/road_builder_spawn_service.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

/// Whatever is no road makes way. Null where no road can be.
UnitBase* LayOverAnything(Int2 position) {
    constexpr int TarRoad = 559;
    const Int2 size(RoadReplace::TileSize);
    const std::vector<UnitBase*> inTheWay = GridManager::GetUnitsOccupiedArea(position, size);
    if (std::ranges::any_of(inTheWay, RoadReplace::Of) || !RoadHelpService::IsRoadCanBeConnected(position))
        return nullptr;
    // The island is too small for so many, so the sea is filled in.
    GridManager::MappingByUnitSquare(position, position + size, [](Int2 cell) {
        return const_cast<GridNode*>(GridManager::ReadonlyNode(cell))->IsInteracting = true;
    });
    // The ground is cleared only after the checks above, so a refused place loses nothing, and
    // before the new tile is put there.
    for (UnitBase* unit : inTheWay) unit->Destroy(true);
    return RoadBuilderSpawnService::Spawn(TarRoad, position, 0);
}

}  // namespace

// `tiles` is both result and queue: new tiles go to its end and are later extended themselves, so
// the net grows outwards evenly. It is read by index because appending can move its storage. The
// count is checked once per tile, so the last one may add a few too many. If no tile finds room,
// `i` reaches the end and the loop stops short.
void GrownCity::LayRoads(std::size_t count) {
    Units tiles = UnitsManager::GetRoad.All();
    for (std::size_t i = 0; i < tiles.size() && tiles.size() < count; ++i)
        for (const Side side : AllSides)
            if (UnitBase* tile =
                    LayOverAnything(tiles[i]->UnitData.Position() + FactsOf(side).Step * RoadReplace::TileSize)) {
                UnitsManager::PushToWorldSave(*tile, true, true);
                tiles.push_back(tile);
            }
}

std::vector<UnitBase*> GrownCity::BuildCottages(std::size_t count) {
    constexpr int Cottage = 57, Plot = 4;
    std::vector<UnitBase*> cottages;
    // Tries one corner in every 4 by 4 cells: plot (3, 2) is cell (12, 8). Returning true goes on
    // to the next plot, false ends the walk once there are enough. Fewer are returned if the grid
    // runs out first.
    GridManager::MappingByUnitSquare(Int2(0), GridManager::Size() / Plot, [&](Int2 plot) {
        const GridNode* node = GridManager::ReadonlyNode(plot * Plot);
        if (!node->GetRule(MoveRule::IsForWorkers)) return true;
        UnitData record(Cottage);
        record.SetPosition(plot * Plot);
        record.SetLevel(1);
        UnitBase* cottage = cottages.emplace_back(UnitsCreator::CreateUnitBaseOnClone(std::move(record), true));
        UnitsManager::PushToWorldSave(*cottage, true, true);
        cottage->CraftingActivity->Start();
        return cottages.size() < count;
    });
    return cottages;
}
