/*
 * Answers whether a node can be entered, from its tile, the sides closed to cars and the citizens
 * counted in it.
 */
#include "roads/graph/graph_node.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "units/units_manager.h"

GraphNode::GraphNode(RoadReplace& tile)
    : WorldPosition(RoadHelpService::GetCenterOfTile(tile) + Vec2(0, Lift)),
      RoadTile(&tile),
      Zone(UnitsManager::GetZone.GetZoneByUnitPosition(WorldPosition)),
      NodeOffsets(RoadHelpService::NodeOffsets()) {}

bool GraphNode::IsCrossWalk() const {
    return RoadTile && RoadTile->IsCrossWalk();
}

bool GraphNode::IsNodeOpen() const {
    // A single closed side or a single citizen is enough to make the node count as not open.
    return !IsHaveCitizen() && std::ranges::find(MoveSideOpen.Values, false) == MoveSideOpen.Values.end();
}

void GraphNode::StopWalkers() {
    _walkersStopped = Clock::Get().Frame();
}

bool GraphNode::AreWalkersStopped() const {
    // A stop in frame 100 holds in frames 100 and 101 and is over in 102, so it has to be renewed
    // to last. The start value of -2 makes frame 0 count as not stopped.
    return Clock::Get().Frame() - _walkersStopped <= 1;
}
