#pragma once
#include <vector>

#include "save/save_object.h"
#include "units/unit_data.h"

/// Reads the units of a friend's world. Their save comes from another player's device: a fault in it may leave out a
/// building or end the visit, but does no other harm.
namespace FriendUnits {

std::vector<UnitData> Read(const SaveTexts& save);

}  // namespace FriendUnits
