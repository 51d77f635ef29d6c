#pragma once

// The isometric drawing kit: turns a written-out description into a picture.

#include "artkit/picture.h"
#include "artkit/source_file.h"

namespace artkit {

/// Draws an expanded description (see description.h). The picture's pivot is the middle of the footprint on the ground;
/// without a footprint, the origin of the coordinates. Throws std::runtime_error for what it cannot draw.
Picture DrawDescription(const Json& expanded, double density);

}  // namespace artkit
