#pragma once
#include "engine/scene/routine.h"
#include "roads/graph/road_cars_line.h"

/// A walker at the end of a road. An edit may delete the road and its node while the walker turns.
struct CitizenRotateComponent {
    Ref<CitizenEntityBase> EntityBase;
    Ref<RoadCarsLine> OldLine;
    Ref<GraphNode> NodeWeCame;

    const RoadLines& NeighLines() const { return OldLine->GetNeighborsLinesForPoint(NodeWeCame.Get()); }
};

/// Leads walkers from a node onto the next road: they cross at a crosswalk, follow the pavement round a corner, turn
/// back, or stop at the building that they wish to visit.
class CitizenRotateSystem {
public:
    void AddComponent(const CitizenRotateComponent& component);
    void StopAllRoutines() { _turns.StopAll(); }

private:
    RoutineHost _turns;
};
