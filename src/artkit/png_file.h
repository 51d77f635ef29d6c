#pragma once

// Pictures as PNG files.

#include <filesystem>
#include <string>

#include "artkit/picture.h"

namespace artkit {

/// Packs a picture lightly and without filters: a phone waits longer for unpacking than for a somewhat larger file.
std::string EncodePng(const Picture& picture);

Picture DecodePng(const std::filesystem::path& file);

}  // namespace artkit
