#pragma once

// Upright walls and what is fixed to them: windows, doors, awnings, signs, clocks, flower boxes.

#include <functional>
#include <vector>

#include "artkit/kit/canvas.h"
#include "artkit/kit/description.h"

namespace artkit {

/// One of the two walls of a solid that the viewer sees, with coordinates of its own in cells: along from its left end,
/// up from its foot, out towards the street.
struct Wall {
    Spot Foot;           // the wall's left end as the viewer sees it, at the wall's foot
    bool IsLeft = true;  // whether it faces the lower left, where the light comes from; otherwise the lower right
    double Width = 1, Height = 1;

    Spot Place(double along, double up, double out = 0) const {
        return IsLeft ? Foot + Spot{along, out, up} : Foot + Spot{out, -along, up};
    }
    Point At(double along, double up, double out = 0) const { return OnPaper(Place(along, up, out)); }
    Path Panel(double along0, double up0, double along1, double up1, double out = 0) const;
    Colour Lit(Colour c) const { return IsLeft ? c : Away(c); }
    Paint Lit(Colour from, Colour to) const { return {Lit(from), Lit(to)}; }
};

/// Draws a detail of a wall, such as a window, whose description has been read.
using Detail = std::function<void(Canvas&, const Wall&)>;

/// Reads the list of a wall's details. Each detail stands "at" [share of the wall's width, height in cells] or, as a
/// row, "count" times evenly "from" one share "to" another.
std::vector<Detail> ReadDetails(const Json& list);

/// Draws the bare wall: its colour from the lit top to the shaded foot, and a "texture": planks, boards, bricks,
/// stones, timber.
void DrawWall(Canvas& canvas, const Wall& wall, Colour colour, const std::string& texture);

}  // namespace artkit
