#pragma once
#include "engine/scene/routine.h"
#include "roads/graph/road_cars_line.h"

/// A walker who has come to the end of a road. An edit may delete the road and the node at its end while the walker
/// turns.
struct CitizenRotateComponent {
    Ref<CitizenEntityBase> EntityBase;
    Ref<RoadCarsLine> OldLine;
    Ref<GraphNode> NodeWeCame;

    const RoadLines& NeighLines() const { return OldLine->GetNeighborsLinesForPoint(NodeWeCame.Get()); }
};

/// Decides what a walker does at a node, and puts them onto the next road: they cross at a crosswalk, follow the
/// pavement round a corner, turn back, or stop at the building that they wish to visit.
class CitizenRotateSystem {
public:
    void AddComponent(const CitizenRotateComponent& component);
    void StopAllRoutines() { _turns.StopAll(); }

private:
    RoutineHost _turns;
};
