#pragma once
#include <vector>

#include "save/save_object.h"
#include "units/unit_data.h"

/// The units of a friend's world. That save comes from another player's device: whatever is wrong with it costs a
/// building there, or us the visit, and nothing else.
namespace FriendUnits {

std::vector<UnitData> Read(const SaveTexts& save);

}  // namespace FriendUnits
