#pragma once
#include <set>
#include <string>

#include "gamedata/import/design_export.h"

/// The members that any of the game's models takes from these rows, in small letters. Others have no effect, as those
/// that are misspelt.
std::set<std::string, std::less<>> MembersThatAreRead(const DesignExport& design);
