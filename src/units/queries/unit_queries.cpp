/*
 * Answers questions about the current world's units from the cache that `UnitsManager` holds.
 * Direct lookups go by kind, class, id or zone order; the other queries filter or scan those lists
 * and build new ones. Results hold pointers to the units, not copies of them. Two of the functions
 * hand out the cache's own lists by reference, so these change along with the cache.
 */
#include "units/queries/unit_queries.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/scene/picking.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/admin_data_helper.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/world/world_structure_model.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/unit_timer_component.h"
#include "units/unit_kinds.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

namespace {

const UnitsCache& Cache() {
    return UnitsManager::Cache();
}

// Keeps the order of the given range and leaves the range itself untouched.
template <class Range, class Test>
Units Those(const Range& units, Test test) {
    Units found;
    std::ranges::copy_if(units, std::back_inserter(found), test);
    return found;
}
template <class Test>
UnitBase* FirstZone(Test test) {
    for (const auto& [order, zone] : Cache().Zones())
        if (test(*zone)) return zone;
    return nullptr;
}

// Looks only at the cell of the unit's own position, not at its whole footprint. A position
// without a grid cell belongs to no zone.
bool IsOnTerritory(const UnitBase& unit, int zoneOrder) {
    const GridNode* cell = GridManager::ReadonlyNode(unit.UnitData.Position());
    return cell && cell->ZoneId == zoneOrder;
}

/// True when the point lies in the polygon. Points on an upper edge count as inside, those on a lower edge as outside,
/// so that neighbouring zones never share a point.
bool IsPointInPolygon4(const PolygonCollider::Path& polygon, Vec2 point) {
    bool isInside = false;
    // Starts with the edge between the last corner and the first, then `j` trails `i` by one. An
    // empty polygon skips the loop and contains no point.
    for (std::size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
        const Vec2 a = polygon[i], b = polygon[j];
        // One end of an edge counts and the other doesn't, so a corner between two rising edges is
        // crossed once. Level edges never pass this test, which keeps the division below from
        // dividing by zero.
        const bool isCrossing = (point.y > a.y && point.y <= b.y) || (point.y > b.y && point.y <= a.y);
        // Counts the edges to the left of the point; an odd number means inside. In a square from
        // (0, 0) to (2, 2), the point (1, 1) has the left edge at x = 0 before it and the right
        // one at x = 2 behind it: one flip, so inside.
        if (isCrossing && point.x > a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x)) isInside = !isInside;
    }
    return isInside;
}

}  // namespace

// ---- one unit

UnitBase* GetSingleService::BySid(int sid) const {
    // Takes the first unit in the cache's order, not the one that comes first by action state.
    const Units& units = Cache().BySid(sid);
    return units.empty() ? nullptr : units.front();
}
UnitBase* GetSingleService::ById(int id) const {
    return Cache().ById(id);
}

UnitBase* GetSingleService::CentralUnitOfZone(const UnitBase& zone) const {
    const auto* data = zone.UnitAdminData ? zone.UnitAdminData->AdminDataByCast<ZoneAdminItem>() : nullptr;
    // A target in the design data settles the answer, even when no such unit is on the map and the
    // result is null.
    if (data && data->Target) return BySid(data->Target);
    const int order = zone.UnitData.ZoneOrder();
    // Otherwise the first unit on the zone's land counts, leaving out resources, infrastructure
    // and the zones themselves.
    const auto found = std::ranges::find_if(Cache().All(), [&](const UnitBase* unit) {
        const UnitClass family = unit->Class();
        return family != UnitClass::ResourcedUnit && family != UnitClass::InfrastructureUnits &&
               family != UnitClass::ZoneUnit && IsOnTerritory(*unit, order);
    });
    return found == Cache().All().end() ? nullptr : *found;
}

// ---- many units

const Units& GetManyService::All() const {
    return Cache().All();
}
const Units& GetManyService::ByType(UnitClass family) const {
    return Cache().ByClass(family);
}

Units GetManyService::BySid(int sid) const {
    // Sorts a copy, so that the cache keeps its order. The sort is stable: units in the same
    // action state stay in the order in which they came.
    Units units = Cache().BySid(sid);
    std::ranges::stable_sort(units, {}, [](const UnitBase* unit) { return unit->UnitData.ActionState(); });
    return units;
}
Units GetManyService::ByTerritory(int zoneOrder) const {
    return Those(All(), [&](const UnitBase* unit) { return IsOnTerritory(*unit, zoneOrder); });
}
Units GetManyService::ByZoneState(int sid, bool isOnOpenZone) const {
    return Those(BySid(sid), [&](const UnitBase* unit) {
        // Units without a `ReplaceComponent` match whether open or closed land is asked for.
        return !unit->ReplaceComponent || unit->ReplaceComponent->OnUndiscoveredTerritory() != isOnOpenZone;
    });
}
Units GetManyService::ByConnectednessAndZoneState(int sid, bool isOnOpenZone) const {
    const CommonGameDataModel* model = AdminDataHelper::GetModel();
    // Without a model only the kind itself is searched.
    std::vector<int> family = model ? model->GetItem(sid)->Relation : std::vector<int>{};
    family.push_back(sid);
    Units found;
    for (auto kind = family.begin(); kind != family.end(); ++kind) {
        // Skips a kind that stood earlier in the list, or its units would be returned twice.
        // Relations {7, 5} for kind 5 give {7, 5, 5}; the last 5 is found at the second place and
        // passed over.
        if (std::find(family.begin(), kind, *kind) != kind) continue;
        const Units units = ByZoneState(*kind, isOnOpenZone);
        // The result is grouped by kind, related kinds first, and sorted by action state only
        // within a group.
        found.insert(found.end(), units.begin(), units.end());
    }
    return found;
}
Units GetManyService::ByLevelOnOpenZoneAndConnectedness(const UnitData& record) const {
    return Those(ByConnectednessAndZoneState(record.SId(), true),
                 [&](const UnitBase* unit) { return unit->UnitData.Level() == record.Level(); });
}
Units GetManyService::ByReadyCraft() const {
    return Those(All(), std::mem_fn(&UnitBase::IsReadyCraft));
}
Units GetManyService::ByCrafting() const {
    return Those(All(), std::mem_fn(&UnitBase::IsCrafting));
}
Units GetManyService::ByUpgrading() const {
    return Those(All(), std::mem_fn(&UnitBase::IsUpgrade));
}
Units GetManyService::ByCapacityInterface() const {
    return Those(All(), [](const UnitBase* unit) { return unit->Kind().Capacity != UnitCapacity::None; });
}

Units GetManyService::ByNotificationAvailability() const {
    return Those(All(), [](const UnitBase* unit) {
        return unit->NotificationComponent && unit->NotificationComponent->IsAvailable();
    });
}

void GetByDistanceService::SetNotificationsActive(bool isActive) const {
    for (const auto& [order, zone] : Cache().Zones())
        if (zone->TimerComponent) zone->TimerComponent->SetActivity(isActive);
    // Also tells units without a bubble whether they may show one, since they may get a bubble later.
    for (const UnitBase* unit : Cache().All())
        if (unit->NotificationComponent && !(unit->ReplaceComponent && unit->ReplaceComponent->IsPicked))
            unit->NotificationComponent->SetActivity(isActive);
}

// ---- roads

Units GetRoadService::All() const {
    constexpr int WithCross = 560, WithoutCross = 559, Dirty = 597;
    Units roads;
    // Tiles come in the order of these three kinds, not in the order in which they were placed.
    for (const int sid : {WithCross, WithoutCross, Dirty}) {
        const Units tiles = UnitsManager::GetMany.BySid(sid);
        roads.insert(roads.end(), tiles.begin(), tiles.end());
    }
    return roads;
}
UnitBase* GetRoadService::FindNearestRoad(int sid) const {
    const UnitBase* unit = UnitsManager::GetSingle.BySid(sid);
    return unit ? FindNearestRoad(*unit) : nullptr;
}
UnitBase* GetRoadService::FindNearestRoad(const UnitBase& unit) const {
    const Units roads = All();
    const Vec2 from = unit.GetObject().WorldPosition();
    const auto distance = [&](const UnitBase* road) {
        const Vec2 way = road->GetObject().WorldPosition() - from;
        // The squared distance is enough for comparing and saves the root: a way of (3, 4) counts
        // as 25. Among equally near roads the first in the list wins.
        return way.x * way.x + way.y * way.y;
    };
    const auto nearest = std::ranges::min_element(roads, {}, distance);
    return nearest == roads.end() ? nullptr : *nearest;
}
UnitBase* GetRoadService::Random() const {
    const Units roads = All();
    // The empty list is answered first, as there would be no index to draw.
    return roads.empty() ? nullptr : roads[std::size_t(::Random::Get().Int(0, int(roads.size())))];
}

// ---- zones

bool GetZoneService::IsOpen(int order) const {
    const UnitBase* zone = GetZoneUnitByOrder(order);
    return zone && zone->UnitData.IsZoneOpen().value_or(false);
}
UnitBase* GetZoneService::GetZoneUnitByOrder(int zoneOrder) const {
    return Cache().Zones().Get(zoneOrder);
}
std::vector<int> GetZoneService::GetOpenOrders() const {
    std::vector<int> orders;
    for (const auto& [order, zone] : Cache().Zones())
        if (zone->UnitData.IsZoneOpen().value_or(false)) orders.push_back(order);
    return orders;
}
UnitBase* GetZoneService::GetZoneUnitBySid(int zoneSid) const {
    // Zones are keyed by their order, so a search by kind or id has to go through them one by one.
    return FirstZone([&](const UnitBase& zone) { return zone.UnitData.SId() == zoneSid; });
}
UnitBase* GetZoneService::GetZoneUnitById(int unitId) const {
    return FirstZone([&](const UnitBase& zone) { return zone.UnitData.Id() == unitId; });
}
std::vector<int> GetZoneService::GetCurrentWorldSids() const {
    std::vector<int> sids;
    // Reads the world's design data instead of the units on the map. Territories with a
    // `SecurityId` of 0 are left out, and without a current world the list is empty.
    if (const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem())
        for (const auto& territory : world->Territories)
            if (territory.SecurityId) sids.push_back(territory.SecurityId);
    return sids;
}
UnitBase* GetZoneService::GetZoneByUnitPosition(Vec2 point) const {
    return FirstZone([&](const UnitBase& zone) {
        // Only the first path of the collider counts as the zone's outline. The point is compared
        // with its corners as they are, without applying the zone's transform, so both must use
        // the same coordinates.
        const auto* outline = zone.GetObject().Get<PolygonCollider>();
        return outline && !outline->Paths.empty() && IsPointInPolygon4(outline->Paths.front(), point);
    });
}
