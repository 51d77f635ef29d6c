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
/// Cars and citizens take turns there. The graph owns it, and an edit may end it: keep a `Ref`.
class GraphNode final : public Watched {
public:
    static constexpr float Lift = 0.1115f;  // above the middle of its tile

    explicit GraphNode(RoadReplace& tile);

    Vec2 WorldPosition;
    Ref<RoadReplace> RoadTile;
    Ref<UnitBase> Zone;         // the territory in which it lies, if any
    SideMap<Vec2> NodeOffsets;  // to the tile's edges
    SpecialNodeType NodeType = SpecialNodeType::None;

    // Both are kept by the graph, in its order.
    std::vector<RoadCarsLine*> Lines;   // that end here
    std::vector<GraphNode*> Neighbors;  // their other ends

    bool IsCrossWalk() const;

    // ---- who is in it
    SideMap<bool> MoveSideOpen{{true, true, true, true}};  // for cars that drive towards that side
    unsigned CitizenMovingCount = 0;

    bool IsNodeOpen() const;
    void BlockNode() { MoveSideOpen.Values.fill(false); }
    void OpenNode() { MoveSideOpen.Values.fill(true); }
    void LinkNewCitizen() { ++CitizenMovingCount; }
    void DeselectCitizen() { --CitizenMovingCount; }
    bool IsHaveCitizen() const { return CitizenMovingCount != 0; }
    /// For this frame: nobody else steps onto the crosswalk, so that a car gets through a crowd.
    void StopWalkers();
    bool AreWalkersStopped() const;

private:
    std::int64_t _walkersStopped = -2;  // the last such frame
};
