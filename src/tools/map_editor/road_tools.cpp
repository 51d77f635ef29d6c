/*
 * Two click tools for the road tile that leads out of the world: one stores the picked tile's id
 * in the world's characteristic, the other moves the tile that MapEditor::BridgeTile gives.
 */
#include "tools/map_editor/road_tools.h"

#include "engine/scene/picking.h"
#include "gamedata/world/vector_extension.h"
#include "roads/tiles/road_replace.h"
#include "tools/map_editor/map_editor.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

void MapEditorRoadSelector::ClickOnMap(Vec2 position) {
    std::vector<Picking::Hit> hits;
    Picking::Get().At(position, Layers::Mask(Layers::Unit), hits);
    // The first hit that is a road tile wins; other units under the click are passed over.
    for (const Picking::Hit& hit : hits)
        if (const auto* unit = hit.object->Get<UnitBase>(); RoadReplace::Of(unit)) {
            const int id = unit->UnitData.Id();
            return MapEditor::ChangeCharacteristic([id](MapCharacteristic& world) {
                world.ConstRoadId = id;
                TellInEditor("The road tile {} leads out of the world", id);
            });
        }
    Log::Warning("There is no road here, or the units are hidden");
}

void MapEditorRoadMover::ClickOnMap(Vec2 position) {
    const RoadReplace* tile = MapEditor::BridgeTile();
    if (!tile) return Log::Warning("No road tile leads out of the world: load the data, or pick one");
    UnitBase& unit = tile->Unit();
    // Must come before the unit gets its new position, or the cells it held until now would not be
    // the ones freed.
    GridManager::FreeUpUnitSquare(unit);
    unit.Root().SetPosition(position);
    unit.UnitData.SetPosition(
        GridManager::ClampPositionWithScaleCoff(Int2(VectorExtension::toGridDimension(position))));
    GridManager::AssignmentUnitSquare(unit);
}
