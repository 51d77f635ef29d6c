#pragma once

// Hand-drawn pictures: SVG files.

#include <string_view>

#include "artkit/picture.h"

namespace artkit {

/// Draws an SVG text, at its own size times `density`. Throws std::runtime_error that says what is wrong.
Picture DrawSvg(std::string_view text, double density);

}  // namespace artkit
