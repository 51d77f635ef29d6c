#include "roads/road_replace.h"

#include "engine/render/sprite_renderer.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/pointer_helper.h"
#include "gamedata/presentation/picture_models.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

namespace {

bool IsRoad(Int2 cell) {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node && node->UnitBase && node->UnitBase->Class() == UnitClass::InfrastructureUnits;
}

const char* SurfaceOf(int sid) {
    constexpr int WithoutCross = 559, Dirty = 597;
    return sid == Dirty ? "dirt_" : sid == WithoutCross ? "tar_" : "road_";
}

}  // namespace

void RoadReplace::CheckNeighbors() {
    const Int2 own = _unit.UnitData.Position();
    std::string name = SurfaceOf(_unit.UnitData.SId());
    const std::size_t alone = name.size();
    if (IsRoad(own - Int2(0, 1))) name += 'u';
    if (IsRoad(own - Int2(1, 0))) name += 'l';
    if (IsRoad(own + Int2(TileSize, 0))) name += 'r';
    if (IsRoad(own + Int2(0, TileSize))) name += 'd';
    if (name.size() == alone) name += "ud";

    Object& object = _unit.GetObject();
    object.GetOrAdd<SpriteRenderer>().SetSprite(PointerHelper::LoadSprite(name, AtlasPackingTag::IM));
    if (const auto* offsets = PointerHelper::LoadData<IsometricOffsetsDataModel>(name))
        object.SetPosition(offsets->Sprite);
}
