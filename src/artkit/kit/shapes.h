#pragma once

// The shapes that descriptions can "draw". Each source file of shapes fills a table; the kit searches all of them.

#include <functional>
#include <map>
#include <string>

#include "artkit/kit/canvas.h"
#include "artkit/kit/description.h"

namespace artkit {

/// A shape whose description has been read: the room that it fills, and how to draw it.
struct Drawing {
    Room Fills;
    std::function<void(Canvas&)> Draw;
};

/// Reads the description of a shape that stands at `at`. Throws for every mistake in the description.
using Shape = Drawing (*)(Members&, Spot at);
using Shapes = std::map<std::string, Shape, std::less<>>;

const Shapes& SolidShapes();    // buildings and their parts: boxes, houses, roofs, drums, stairs, fences
const Shapes& WorkShapes();     // things that work and move: beams, wheels, balloons
const Shapes& NatureShapes();   // trees, bushes, rocks, reeds, water
const Shapes& GardenShapes();   // flower beds and fields
const Shapes& GroundShapes();   // tiles, roads, paving
const Shapes& LandShapes();     // the land under a whole town, its ponds and footpaths
const Shapes& VehicleShapes();  // cars, boats
const Shapes& FigureShapes();   // people and animals

}  // namespace artkit
