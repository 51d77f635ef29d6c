#pragma once
#include <string>

#include "gamedata/world_name.h"

/// The other towns, for whoever has to be sent there.
namespace Towns {

/// In the player's language.
std::string TitleOf(WorldName town);
/// Another town that sells the building, or makes the material. Undefined when there is none.
WorldName ThatHas(int sid);
/// Another one that the player has opened, and where quests wait for him. Undefined when there is none.
WorldName WithQuests();

}  // namespace Towns
