#pragma once

// What descriptions can "draw". Every file of shapes fills its own table; the kit looks names up in all of them.

#include <functional>
#include <map>
#include <string>

#include "artkit/kit/canvas.h"
#include "artkit/kit/description.h"

namespace artkit {

/// A shape whose members have been read: the room that it fills, and how to draw it.
struct Drawing {
    Room Fills;
    std::function<void(Canvas&)> Draw;
};

/// Reads a shape that stands at a place. Everything that can be wrong with the description is found here.
using Shape = Drawing (*)(Members&, Spot at);
using Shapes = std::map<std::string, Shape, std::less<>>;

const Shapes& SolidShapes();    // boxes, houses, roofs, drums, stairs, fences: what is built
const Shapes& WorkShapes();     // beams, wheels, balloons: what works and moves
const Shapes& NatureShapes();   // trees, bushes, rocks, reeds, water
const Shapes& GardenShapes();   // flower beds and fields
const Shapes& GroundShapes();   // tiles, roads, paving
const Shapes& LandShapes();     // the land under a whole town, its ponds and footpaths
const Shapes& VehicleShapes();  // cars, boats
const Shapes& FigureShapes();   // people and animals

}  // namespace artkit
