#pragma once

// Turns the descriptions in content/sounds (see its README.md) into the clips that the game plays.

#include <filesystem>
#include <string_view>

namespace artkit {

/// Renders every SOURCE/sounds/NAME.json that has changed to OUT/sounds/NAME.wav, or to NAME.ogg when the sound is
/// long. A description with a mistake keeps its last clip; at the end a std::runtime_error lists all mistakes, a line
/// each. `toolDigest` stands for the tool's version: another one makes all clips anew.
void BuildSounds(const std::filesystem::path& source, const std::filesystem::path& out,
                 std::string_view toolDigest = "");

}  // namespace artkit
