#pragma once

// Upright walls and what is fixed to them: windows, doors, awnings, signs, clocks, flower boxes.

#include <functional>
#include <vector>

#include "artkit/kit/canvas.h"
#include "artkit/kit/description.h"

namespace artkit {

/// One of the two walls of a solid that the viewer sees, with coordinates of its own: along from its left end, up from
/// its foot, out towards the street; all in cells.
struct Wall {
    Spot Foot;           // the left end as the viewer sees it, on the ground of the wall
    bool IsLeft = true;  // faces the lower left, where the light comes from; else the lower right
    double Width = 1, Height = 1;

    Spot Place(double along, double up, double out = 0) const {
        return IsLeft ? Foot + Spot{along, out, up} : Foot + Spot{out, -along, up};
    }
    Point At(double along, double up, double out = 0) const { return OnPaper(Place(along, up, out)); }
    Path Panel(double along0, double up0, double along1, double up1, double out = 0) const;
    Colour Lit(Colour c) const { return IsLeft ? c : Away(c); }
    Paint Lit(Colour from, Colour to) const { return {Lit(from), Lit(to)}; }
};

/// A wall detail whose members have been read.
using Detail = std::function<void(Canvas&, const Wall&)>;

/// Reads a wall's list of details. Each stands "at" [share of the wall's width, height in cells] or, as a row, "count"
/// times evenly "from" one share "to" another.
std::vector<Detail> ReadDetails(const Json& list);

/// The bare wall: its colour from the lit top to the shaded foot, and a "texture": planks, bricks, stones, timber.
void DrawWall(Canvas& canvas, const Wall& wall, Colour colour, const std::string& texture);

}  // namespace artkit
