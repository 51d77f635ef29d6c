#pragma once

// Turns the descriptions in content/sounds into the clips that the game plays. See content/sounds/README.md for how a
// description is written.

#include <filesystem>
#include <string_view>

namespace artkit {

/// Renders every SOURCE/sounds/NAME.json that has changed to OUT/sounds/NAME.wav, or to NAME.ogg when the sound is
/// long. A description with a mistake keeps its last clip; the rest goes on, and a std::runtime_error lists all
/// mistakes at the end, a line each. `toolDigest` stands for the version of the tool: another one makes all clips anew.
void BuildSounds(const std::filesystem::path& source, const std::filesystem::path& out,
                 std::string_view toolDigest = "");

}  // namespace artkit
