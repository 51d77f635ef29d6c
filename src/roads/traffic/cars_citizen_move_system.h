#pragma once
#include "engine/core/geometry.h"

class CarEntity;
class CitizenEntityBase;
class GraphNode;
class RoadCarsLine;

/// Moves everybody along the lines of the road graph, and finds a line for those who have none. Whoever gets no place
/// waits unseen until the roads change.
class CarsCitizenMoveSystem {
public:
    /// One frame.
    void OnUpdate();

    /// Onto the first line on which no car drives towards `Point1`.
    void AddCar(CarEntity& car);
    /// Onto any line that has both ends on open land.
    void AddCitizen(CitizenEntityBase& citizen);
    /// The car drives towards the end `movePoint`: from `spawnPoint`, or with `autoSetPosition` from the other end.
    void TrySetCar(CarEntity& car, RoadCarsLine& line, const GraphNode& movePoint, Vec2 spawnPoint,
                   bool autoSetPosition);
};
