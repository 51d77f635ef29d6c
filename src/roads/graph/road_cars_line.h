#pragma once
#include <vector>

#include "roads/graph/graph_node.h"

class CarEntity;
class CitizenEntityBase;

using RoadLines = std::vector<RoadCarsLine*>;

/// A line of the road graph: the straight road between two nodes, and the cars and walkers on it. The graph owns the
/// line, and an edit of the roads may delete it: keep a `Ref`. The nodes at its ends live at least as long as the line.
class RoadCarsLine final : public Watched {
public:
    using Cars = std::vector<Ref<CarEntity>>;
    using Citizens = std::vector<Ref<CitizenEntityBase>>;

    /// Makes a line between two nodes. Throws when both are the same.
    RoadCarsLine(GraphNode& point1, GraphNode& point2, std::vector<Ref<RoadReplace>> roadTiles);

    GraphNode* const Point1;
    GraphNode* const Point2;
    const std::vector<Ref<RoadReplace>> RoadTiles;       // from `Point1` to `Point2`, both included
    RoadLines NeighborsLinePoint1, NeighborsLinePoint2;  // the other lines that end at each point; kept by the graph

    Cars CarsMoveToPoint1, CarsMoveToPoint2;  // the first car is nearest to the point
    Citizens CitizenMoveToPoint1, CitizenMoveToPoint2;

    /// The node at the other end of the line than `node`; null when `node` is at neither end.
    GraphNode* GetOppositePoint(const GraphNode* node) const {
        return node == Point1 ? Point2 : node == Point2 ? Point1 : nullptr;
    }
    bool ContainsPoint(const GraphNode* node) const { return node == Point1 || node == Point2; }
    bool ContainsTile(const RoadReplace* tile) const;
    const RoadLines& GetNeighborsLinesForPoint(const GraphNode* node) const {
        return node == Point1 ? NeighborsLinePoint1 : NeighborsLinePoint2;
    }
    float Length() const;

    /// True when the line has room for one more car behind those that came onto it from `nodeWeCame`.
    bool EnoughSpaceInLine(const GraphNode* nodeWeCame) const;
    bool IsCitizenMove(const CitizenEntityBase* citizen) const;
    /// The point on the lane towards `side` where a car enters the node's tile, or with `invertOffset` leaves it.
    static Vec2 SetCorrectRoadPos(Side side, Vec2 position, const GraphNode& node, bool invertOffset);

    // ---- written with the traffic, in `roads/traffic/`
    /// Puts a car or a walker onto the line, to move away from the given node.
    void SetNewCar(CarEntity& car, GraphNode& nodeStart, bool autoSetPosition);
    void SetNewCitizen(CitizenEntityBase& citizen, GraphNode& nodeWeCame);
    /// Lets the cars in a queue move up after one has left.
    void RefreshCarsPoint();
    void RefreshCarsPoint(const Cars& cars, bool isPointOne);
    void MoveEntities();
};
