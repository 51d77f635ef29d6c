#pragma once
#include "engine/scene/routine.h"
#include "roads/graph/road_cars_line.h"

/// A walker at the end of his line. An edit of the roads may take the line and the node away while he turns.
struct CitizenRotateComponent {
    Ref<CitizenEntityBase> EntityBase;
    Ref<RoadCarsLine> OldLine;
    Ref<GraphNode> NodeWeCame;

    const RoadLines& NeighLines() const { return OldLine->GetNeighborsLinesForPoint(NodeWeCame.Get()); }
};

/// Decides what a walker does at a node, and hands him to his next line: he crosses at a crosswalk, follows the
/// pavement round a corner, turns back, or has come to his wish.
class CitizenRotateSystem {
public:
    void AddComponent(const CitizenRotateComponent& component);
    void StopAllRoutines() { _turns.StopAll(); }

private:
    RoutineHost _turns;
};
