#pragma once
#include "gamedata/world_name.h"

enum class TransitionMapMode { BaseMode, DeliveryMode, FriendsVisitMode };

/// The map of all worlds, on which the player travels and sends goods.
// TODO: travel map: place the map, and open the windows of its other modes.
namespace TransitionMapController {

void ActivateMap(WorldName selectedWorld, TransitionMapMode mode);

}  // namespace TransitionMapController
