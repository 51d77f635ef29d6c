/*
 * Finds the words for why a building cannot stand on a rectangle of cells, and shows them there.
 * ReasonOfGround judges the land and ReasonOf names a unit in the way; the caller picks one and
 * passes it to Tell.
 */
#include "placement/obstacles.h"

#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "gamedata/world/vector_extension.h"
#include "ui/framework/rewards/reward_service.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

void Obstacles::Tell(Int2 cell, Int2 size, const std::string& reason) {
    // Halves as floats: a 3 by 3 area at cell (4, 4) has its middle at (5.5, 5.5).
    const Vec2 middle = VectorExtension::toWorldDimension(Vec2(cell) + Vec2(size) / 2.0f);
    RewardService::PlacePopUpTextOnPos(0, reason, middle);
}

std::string Obstacles::ReasonOfGround(Int2 cell, Int2 size) {
    if (GridManager::IsAreaInOpenZone(cell, size)) return {};
    bool mayOpen = false;  // closed land may open later; water and rails never will
    GridManager::MappingByUnitSquare(cell, cell + size, [&](Int2 place) {
        const GridNode* node = GridManager::ReadonlyNode(place);
        const UnitBase* zone = node ? UnitsManager::GetZone.GetZoneUnitByOrder(node->ZoneId) : nullptr;
        mayOpen = zone && !zone->UnitData.IsZoneOpen().value_or(false);
        // Ends the walk at the first closed zone, as a later cell would overwrite mayOpen.
        return !mayOpen;
    });
    return PointerHelper::LoadLocale(mayOpen ? "flash:1502985723490" : "editMode:nothingHere");
}

std::string Obstacles::ReasonOf(const UnitBase& unitInTheWay) {
    return Replace(PointerHelper::LoadLocale("editMode:inTheWay"), "%s",
                   PointerHelper::LoadTitle(unitInTheWay.UnitData.SId()));
}
