/*
 * Answers where a wish can come true, and moves the citizen at both ends of the visit.
 * `GetBuildForWish` picks a building and `GetPathToBuild` finds the route and fills in
 * `wishPoint`. The same point then serves `GoToWish` for the last steps and `ReturnToTraffic` for
 * finding a road again. Nothing is kept here between calls, so the caller has to hold on to
 * `wishPoint`.
 */
#include "roads/wishes/citizen_wishes_service.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/random.h"
#include "gamedata/world/vector_extension.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"
#include "roads/traffic/citizens/citizen_entity_base.h"
#include "units/units_manager.h"

namespace {

bool CanBeVisited(const UnitBase* building) {
    const UnitBase* zone = UnitsManager::GetZone.GetZoneByUnitPosition(building->GetObject().WorldPosition());
    return building->UnitData.Level() > 0 && zone && zone->UnitData.IsZoneOpen() == true &&
           RoadHelpService::IsUnitConnectWithRoad(*building);
}

GraphNode& NearerEnd(const RoadCarsLine& line, Vec2 point) {
    const auto cells = [&](const GraphNode* end) {
        return glm::length(VectorExtension::toGridDimension(end->WorldPosition - point));
    };
    return cells(line.Point1) < cells(line.Point2) ? *line.Point1 : *line.Point2;
}

}  // namespace

// Draws kinds at random and strikes out each that has no building to visit, so the loop ends after
// at most one try per entry. With {4, 9} and no suitable 9, drawing 9 leaves {4} for the next
// round. Within a kind the first suitable building wins.
UnitBase* CitizenWishesService::GetBuildForWish(std::vector<int> buildSids) {
    while (!buildSids.empty()) {
        const auto sid = buildSids.begin() + CarsCitizenMoveManager::Chance().Int(0, int(buildSids.size()));
        const Units& buildings = UnitsManager::Cache().BySid(*sid);
        if (const auto found = std::ranges::find_if(buildings, CanBeVisited); found != buildings.end()) return *found;
        buildSids.erase(sid);
    }
    return nullptr;
}

RoadGraphPathfinder::Route CitizenWishesService::GetPathToBuild(const UnitBase& unit, const CitizenEntityBase& citizen,
                                                                Vec2& wishPoint) {
    const RoadCarsLine* goal = RoadGraphPathfinder::NearToBuildRoadLineForCitizen(unit, wishPoint);
    const RoadCarsLine* own = citizen.Line.Get();
    if (!goal || !own) return {};
    const RoadCarsLine::Citizens& toFirst = own->CitizenMoveToPoint1;
    // The search starts at the node ahead of the citizen: `Point1` if they are listed as moving
    // there, otherwise `Point2`.
    GraphNode& start =
        std::find(toFirst.begin(), toFirst.end(), &citizen) != toFirst.end() ? *own->Point1 : *own->Point2;
    return RoadGraphPathfinder::FindPath(start, NearerEnd(*goal, citizen.Position()));
}

Routine CitizenWishesService::GoToWish(Ref<CitizenEntityBase> citizen, Vec2 wishPoint, Vec2 building) {
    // The point from which a road tile's pavements are measured lies a little above the tile's middle, like the road
    // graph's nodes; `wishPoint`, in front of the building, lies as far below the middle.
    const Vec2 middle = wishPoint + Vec2(0, 2 * 0.1115f);
    // A `wishPoint` of (2, 1) gives a middle of (2, 1.223).
    const Side side = citizen->MoveSide = RoadHelpService::GetSideByWorldPoint(citizen->Position(), middle);
    const Vec2 target = CitizenEntityBase::WalkwayCorner(middle, citizen->WalkwaySide(middle), FactsOf(side).Opposite);
    citizen->ShowWalking();
    while (!citizen->WalkTowards(target)) co_await NextFrame();
    // The side is worked out anew from where the citizen now stands, this time towards the
    // building instead of the road's middle.
    citizen->MoveSide = RoadHelpService::GetSideByWorldPoint(citizen->Position(), building);
    citizen->ShowStanding(citizen->MoveSide);
}

void CitizenWishesService::ReturnToTraffic(CitizenEntityBase& citizen, Vec2 wishPoint, RoadCarsLine* otherwise) {
    const RoadReplace* tile = RoadHelpService::GetReplaceByWorldPosition(wishPoint);
    const RoadLines& lines = CarsCitizenMoveManager::Lines();
    // Without a tile the test fails for every line, which leaves `otherwise`.
    const auto found = std::ranges::find_if(lines, [&](const auto* line) { return tile && line->ContainsTile(tile); });
    RoadCarsLine* line = found != lines.end() ? *found : otherwise;
    if (!line) return CarsCitizenMoveManager::ReattachCitizen(citizen);
    line->SetNewCitizen(citizen, NearerEnd(*line, citizen.Position()));
}
