#pragma once
#include <vector>

#include "save/save_object.h"
#include "units/unit_data.h"

/// Reads the units of a friend's world. Their save comes from another player's device: whatever is wrong with it costs
/// a building there, or the player the visit, and nothing else.
namespace FriendUnits {

std::vector<UnitData> Read(const SaveTexts& save);

}  // namespace FriendUnits
