/*
 * Finds a line and a starting point for cars and walkers, then hands them to that line, which
 * moves them on each update. Both ways of adding park the traveller first, so one for whom no line
 * is found simply stays parked. Cars take the first suitable line, walkers a random one.
 */
#include "roads/traffic/cars_citizen_move_system.h"

#include <algorithm>
#include <iterator>

#include "engine/core/random.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"
#include "roads/traffic/cars/car_entity.h"
#include "roads/traffic/citizens/citizen_entity_base.h"
#include "units/unit_base.h"

namespace {
bool IsOnOpenLand(const RoadCarsLine* line) {
    // An end without a zone counts as closed.
    const auto isOpen = [](const GraphNode* end) { return end->Zone && end->Zone->UnitData.IsZoneOpen() == true; };
    return isOpen(line->Point1) && isOpen(line->Point2);
}
}  // namespace

void CarsCitizenMoveSystem::OnUpdate() {
    for (RoadCarsLine* line : CarsCitizenMoveManager::Lines()) line->MoveEntities();
}

void CarsCitizenMoveSystem::AddCar(CarEntity& car) {
    car.Park();
    const RoadLines& lines = CarsCitizenMoveManager::Lines();
    const auto free = std::ranges::find_if(lines, [](const auto* line) { return line->CarsMoveToPoint1.empty(); });
    // The car starts at `Point2`, the end opposite to its goal `Point1`.
    if (free != lines.end()) TrySetCar(car, **free, *(*free)->Point1, {}, true);
}

void CarsCitizenMoveSystem::TrySetCar(CarEntity& car, RoadCarsLine& line, const GraphNode& movePoint, Vec2 spawnPoint,
                                      bool autoSetPosition) {
    GraphNode& start = *line.GetOppositePoint(&movePoint);
    car.SetPosition(autoSetPosition ? start.WorldPosition : spawnPoint);
    line.SetNewCar(car, start, autoSetPosition);
}

void CarsCitizenMoveSystem::AddCitizen(CitizenEntityBase& citizen) {
    citizen.Park();
    RoadLines candidates;
    std::ranges::copy_if(CarsCitizenMoveManager::Lines(), std::back_inserter(candidates), IsOnOpenLand);
    if (candidates.empty()) return;

    RandomSource& chance = CarsCitizenMoveManager::Chance();
    // The upper bound of `Int` is excluded, so the index stays within the list; the list must not
    // be empty here.
    RoadCarsLine& line = *candidates[std::size_t(chance.Int(0, int(candidates.size())))];
    GraphNode& start = chance.Int(0, 2) == 1 ? *line.Point1 : *line.Point2;
    const Side side =
        RoadHelpService::GetSideByWorldPoint(start.WorldPosition, line.GetOppositePoint(&start)->WorldPosition);
    const Side right = FactsOf(FactsOf(side).Turn).Opposite;
    // The corner lies on the pavement to the walker's right and behind the node, so they first
    // walk past the start node's middle.
    citizen.SetPosition(CitizenEntityBase::WalkwayCorner(start.WorldPosition, right, FactsOf(side).Opposite));
    line.SetNewCitizen(citizen, start);
}
