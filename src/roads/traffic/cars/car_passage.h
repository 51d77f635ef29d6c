#pragma once
#include <array>
#include <optional>

#include "roads/graph/road_cars_line.h"

/// The way of a car from the node that it has reached to its next line: through that node alone, or over a crosswalk,
/// the junction behind it and the next crosswalk in one go.
struct CarPassage {
    struct Leg {
        Ref<GraphNode> Node;
        Vec2 Middle{0, 0};       // of the node, which an edit may end under the car's wheels
        Side Exit = Side::None;  // where the car leaves it
    };
    std::array<Leg, 3> Legs;
    std::size_t LegCount = 0;
    Ref<GraphNode> Beyond;      // one more that is kept free for it
    Ref<RoadCarsLine> NewLine;  // begins at the last leg

    /// For a car at a node with other lines. No value while it has to wait.
    static std::optional<CarPassage> Choose(const CarEntity& car);
    /// Goes on through `node` into `line`.
    void Add(GraphNode& node, RoadCarsLine& line);
};
