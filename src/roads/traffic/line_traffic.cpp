// What the lines of the road graph do with the cars and walkers in their queues.
#include <utility>

#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"
#include "roads/traffic/cars/car_entity.h"
#include "roads/traffic/cars/cars_rotate_system.h"
#include "roads/traffic/citizens/citizen_rotate_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"

namespace {

/// The place where a car stops in a queue when `carsAhead` others stand before it.
Vec2 QueueSpot(const CarEntity& car, const GraphNode& end, float carsAhead) {
    // The spot is measured back from the node against the driving direction, in units of this
    // car's own CarDistance: at 0.5, two cars ahead give a distance of 1.0, and none gives the
    // node itself before the road correction.
    const Vec2 spot = RoadHelpService::PointFromDistanceBySide(FactsOf(car.MoveSide).Opposite, end.WorldPosition,
                                                               car.CarDistance * carsAhead);
    return RoadCarsLine::SetCorrectRoadPos(car.MoveSide, spot, end, false);
}

void MoveCars(RoadCarsLine& line, const RoadCarsLine::Cars& queue, GraphNode& end) {
    bool hasAnyArrived = false;
    // The |= does not short-circuit, so cars behind one that has arrived still move in the same
    // frame.
    for (const auto& car : queue)
        if (!car->IsMoveDirectly) hasAnyArrived |= car->DriveTowards(car->MovePoint, car->Speed);
    if (!hasAnyArrived) return;

    // An arrival proves that the queue is not empty, so front() is valid.
    CarEntity& first = *queue.front();
    // A car handed to the rotate system is not taken out of the queue here. While it is at the
    // front, nobody behind it is handed over.
    if (first.IsMoveDirectly) return;
    if (!end.MoveSideOpen[first.MoveSide]) {
        // The arrival may be that of a car farther back, so the front car brakes only when it
        // stands on its own spot.
        if (first.Position() == first.MovePoint) first.Show(CarStateAnimation::Brake);
        return;
    }
    first.IsMoveDirectly = true;
    // AddComponent receives only the car, so the node and line must be stored in it first.
    first.RotateComponent = {&end, &line};
    CarsCitizenMoveManager::RotateSystem().AddComponent(first);
}

void MoveCitizens(RoadCarsLine& line, const RoadCarsLine::Citizens& queue, GraphNode& end) {
    // A citizen who arrives leaves the queue, and may be back at its end at once, so the loop goes only through those
    // who were in it before.
    for (std::size_t at = 0, count = queue.size(); count > 0 && at < queue.size(); --count) {
        CitizenEntityBase& citizen = *queue[at];
        if (citizen.IsMoveDirectly || !citizen.WalkTowards(citizen.MovePoint)) {
            ++at;
            continue;
        }
        // Leaving moves the others up, so the index stays: when A of A, B, C arrives, queue[0] is
        // B and two walkers remain to be visited.
        citizen.LeaveQueue();
        citizen.IsMoveDirectly = true;
        CarsCitizenMoveManager::CitizenRotateSystem().AddComponent({&citizen, &line, &end});
    }
}

}  // namespace

void RoadCarsLine::MoveEntities() {
    MoveCars(*this, CarsMoveToPoint1, *Point1);
    MoveCars(*this, CarsMoveToPoint2, *Point2);
    MoveCitizens(*this, CitizenMoveToPoint1, *Point1);
    MoveCitizens(*this, CitizenMoveToPoint2, *Point2);
}

// ---- cars

void RoadCarsLine::SetNewCar(CarEntity& car, GraphNode& nodeStart, bool autoSetPosition) {
    if (car.IsReserved()) return car.Park();
    // A car joining behind two others aims at 2.4 car distances from the node; RefreshCarsPoint
    // later closes this up to 2.
    constexpr float RoomOnEntry = 1.2f;
    // Leaving comes before the queue is counted, so a car that returns to the same queue is not
    // counted as standing ahead of itself.
    car.LeaveQueue();
    const GraphNode& target = *GetOppositePoint(&nodeStart);
    Cars& queue = &target == Point1 ? CarsMoveToPoint1 : CarsMoveToPoint2;
    // This sets MoveSide, which QueueSpot and SetCorrectRoadPos read below. It works from the
    // car's present position, before that is moved to the start node.
    RoadHelpService::SetCarOrientation(car, target.WorldPosition);
    car.MovePoint = QueueSpot(car, target, float(queue.size()) * RoomOnEntry);
    if (autoSetPosition) car.SetPosition(SetCorrectRoadPos(car.MoveSide, nodeStart.WorldPosition, nodeStart, true));
    queue.emplace_back(&car);
    car.Line = this;
    car.IsMoveDirectly = false;
    car.Appear();
    car.SetSortingOrder();
    car.StateAnimationAnimation = CarStateAnimation::Walk;
    CarsCitizenMoveManager::PlayAnimation(car, 1);
}

void RoadCarsLine::RefreshCarsPoint() {
    RefreshCarsPoint(CarsMoveToPoint1, true);
    RefreshCarsPoint(CarsMoveToPoint2, false);
}
void RoadCarsLine::RefreshCarsPoint(const Cars& cars, bool isPointOne) {
    // The index is the number of cars ahead, so this must run after the queue has changed.
    for (std::size_t at = 0; at < cars.size(); ++at)
        cars[at]->MovePoint = QueueSpot(*cars[at], isPointOne ? *Point1 : *Point2, float(at));
}

void RoadHelpService::SetCarOrientation(CarEntity& car, Vec2 newMovePoint) {
    car.MoveSide = GetSideByWorldPoint(car.Position(), newMovePoint);
    car.SetFlipX(car.MoveSide == Side::Up || car.MoveSide == Side::Right);
}

// ---- walkers

void RoadCarsLine::SetNewCitizen(CitizenEntityBase& citizen, GraphNode& nodeWeCame) {
    citizen.IsMoveDirectly = false;
    // The handle is cleared before the reserved check because DestroyCitizen pushes a walker only
    // when no turn is running; with the old handle the walker could stay reserved and never reach
    // the pool.
    citizen.RotateRoutine = {};
    if (citizen.IsReserved()) return CarsCitizenMoveManager::CitizenSpawnedSystem().DestroyCitizen(citizen, false);
    citizen.LeaveQueue();
    const GraphNode& target = *GetOppositePoint(&nodeWeCame);
    (&target == Point1 ? CitizenMoveToPoint1 : CitizenMoveToPoint2).emplace_back(&citizen);
    citizen.Line = this;
    // The orientation must come first, as GetCitizenMovePoint reads MoveSide.
    RoadHelpService::SetCitizenOrientation(citizen, target.WorldPosition, nodeWeCame);
    citizen.MovePoint = RoadHelpService::GetCitizenMovePoint(citizen, target, nodeWeCame);
    citizen.Appear();
    citizen.Move(citizen.MovePoint);
    citizen.ShowWalking();
    // The callback is emptied before it runs, so it fires once and may set a new one for the next
    // road.
    if (const auto callback = std::exchange(citizen.CallbackSetNewLine, {})) callback();
}

void RoadHelpService::SetCitizenOrientation(CitizenEntityBase& citizen, Vec2 newMovePoint,
                                            const GraphNode& nodeWeCame) {
    // The side is taken from node to node, not from the walker's position, which lies off the
    // middle of the road.
    citizen.MoveSide = GetSideByWorldPoint(nodeWeCame.WorldPosition, newMovePoint);
    citizen.SetFlipX(citizen.MoveSide == Side::Left || citizen.MoveSide == Side::Right);
}

Vec2 RoadHelpService::GetCitizenMovePoint(const CitizenEntityBase& citizen, const GraphNode& point,
                                          const GraphNode& nodeWeCame) {
    // The pavement side is worked out at the node behind and applied at the node ahead. The other
    // side faces the walker: someone heading Right gets the corner on the node's Left.
    return CitizenEntityBase::WalkwayCorner(point.WorldPosition, citizen.WalkwaySide(nodeWeCame.WorldPosition),
                                            FactsOf(citizen.MoveSide).Opposite);
}
