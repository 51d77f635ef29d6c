#pragma once
#include <vector>

#include "roads/graph/graph_node.h"

class CarEntity;
class CitizenEntityBase;

using RoadLines = std::vector<RoadCarsLine*>;

/// The straight road between two nodes, and who is under way on it. The graph owns it, and an edit may end it: keep a
/// `Ref`. Its ends live at least as long as it does.
class RoadCarsLine final : public Watched {
public:
    using Cars = std::vector<Ref<CarEntity>>;
    using Citizens = std::vector<Ref<CitizenEntityBase>>;

    /// Throws when both ends are the same.
    RoadCarsLine(GraphNode& point1, GraphNode& point2, std::vector<Ref<RoadReplace>> roadTiles);

    GraphNode* const Point1;
    GraphNode* const Point2;
    const std::vector<Ref<RoadReplace>> RoadTiles;       // from `Point1` to `Point2`, with both
    RoadLines NeighborsLinePoint1, NeighborsLinePoint2;  // the other lines that end there; kept by the graph

    Cars CarsMoveToPoint1, CarsMoveToPoint2;  // the first is nearest to that end
    Citizens CitizenMoveToPoint1, CitizenMoveToPoint2;

    /// Null for a node that is no end of it.
    GraphNode* GetOppositePoint(const GraphNode* node) const {
        return node == Point1 ? Point2 : node == Point2 ? Point1 : nullptr;
    }
    bool ContainsPoint(const GraphNode* node) const { return node == Point1 || node == Point2; }
    bool ContainsTile(const RoadReplace* tile) const;
    const RoadLines& GetNeighborsLinesForPoint(const GraphNode* node) const {
        return node == Point1 ? NeighborsLinePoint1 : NeighborsLinePoint2;
    }
    float Length() const;

    /// One more car fits in at that end.
    bool EnoughSpaceInLine(const GraphNode* nodeWeCame) const;
    bool IsCitizenMove(const CitizenEntityBase* citizen) const;
    /// On the lane towards `side`, at the edge of the node's tile by which a car comes, or with `invertOffset` leaves.
    static Vec2 SetCorrectRoadPos(Side side, Vec2 position, const GraphNode& node, bool invertOffset);

    // ---- written with the traffic, in `roads/traffic/`
    /// They move away from the end that is named.
    void SetNewCar(CarEntity& car, GraphNode& nodeStart, bool autoSetPosition);
    void SetNewCitizen(CitizenEntityBase& citizen, GraphNode& nodeWeCame);
    /// The cars move up after one has left.
    void RefreshCarsPoint();
    void RefreshCarsPoint(const Cars& cars, bool isPointOne);
    /// One frame.
    void MoveEntities();
};
