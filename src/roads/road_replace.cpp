/*
 * Picks the picture of a road tile from the roads beside it. CheckNeighbors probes one cell beyond
 * each side, adds the world's way out where this tile has it, and joins a surface prefix and side
 * letters into a sprite name. It changes only its own tile, so a neighbour needs its own call to
 * show a new link.
 */
#include "roads/road_replace.h"

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/pointer_helper.h"
#include "gamedata/presentation/picture_models.h"
#include "gamedata/world/world_structure_model.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

namespace {

bool IsRoad(Int2 cell) {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node && node->UnitBase && node->UnitBase->Class() == UnitClass::InfrastructureUnits;
}

const char* SurfaceOf(int sid) {
    constexpr int WithoutCross = 559, Dirty = 597;
    return sid == Dirty ? "dirt_" : sid == WithoutCross ? "tar_" : "road_";
}

/// Where a neighbour begins, and how pictures call that side.
struct Side {
    Int2 Neighbour;
    char Letter;
};
constexpr int Size = RoadReplace::TileSize;
// The order here is also the order of the letters in a picture name: links up and right give "ur",
// not "ru".
const Side Sides[] = {{{0, -1}, 'u'}, {{-1, 0}, 'l'}, {{Size, 0}, 'r'}, {{0, Size}, 'd'}};  // worlds count them from 1

/// One tile of each world has a side where the road leads out of it.
const Side* WayOut(int id) {
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    if (!world || !world->MapCharacteristic || world->MapCharacteristic->ConstRoadId != id) return nullptr;
    const int side = world->MapCharacteristic->RequireConnection;
    return side >= 1 && side <= int(std::size(Sides)) ? &Sides[side - 1] : nullptr;
}

}  // namespace

void RoadReplace::CheckNeighbors() {
    const Int2 own = _unit.UnitData.Position();
    const std::string surface = SurfaceOf(_unit.UnitData.SId());
    const Side* wayOut = WayOut(_unit.UnitData.Id());
    std::string links;
    // The loop must go by reference: WayOut returns a pointer into Sides, and a copy would never
    // have the same address.
    for (const Side& side : Sides)
        if (IsRoad(own + side.Neighbour) || &side == wayOut) links += side.Letter;
    // A tile without links takes the straight "ud" picture, so sid 559 then shows "tar_ud".
    const std::string name = surface + (links.empty() ? "ud" : links);

    Object& object = _unit.GetObject();
    object.GetOrAdd<SpriteRenderer>().SetSprite(PointerHelper::LoadSprite(name, AtlasPackingTag::IM));
    if (const auto* offsets = PointerHelper::LoadData<IsometricOffsetsDataModel>(name))
        object.SetPosition(offsets->Sprite);
}
