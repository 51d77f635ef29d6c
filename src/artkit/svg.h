#pragma once

// Hand-drawn pictures: SVG files.

#include <string_view>

#include "artkit/picture.h"

namespace artkit {

/// Draws an SVG text at its own size times the density. Throws std::runtime_error saying what is wrong with it.
Picture DrawSvg(std::string_view text, double density);

}  // namespace artkit
