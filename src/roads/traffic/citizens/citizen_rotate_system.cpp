#include "roads/traffic/citizens/citizen_rotate_system.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/random.h"
#include "gamedata/world/vector_extension.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "roads/traffic/citizens/citizen_path_system.h"
#include "roads/traffic/node_hold.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "units/unit_base.h"

namespace {

using Arrival = CitizenRotateComponent;

// ---- decisions

GraphNode& FarEnd(const RoadCarsLine& line, const Arrival& at) {
    return *line.GetOppositePoint(at.NodeWeCame.Get());
}
/// The node that a walker wants to reach; null for one who only strolls.
const GraphNode* TargetOf(const Arrival& at) {
    return CarsCitizenMoveManager::CitizenPathSystem().GetCurrentMovePoint(*at.EntityBase);
}

/// True when a walker reaches their target over fewer nodes by turning back than by going on to `ahead`, or when one of
/// the two ways does not lead there.
bool IsShorterBack(const Arrival& at, GraphNode& ahead, const GraphNode& target) {
    const auto back = RoadGraphPathfinder::FindPath(FarEnd(*at.OldLine, at), target);
    const auto onwards = RoadGraphPathfinder::FindPath(ahead, target);
    return back.empty() || onwards.empty() || back.size() < onwards.size();
}

bool IsAtEntryRoad(const Arrival& at) {
    const Ref<RoadReplace>& tile = at.NodeWeCame->RoadTile;
    return tile && tile->IsReplaceType(SpecificType::CarBridge);
}

bool LeadsIntoClosedZone(const RoadCarsLine& line, const Arrival& at) {
    const Ref<UnitBase>& zone = FarEnd(line, at).Zone;
    return zone && zone->UnitData.IsZoneOpen() == false;
}

/// Chooses the next road of a walker who stays on their pavement.
RoadCarsLine* ChooseLine(const Arrival& at) {
    const RoadLines& lines = at.NeighLines();
    const CitizenEntityBase& walker = *at.EntityBase;
    RoadCarsLine* line = lines.size() == 1 ? lines.front()
                                           : RoadHelpService::GetLineCitizenMoveOverCrosses(
                                                 lines, *at.NodeWeCame, walker.Position(), walker.MoveSide);
    if (!line) return at.OldLine.Get();
    const GraphNode* target = TargetOf(at);
    const bool turnsBack = target ? lines.size() == 1 && IsShorterBack(at, FarEnd(*line, at), *target)
                                  : IsAtEntryRoad(at) || LeadsIntoClosedZone(*line, at);
    return turnsBack ? at.OldLine.Get() : line;
}

RoadCarsLine* ChooseLineAfterCrossing(const Arrival& at) {
    if (!at.OldLine || at.NeighLines().empty()) return at.OldLine.Get();
    RoadCarsLine* onwards = at.NeighLines().front();
    const GraphNode* target = TargetOf(at);
    const bool turnsBack = target
                               ? IsShorterBack(at, *at.NodeWeCame, *target)
                               : CarsCitizenMoveManager::Chance().Int(0, 2) == 1 || LeadsIntoClosedZone(*onwards, at);
    return turnsBack ? at.OldLine.Get() : onwards;
}

/// Decides whether a walker crosses the road: strollers every second time, and always with a crowd; a walker with a
/// target when the other side is nearer to it.
bool WantsToCross(const Arrival& at) {
    const GraphNode& node = *at.NodeWeCame;
    const GraphNode* target = TargetOf(at);
    if (!target) return CarsCitizenMoveManager::Chance().Int(0, 2) == 0 || node.CitizenMovingCount > 2;

    // Measures in cells, since on the screen one side of a road is nearer even to a target straight ahead.
    const auto distance = [&](Side side) {
        const auto from = [&](const RoadCarsLine& line) {
            const Vec2 point = FarEnd(line, at).WorldPosition + node.NodeOffsets[side];
            return glm::length(VectorExtension::toGridDimension(point - target->WorldPosition));
        };
        return std::min(from(*at.OldLine), from(at.NeighLines().empty() ? *at.OldLine : *at.NeighLines().front()));
    };
    constexpr float Noticeable = 0.01f;
    const Side own = at.EntityBase->WalkwaySide(node.WorldPosition);
    return distance(FactsOf(own).Opposite) < distance(own) - Noticeable;
}

bool IsCanMoveOnCitizenBridge(const Arrival& at) {
    return at.NodeWeCame && at.NodeWeCame->NodeType == SpecialNodeType::BridgeCitizenNode &&
           VectorExtension::toGridDimension(at.EntityBase->Position() - at.NodeWeCame->WorldPosition).x > 0;
}

// ---- walks

/// Leads a walker to a point. Ends early when the road under them is deleted.
Routine MoveToPoint(Arrival at, Vec2 point, Side facing) {
    at.EntityBase->ShowWalking(facing);
    while (at.NodeWeCame && at.EntityBase->Position() != point) {
        at.EntityBase->WalkTowards(point);
        co_await NextFrame();
    }
}

/// Leads a walker round a dead end: to the tile's far end, and along the pavement there to the other side of the road.
Routine MoveReverse(Arrival at) {
    const Vec2 middle = at.NodeWeCame->WorldPosition;
    const Side ahead = at.EntityBase->MoveSide, own = at.EntityBase->WalkwaySide(middle), other = FactsOf(own).Opposite;
    co_await MoveToPoint(at, CitizenEntityBase::WalkwayCorner(middle, ahead, own), ahead);
    co_await MoveToPoint(at, CitizenEntityBase::WalkwayCorner(middle, ahead, other), other);
}

Routine WalkCitizenBridge(Arrival at) {
    constexpr Vec2 Start(29.064f, -37.84f), End(35.198f, -40.675f);
    co_await MoveToPoint(at, Start, RoadHelpService::GetSideByWorldPoint(at.EntityBase->Position(), Start));
    co_await MoveToPoint(at, End, Side::Right);
    co_await MoveToPoint(at, Start, Side::Left);
}

void ContinueOn(const Ref<RoadCarsLine>& line, const Arrival& at) {
    if (line && at.NodeWeCame)
        line->SetNewCitizen(*at.EntityBase, *at.NodeWeCame);
    else
        CarsCitizenMoveManager::ReattachCitizen(*at.EntityBase);
}

/// Ends the route of a walker who has completed it. True at the building that they wished to visit, where
/// `CitizenWishesSystem` takes over.
bool FinishRoute(const Arrival& at) {
    CitizenPathSystem& routes = CarsCitizenMoveManager::CitizenPathSystem();
    CitizenWishesSystem& wishes = CarsCitizenMoveManager::CitizenWishSystem();
    if (!routes.IsPathEnded(*at.EntityBase)) return false;
    routes.RemoveComponent(*at.EntityBase);
    if (!wishes.IsHaveWish(*at.EntityBase)) return false;
    wishes.GoToWish(*at.EntityBase, at.OldLine.Get());
    return true;
}

Routine RotateCitizenCor(Arrival at) {
    const Ref<RoadCarsLine> line = ChooseLine(at);
    const Vec2 middle = at.NodeWeCame->WorldPosition;
    const Side ahead = at.EntityBase->MoveSide, own = at.EntityBase->WalkwaySide(middle);
    if (at.NeighLines().empty() && !IsAtEntryRoad(at)) {
        co_await MoveReverse(at);
    } else if (line != at.OldLine) {
        // At a corner, a walker on the inner pavement turns where they stand, and one on the outer pavement at the
        // tile's far side.
        const Side next = RoadHelpService::GetSideByWorldPoint(middle, FarEnd(*line, at).WorldPosition);
        if (next == FactsOf(own).Opposite)
            co_await MoveToPoint(at, CitizenEntityBase::WalkwayCorner(middle, ahead, own), ahead);
    }
    if (IsCanMoveOnCitizenBridge(at)) co_await WalkCitizenBridge(at);
    if (!line || !FinishRoute(at)) ContinueOn(line, at);
}

Routine MoveOverCrossWalk(Arrival at) {
    constexpr float ToStripes = 0.8f, Spread = 0.6f;
    const Ref<GraphNode> node = at.NodeWeCame;
    const Side ahead = at.EntityBase->MoveSide, own = at.EntityBase->WalkwaySide(node->WorldPosition);
    const Side standSide = FactsOf(own).Opposite;
    const Vec2 stripes = node->WorldPosition + FactsOf(node->RoadTile->CrossWalkConnectionSide()).Direction * ToStripes;
    const Vec2 toKerb = FactsOf(own).Direction * CitizenEntityBase::NodeDistance;
    const Vec2 apart = FactsOf(ahead).Direction * CarsCitizenMoveManager::Chance().Float(0, Spread);
    co_await MoveToPoint(at, stripes + toKerb + apart, ahead);

    while (node && (node->AreWalkersStopped() || (!node->IsNodeOpen() && !node->IsHaveCitizen()))) {
        if (at.EntityBase->AnimationState != CitizenAnimationState::Stop) at.EntityBase->ShowStanding(standSide);
        co_await NextFrame();
    }
    const NodeHold hold(node.Get(), NodeHold::By::Walker);
    co_await MoveToPoint(at, stripes - toKerb, standSide);
    const Ref<RoadCarsLine> line = ChooseLineAfterCrossing(at);
    ContinueOn(line, at);
}

}  // namespace

void CitizenRotateSystem::AddComponent(const CitizenRotateComponent& component) {
    CitizenEntityBase& walker = *component.EntityBase;
    const bool isCrossWalk = component.NodeWeCame->IsCrossWalk();
    CarsCitizenMoveManager::CitizenPathSystem().DoneNodeAtPath(walker, component.NodeWeCame.Get());
    if (isCrossWalk && FinishRoute(component)) return;
    const bool crosses = isCrossWalk && WantsToCross(component);
    walker.RotateRoutine = _turns.Start(crosses ? MoveOverCrossWalk(component) : RotateCitizenCor(component));
}
