#pragma once
#include <string>

/// Names the pictures of characters, who dress for the world that the player is in.
namespace PersonageSeasonService {

/// The name of the character's picture in the theme of the current world, whether or not there is such a picture.
std::string GetPersonageByTheme(const std::string& personageName);
/// The name of the character's picture in the theme of the current world, or else in any theme for which there is one;
/// "" when there is none at all.
std::string TryGetPersonage(const std::string& personageName);

}  // namespace PersonageSeasonService
