#pragma once
#include "engine/core/geometry.h"

class CarEntity;
class CitizenEntityBase;
class GraphNode;
class RoadCarsLine;

/// Moves cars and walkers along the lines of the road graph, and finds a line for those that have none. Those for which
/// no line has room wait unseen until the roads change.
class CarsCitizenMoveSystem {
public:
    void OnUpdate();

    /// Puts a car onto the first road where no other car drives towards the end `Point1`, and lets it drive there.
    void AddCar(CarEntity& car);
    /// Puts a walker onto a random road whose ends both lie on land that the player has opened.
    void AddCitizen(CitizenEntityBase& citizen);
    /// Puts a car onto the road `line`, to drive towards its end `movePoint`: from `spawnPoint`, or with
    /// `autoSetPosition` from the other end.
    void TrySetCar(CarEntity& car, RoadCarsLine& line, const GraphNode& movePoint, Vec2 spawnPoint,
                   bool autoSetPosition);
};
