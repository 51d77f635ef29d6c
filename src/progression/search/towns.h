#pragma once
#include <string>

#include "gamedata/world_name.h"

/// Finds another town to which a "Find" button can send the player.
namespace Towns {

std::string TitleOf(WorldName town);
/// Another town that sells the building, or makes the material. Undefined when there is none.
WorldName ThatHas(int sid);
/// Another town that the player has opened, and where quests wait for them. Undefined when there is none.
WorldName WithQuests();

}  // namespace Towns
