#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/ref.h"
#include "roads/tiles/side.h"

class RoadCarsLine;
class RoadReplace;
class UnitBase;

enum class SpecialNodeType { None, BridgeCitizenNode };

/// A tile where the road does more than run straight: a dead end, a corner, a junction, a crosswalk, the entry road.
/// Cars and citizens wait for each other there. The graph owns the node, and an edit of the roads may delete it: keep a
/// `Ref`.
class GraphNode final : public Watched {
public:
    static constexpr float Lift = 0.1115f;  // how far the node lies above the middle of its tile

    explicit GraphNode(RoadReplace& tile);

    Vec2 WorldPosition;
    Ref<RoadReplace> RoadTile;
    Ref<UnitBase> Zone;         // the territory in which the node lies, if any
    SideMap<Vec2> NodeOffsets;  // from the node to the tile's edges
    SpecialNodeType NodeType = SpecialNodeType::None;

    // `RoadGraph` fills the node's lists of lines and neighbours, and decides their order.
    std::vector<RoadCarsLine*> Lines;   // the lines that end at this node
    std::vector<GraphNode*> Neighbors;  // the nodes at the other ends of `Lines`

    bool IsCrossWalk() const;

    // ---- who is in the node
    SideMap<bool> MoveSideOpen{{true, true, true, true}};  // whether cars that drive towards a side may enter
    unsigned CitizenMovingCount = 0;

    bool IsNodeOpen() const;
    void BlockNode() { MoveSideOpen.Values.fill(false); }
    void OpenNode() { MoveSideOpen.Values.fill(true); }
    void LinkNewCitizen() { ++CitizenMovingCount; }
    void DeselectCitizen() { --CitizenMovingCount; }
    bool IsHaveCitizen() const { return CitizenMovingCount != 0; }
    /// Lets nobody else step onto the crosswalk in this frame, so that a car gets through a crowd.
    void StopWalkers();
    bool AreWalkersStopped() const;

private:
    std::int64_t _walkersStopped = -2;  // the last frame in which walkers were stopped
};
