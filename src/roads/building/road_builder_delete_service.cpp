/*
 * Keeps the pool of road tiles marked for deletion and shows each mark on the tile's stand. The
 * start of a drag fixes whether it adds or removes marks, and UpdatesRoadForDelete then does the
 * same to each tile it finds under the finger. DeleteSelectedRoad empties the pool and deletes its
 * tiles one by one. A tile can vanish while it is in the pool, so the references are tested before
 * use.
 */
#include "roads/building/road_builder_delete_service.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "interaction/interaction_system.h"
#include "roads/building/road_builder_spawn_service.h"
#include "roads/tiles/road_replace.h"
#include "units/parts/stand/unit_stand.h"
#include "units/unit_base.h"

bool RoadBuilderDeleteService::IsMarked(const UnitBase& road) const {
    return std::find(_deletesRoadPools.begin(), _deletesRoadPools.end(), &road) != _deletesRoadPools.end();
}

void RoadBuilderDeleteService::UpdatesRoadForDelete(Vec2 fingerInWorld) {
    Picking::Get().At(fingerInWorld, Layers::Mask(Layers::Unit), _hits);
    // Other units may be hit at the same point, so the first hit with the road tag is taken, not
    // simply the first hit.
    const auto hit = std::ranges::find_if(_hits, [](const Picking::Hit& one) { return one.object->Tag == "Road"; });
    RoadReplace* tile = hit == _hits.end() ? nullptr : RoadReplace::Of(hit->object->Get<UnitBase>());
    if (!tile || tile->OnUndiscoveredTerritory()) return;
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Boundary);
    // The mode stays the same for the whole drag, so crossing a tile twice does not flip its mark
    // back.
    _isAddingToPoolMode ? AddRoadToDeletePool(tile->Unit()) : RemoveRoadFromDeletePool(tile->Unit());
}

void RoadBuilderDeleteService::AddRoadToDeletePool(UnitBase& road) {
    // Keeps each tile in the pool once, so RoadToDeleteCount counts tiles and not touches.
    if (IsMarked(road)) return;
    _deletesRoadPools.emplace_back(&road);
    road.UnitStand->SetProgressState(
        ProgressState::InProgress,
        {.Length = RoadReplace::TileSize, .Width = RoadReplace::TileSize, .IsNeedGrid = true});
}

void RoadBuilderDeleteService::RemoveRoadFromDeletePool(UnitBase& road) {
    // The stand is reset only if the tile was really in the pool; another tile's state is left
    // alone.
    if (std::erase(_deletesRoadPools, &road)) road.UnitStand->SetProgressState(ProgressState::None);
}

void RoadBuilderDeleteService::ClearDeletePool() {
    for (const Ref<UnitBase>& road : std::exchange(_deletesRoadPools, {}))
        if (road) road->UnitStand->SetProgressState(ProgressState::None);
}

void RoadBuilderDeleteService::DeleteSelectedRoad() {
    for (const Ref<UnitBase>& road : std::exchange(_deletesRoadPools, {}))
        if (road) DeleteRoadUnit(*road);
}

void RoadBuilderDeleteService::DeleteRoadUnit(UnitBase& road) {
    if (road.Root().IsDestroyed()) return;  // it went with a neighbour that was deleted before
    const RoadReplace& tile = *RoadReplace::Of(&road);
    // The pool has already let go of this tile, so its mark must be cleared here or it would stay
    // visible.
    if (!tile.IsCanBeDeleted()) return road.UnitStand->SetProgressState(ProgressState::None);
    RoadBuilderSpawnService::Remove(road, true);
    // Neighbours that were removed along with the tile are skipped; the others update now that it
    // is gone.
    for (RoadReplace* neighbor : tile.GetNeighborsRoad())
        if (!neighbor->Unit().Root().IsDestroyed()) neighbor->UpdateState();
}
