#pragma once

// Roofs for rectangular houses.

#include <optional>
#include <string>

#include "artkit/kit/canvas.h"
#include "artkit/kit/description.h"

namespace artkit {

struct Roof {
    std::string Kind = "gable";  // gable, hip, flat, shed
    double Height = 1.4, Overhang = 0.28;
    bool AlongY = false;            // the ridge runs towards the lower left, otherwise towards the lower right
    std::string Texture = "tiles";  // tiles, planks, metal, thatch, glass, stripes, plain
    Colour Tint, Gable, Trim;
    std::vector<std::array<double, 2>> Chimneys, Dormers;  // places as shares of the house's width and depth
    Colour ChimneyTint;

    static Roof Read(const Json& description, Colour wall);
    /// Draws the roof on a house with the opposite corners `from` and `to`, which is at the top of the walls.
    void Draw(Canvas& canvas, Spot from, Spot to) const;
    double Top() const { return Height + (Chimneys.empty() ? 0 : 0.5); }
};

void DrawBox(Canvas& canvas, Spot from, Spot to, Colour colour, Colour top);

}  // namespace artkit
