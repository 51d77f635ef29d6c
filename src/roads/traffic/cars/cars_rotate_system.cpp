#include "roads/traffic/cars/cars_rotate_system.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "roads/traffic/cars/car_passage.h"
#include "roads/traffic/cars/cars_path_system.h"
#include "roads/traffic/cars/cars_spawn_system.h"
#include "roads/traffic/node_hold.h"
#include "units/units_manager.h"

namespace {

using Car = Ref<CarEntity>;

/// A point on the lane towards `side` on the tile round `middle`: where the lane enters the tile (`along` is -1) or
/// leaves it (1).
Vec2 LanePoint(Vec2 middle, Side side, float along) {
    return RoadHelpService::GetRightLeftMovePoint(side, middle + RoadHelpService::NodeOffsets()[side] * along);
}

// ---- movements

Routine CarMoveToPoint(Car car, Vec2 endPoint, float speed) {
    while (car->Position() != endPoint) {
        car->DriveTowards(endPoint, speed);
        co_await NextFrame();
    }
}

struct Bend {
    Vec2 Start, Middle, End;
    Vec2 At(float t) const { return glm::mix(glm::mix(Start, Middle, t), glm::mix(Middle, End, t), t); }
};

/// Drives a car along a part of a bend while the clip of its quarter turn to `newSide` plays.
Routine DriveQuarter(Car car, Bend bend, float from, float to, Side newSide, float speed) {
    car->StateAnimationAnimation = RoadHelpService::GetStateBySides(newSide, car->MoveSide);
    const float playTime = CarsCitizenMoveManager::PlayAnimation(*car, speed);
    for (float done = 0; done < 1;) {
        const float step = Clock::Get().FrameTime() * speed * CarsCitizenMoveManager::DeltaTime();
        done = playTime > 0 ? std::min(done + step / playTime, 1.0f) : 1;
        car->SetPosition(bend.At(glm::mix(from, to, done)));
        car->SetSortingOrder();
        co_await NextFrame();
    }
    car->MoveSide = newSide;
}

Routine CarsRotate(Car car, Vec2 middle, Side newSide) {
    constexpr float OuterShare = 0.7f;
    const CarStateAnimation state = RoadHelpService::GetStateBySides(newSide, car->MoveSide);
    const Bend bend{LanePoint(middle, car->MoveSide, -1), RoadHelpService::GetAnimationPoint(state, middle),
                    LanePoint(middle, newSide, 1)};
    const float speed = CarsRotateSystem::RotationSpeed * (RoadHelpService::IsOutRotation(state) ? OuterShare : 1);
    co_await CarMoveToPoint(car, bend.Start, car->Speed);
    co_await DriveQuarter(car, bend, 0, 1, newSide, speed);
    car->Show(CarStateAnimation::Walk);
}

/// Drives a car over the tile round `middle`, and out of it towards `newSide`.
Routine DriveThrough(Car car, Vec2 middle, Side newSide) {
    car->Show(CarStateAnimation::Walk);
    if (newSide == car->MoveSide) return CarMoveToPoint(car, LanePoint(middle, newSide, 1), car->Speed);
    return CarsRotate(car, middle, newSide);
}

/// Turns a car round by two quarter turns to the left.
Routine CarsTurn(Car car, Vec2 middle) {
    constexpr float Slow = 1.2f, Reach = 0.4f;
    const Side wasSide = car->MoveSide, across = FactsOf(wasSide).Turn, back = FactsOf(wasSide).Opposite;
    const Vec2 ahead = middle + RoadHelpService::NodeOffsets()[wasSide] * Reach;
    const Bend bend{LanePoint(middle, wasSide, -0.5f),
                    RoadHelpService::GetAnimationPoint(RoadHelpService::GetStateBySides(across, wasSide), ahead),
                    LanePoint(middle, back, 0.5f)};
    car->Show(CarStateAnimation::Walk);
    co_await CarMoveToPoint(car, bend.Start, Slow);
    co_await DriveQuarter(car, bend, 0, 0.5f, across, CarsRotateSystem::RotationSpeed);
    co_await DriveQuarter(car, bend, 0.5f, 1, back, CarsRotateSystem::RotationSpeed);
    car->Show(CarStateAnimation::Walk);
    co_await CarMoveToPoint(car, LanePoint(middle, back, 1), Slow);
}

// ---- what happens at a node

/// Puts a car onto the road that it has chosen, or onto any other if an edit has deleted that one.
void HandOver(CarEntity& car, const Ref<RoadCarsLine>& line, const Ref<GraphNode>& node) {
    if (line && node)
        line->SetNewCar(car, *node, true);
    else
        CarsCitizenMoveManager::ReattachCar(car);
}

Routine EndRoute(Car car) {
    const NodeHold hold(car->RotateComponent.NodeWeCame.Get());
    const auto callback = CarsCitizenMoveManager::CarsPathSystem().GetCallback(*car);
    car->Show(CarStateAnimation::Brake);
    // The callback at a route's end runs in a `RoutineHost` of its own: the car drives on even if the callback fails.
    RoutineHost host;
    if (callback)
        co_await host.Run(callback());
    else
        co_await NextFrame();
    CarsCitizenMoveManager::CarsPathSystem().RemoveComponent(*car);
}

Routine TurnAtDeadEnd(Car car) {
    const CarRotateComponent turn = car->RotateComponent;
    const NodeHold hold(turn.NodeWeCame.Get());
    // Strike the dead end off the car's route twice, as the end of the way there and the start of the way back.
    for (int mention = 0; mention < 2; ++mention)
        CarsCitizenMoveManager::CarsPathSystem().DoneNodeAtPath(*car, turn.NodeWeCame.Get());
    co_await CarsTurn(car, turn.NodeWeCame->WorldPosition);
    HandOver(*car, turn.OldCarLine, turn.NodeWeCame);
}

Routine Pass(Car car, CarPassage passage) {
    const NodeHold first(passage.Legs[0].Node.Get()), second(passage.Legs[1].Node.Get()),
        third(passage.Legs[2].Node.Get()), beyond(passage.Beyond.Get());
    for (std::size_t leg = 0; leg < passage.LegCount; ++leg) {
        CarsCitizenMoveManager::CarsPathSystem().DoneNodeAtPath(*car, passage.Legs[leg].Node.Get());
        co_await DriveThrough(car, passage.Legs[leg].Middle, passage.Legs[leg].Exit);
    }
    HandOver(*car, passage.NewLine, passage.Legs[passage.LegCount - 1].Node);
}

bool LeadsOverBridge(const GraphNode& node) {
    constexpr int CarBridgeSid = 304;
    if (!node.RoadTile || !node.RoadTile->IsReplaceType(SpecificType::CarBridge)) return false;
    const UnitBase* bridge = UnitsManager::GetSingle.BySid(CarBridgeSid);
    return bridge && bridge->UnitData.Level() > 1;
}

/// Drives a car back over the bridge. Cars come back in the order in which they left, and keep their distance.
Routine DriveBackOverBridge(Car car, Vec2 end) {
    const float room = glm::length(RoadHelpService::PointFromDistanceBySide(Side::Up, Vec2(0), car->CarDistance));
    while (car->Position() != end) {
        const auto& away = CarsCitizenMoveManager::CarSpawnSystem().CarsAway();
        const auto self = std::ranges::find(away, car.Get());
        const bool isFree =
            self == away.begin() || glm::distance((*std::prev(self))->Position(), car->Position()) >= room;
        car->Show(isFree ? CarStateAnimation::Walk : CarStateAnimation::Brake);
        if (isFree) car->DriveTowards(end, car->Speed);
        co_await NextFrame();
    }
}

/// The road for a car that has come back over the bridge; null when an edit has deleted that road.
Ref<RoadCarsLine> RoadBehindBridge(const CarRotateComponent& turn) {
    if (!turn.OldCarLine || turn.NeighborLines().empty()) return turn.OldCarLine;
    return turn.NeighborLines().front();
}

/// Drives a car over the bridge, far out of town and back, and into town again as soon as there is room.
Routine CarBridgeMove(Car car) {
    constexpr float TripLength = 50;
    const CarRotateComponent turn = car->RotateComponent;
    const Vec2 middle = turn.NodeWeCame->WorldPosition, bridgeEnd = LanePoint(middle, Side::Up, -1);
    car->LeaveQueue();
    CarsCitizenMoveManager::CarSpawnSystem().SetAway(*car, true);
    {
        const NodeHold hold(turn.NodeWeCame.Get());
        co_await DriveThrough(car, middle, Side::Down);
    }
    co_await CarMoveToPoint(car, RoadHelpService::PointFromDistanceBySide(Side::Down, car->Position(), TripLength),
                            car->Speed);

    car->MoveSide = Side::Up;
    car->SetPosition(RoadHelpService::PointFromDistanceBySide(Side::Down, bridgeEnd, TripLength));
    CarsCitizenMoveManager::PlayAnimation(*car, 1);
    co_await DriveBackOverBridge(car, bridgeEnd);
    const auto mayEnter = [&turn] {
        const Ref<RoadCarsLine> line = RoadBehindBridge(turn);
        return !line || (turn.NodeWeCame->IsNodeOpen() && line->EnoughSpaceInLine(turn.NodeWeCame.Get()));
    };
    while (!mayEnter()) {
        car->Show(CarStateAnimation::Brake);
        co_await NextFrame();
    }
    const NodeHold hold(turn.NodeWeCame.Get());
    const Ref<RoadCarsLine> line = RoadBehindBridge(turn);
    if (line) {
        const Vec2 farEnd = line->GetOppositePoint(turn.NodeWeCame.Get())->WorldPosition;
        co_await DriveThrough(car, middle, RoadHelpService::GetSideByWorldPoint(middle, farEnd));
    }
    CarsCitizenMoveManager::CarSpawnSystem().SetAway(*car, false);
    HandOver(*car, line, turn.NodeWeCame);
}

/// Chooses what a car at a node does next; no value while it has to wait.
std::optional<Routine> ChooseMove(CarEntity& car) {
    const CarRotateComponent& turn = car.RotateComponent;
    if (LeadsOverBridge(*turn.NodeWeCame) && turn.NodeWeCame->IsNodeOpen()) return CarBridgeMove(&car);
    if (turn.NeighborLines().empty()) {
        const bool isFree = turn.NodeWeCame->IsNodeOpen() && turn.OldCarLine->EnoughSpaceInLine(turn.NodeWeCame.Get());
        if (isFree) return TurnAtDeadEnd(&car);
        return std::nullopt;
    }
    if (const auto passage = CarPassage::Choose(car)) return Pass(&car, *passage);
    car.Show(CarStateAnimation::Brake);
    return std::nullopt;
}

/// Stops the walkers for a car that has waited long enough at a crosswalk, there and behind the junction: in a crowd,
/// no crosswalk would ever be free.
void ClaimTurn(const CarRotateComponent& turn) {
    turn.NodeWeCame->StopWalkers();
    if (turn.NeighborLines().empty()) return;
    const GraphNode& ahead = *turn.NeighborLines().front()->GetOppositePoint(turn.NodeWeCame.Get());
    for (GraphNode* exit : ahead.Neighbors) exit->StopWalkers();
}

Routine RotateCarCor(Car car) {
    constexpr float Patience = 8, Turn = 8;  // seconds
    if (CarsCitizenMoveManager::CarsPathSystem().IsPathEnded(*car)) co_await EndRoute(car);
    float waited = 0;
    while (car->RotateComponent.OldCarLine) {
        if (std::optional<Routine> move = ChooseMove(*car)) {
            co_await std::move(*move);
            co_return;
        }
        waited += Clock::Get().FrameTime();
        if (waited > Patience) ClaimTurn(car->RotateComponent);
        if (waited > Patience + Turn) waited = 0;
        co_await NextFrame();
    }
    CarsCitizenMoveManager::ReattachCar(*car);
}

}  // namespace

void CarsRotateSystem::AddComponent(CarEntity& car) {
    car.RotateRoutine = _turns.Start(RotateCarCor(&car));
}
