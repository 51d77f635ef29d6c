#pragma once
#include "engine/scene/routine.h"
#include "roads/graph/road_cars_line.h"

/// A walker at the end of their line. An edit of the roads may delete the line and the node while the walker turns.
struct CitizenRotateComponent {
    Ref<CitizenEntityBase> EntityBase;
    Ref<RoadCarsLine> OldLine;
    Ref<GraphNode> NodeWeCame;

    const RoadLines& NeighLines() const { return OldLine->GetNeighborsLinesForPoint(NodeWeCame.Get()); }
};

/// Decides what a walker does at a node, and hands them to their next line: they cross at a crosswalk, follow the
/// pavement round a corner, turn back, or have come to their wish.
class CitizenRotateSystem {
public:
    void AddComponent(const CitizenRotateComponent& component);
    void StopAllRoutines() { _turns.StopAll(); }

private:
    RoutineHost _turns;
};
