#pragma once
#include <string>

/// Names the pictures of characters, who dress for the world that the player is in.
namespace PersonageSeasonService {

/// The name of the character's picture in the current world's theme, whether or not there is such a picture.
std::string GetPersonageByTheme(const std::string& personageName);
/// The name of the character's picture in the current world's theme, or else in any theme that has one; "" when none
/// has.
std::string TryGetPersonage(const std::string& personageName);

}  // namespace PersonageSeasonService
