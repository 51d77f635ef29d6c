#pragma once

// Composes sprites of a finished build into one picture, as the game would show them: for artists and reviews.

#include <filesystem>

namespace artkit {

/// Draws a scene into a picture file. `content` is the folder that a build wrote. The scene is a JSON file:
///
///     { "size": [1280, 720], "pixelsPerUnit": 60, "look": [x, y],    the cell in the middle
///       "backdrop": "sprite",                                        is repeated as the ground
///       "colour": "#8fd158",                                         of the ground, where there is no backdrop
///       "under": [["sprite", x, y], ...],                            drawn in this order
///       "sprites": [["sprite", x, y], ...] }                         drawn back to front, over the others
///
/// A sprite with a footprint stands with its far corner on the cell (x, y), any other one with its pivot.
void DrawSheet(const std::filesystem::path& content, const std::filesystem::path& scene,
               const std::filesystem::path& picture);

}  // namespace artkit
