#pragma once
#include <array>
#include <optional>

#include "roads/graph/road_cars_line.h"

/// The way of a car from the node that it has reached to the next road: through that node alone, or over a crosswalk,
/// the junction behind it and the next crosswalk in one go.
struct CarPassage {
    struct Leg {
        Ref<GraphNode> Node;
        Vec2 Middle{0, 0};       // of the node, which an edit may delete while the car is on it
        Side Exit = Side::None;  // where the car leaves the node
    };
    std::array<Leg, 3> Legs;
    std::size_t LegCount = 0;
    Ref<GraphNode> Beyond;      // one more node that is kept free for the car
    Ref<RoadCarsLine> NewLine;  // begins at the last leg

    /// Chooses the way of a car at a node where several roads meet. No value while the car has to wait.
    static std::optional<CarPassage> Choose(const CarEntity& car);
    /// Adds a leg to the car's way: through `node` onto the road `line`.
    void Add(GraphNode& node, RoadCarsLine& line);
};
