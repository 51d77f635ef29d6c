/*
 * Reads the description of a roof and paints the roof on top of a house's walls. Roof::Read checks
 * and stores the settings, and Roof::Draw hands them to the drawer for the roof's kind. The
 * drawers work out corners in space, project them with OnPaper and paint from back to front, since
 * later shapes simply cover earlier ones. The viewer looks from the side of large x and large y:
 * faces towards large y appear on the left and are lit, those towards large x on the right and are
 * shaded. Sloping kinds share DrawSlope for the surface and its texture, and DrawBoard for the
 * edges.
 */
#include "artkit/kit/roofs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "artkit/kit/chance.h"

namespace artkit {

// Paints the three faces of a box that the viewer can see: the one at the largest y, the one at
// the largest x, and the top. `a` must hold the smaller and `b` the larger value on all three
// axes, or the wrong faces are drawn.
void DrawBox(Canvas& canvas, Spot a, Spot b, Colour colour, Colour top) {
    const Colour edge = Edge(colour);
    canvas.Draw(Path({OnPaper(a.X, b.Y, b.Z), OnPaper(b.X, b.Y, b.Z), OnPaper(b.X, b.Y, a.Z), OnPaper(a.X, b.Y, a.Z)}),
                Paint(Light(colour, 0.22), colour), {edge, 2.8});
    canvas.Draw(Path({OnPaper(b.X, b.Y, b.Z), OnPaper(b.X, a.Y, b.Z), OnPaper(b.X, a.Y, a.Z), OnPaper(b.X, b.Y, a.Z)}),
                Paint(Away(colour), Dark(Away(colour), 0.09)), {edge, 2.8});
    canvas.Draw(Path({OnPaper(a.X, a.Y, b.Z), OnPaper(b.X, a.Y, b.Z), OnPaper(b.X, b.Y, b.Z), OnPaper(a.X, b.Y, b.Z)}),
                Paint(Light(top, 0.15), top), {edge, 2.8});
    // Runs a light line over the dark outline along the two upper edges nearest the viewer.
    canvas.Stroke(Path({OnPaper(a.X, b.Y, b.Z), OnPaper(b.X, b.Y, b.Z), OnPaper(b.X, a.Y, b.Z)}, false),
                  {Light(top, 0.75).Faded(0.8), 2.4});
}

// Takes the colour of the house's wall as the fallback for the gable, so a gable without a colour
// of its own matches the wall below it.
Roof Roof::Read(const Json& description, Colour wall) {
    Members m(description, "a roof");
    Roof roof;
    roof.Kind = m.Text("kind", "gable");
    if (roof.Kind != "gable" && roof.Kind != "hip" && roof.Kind != "flat" && roof.Kind != "shed") {
        throw std::runtime_error(fmt::format("there is no roof of kind '{}'", roof.Kind));
    }
    // For a flat roof the height is that of the parapet above the walls, hence the much smaller
    // default.
    roof.Height = m.Number("height", roof.Kind == "flat" ? 0.25 : 1.4);
    roof.Overhang = m.Number("overhang", roof.Kind == "flat" ? 0.08 : 0.28);
    roof.AlongY = m.Text("ridge", "x") == "y";
    roof.Texture = m.Text("texture", "tiles");
    roof.Tint = m.Colour("colour", Colour::Parse("#ef6a4f"));
    roof.Gable = m.Colour("gable", wall);
    roof.Trim = m.Colour("trim", Cream);
    roof.ChimneyTint = m.Colour("chimneyColour", Colour::Parse("#c96f4a"));
    // Reads both lists in the same way through pointers into `roof`. A missing key leaves its list
    // empty. The pairs are shares of the roof's length and depth, and the gabled roof is the one
    // kind that draws them.
    for (auto [key, list] : {std::pair{"chimneys", &roof.Chimneys}, {"dormers", &roof.Dormers}}) {
        const Json& places = m.Part(key);
        if (places.is_null()) continue;
        for (const Json& place : places) {
            // Checks the shape first, so the conversion below finds exactly two entries.
            if (!place.is_array() || place.size() != 2)
                throw std::runtime_error(fmt::format("'{}' needs [[x, y], ...]", key));
            list->push_back(place.get<std::array<double, 2>>());
        }
    }
    m.Done();
    return roof;
}

namespace {

/// A slope of a roof, or any flat piece, by its four corners: the lower edge from left to right, then the upper edge
/// back.
struct Slope {
    Spot LowLeft, LowRight, HighRight, HighLeft;
    // Blends along the lower and upper edges first and then between the two results, so lines of a
    // texture lean together on a slope that narrows. Values outside 0 to 1 give points beyond the
    // edges; the tiles and the thatch rely on that.
    Point At(double along, double up) const {
        return OnPaper(Between(Between(LowLeft, LowRight, along), Between(HighLeft, HighRight, along), up));
    }
    Path Outline() const { return Path({OnPaper(LowLeft), OnPaper(LowRight), OnPaper(HighRight), OnPaper(HighLeft)}); }
    double Length() const { return Distance(LowLeft, LowRight); }
    // Gives the length of the slope at a share of its height: with 4 below and 2 above it is 3
    // halfway up, and on a triangle it shrinks to 0.
    double LengthAt(double up) const { return Length() + (Distance(HighLeft, HighRight) - Length()) * up; }
    // Measures up the slope between the middles of its edges, so it is longer than the plain
    // difference in height.
    double Rise() const { return Distance(Between(LowLeft, LowRight, 0.5), Between(HighLeft, HighRight, 0.5)); }
    static double Distance(Spot a, Spot b) { return std::hypot(a.X - b.X, a.Y - b.Y, a.Z - b.Z); }
};

// Paints one slope with its texture. The sign of `light` picks the side: above 0 the upper edge is
// lightened and the lower keeps the tint; otherwise both are darkened, the lower edge more. With
// -0.06 the upper edge is darkened by 0.06 and the lower by 0.22.
void DrawSlope(Canvas& canvas, const Slope& slope, Colour tint, const std::string& texture, double light) {
    const Colour high = light > 0 ? Light(tint, light) : Dark(tint, -light),
                 low = light > 0 ? tint : Dark(tint, 0.16 - light);
    canvas.Fill(slope.Outline(), Paint(high, low));
    {
        // Textures below overshoot the slope on purpose, and this cuts them at its outline.
        auto inside = canvas.Inside(slope.Outline());
        const double length = slope.Length(), rise = slope.Rise();
        const Colour seam = Dark(low, 0.28).Faded(0.65), shine = Light(high, 0.6).Faded(0.45);
        // Seeds from the slope's size, so the scatter depends on nothing but the measures: length
        // 4 and rise 1.5 give seed 410.
        Chance chance(std::uint64_t(length * 100 + rise * 7));
        if (texture == "tiles") {
            // Aims at rows 0.36 high, but rounds to a whole number so that they fill the slope
            // exactly: a rise of 1.5 gives 4 rows.
            const int rows = std::max(2, int(std::lround(rise / 0.36)));
            for (int row = 0; row < rows; ++row) {
                // Counts the tiles anew for each row from the length at its middle, so that on a
                // hip roof the upper rows get fewer tiles instead of narrower ones.
                const int columns = std::max(1, int(std::lround(slope.LengthAt((row + 0.5) / rows) / 0.36)));
                const double v0 = double(row) / rows, v1 = double(row + 1) / rows, shift = row % 2 ? 0.5 : 0;
                // Starts odd rows half a tile further left, so that joints don't line up. With 4
                // columns such a row runs from -0.5 to 4.5, and both ends are cut off.
                for (double c = -shift; c < columns; ++c) {
                    const double u0 = c / columns, u1 = (c + 1) / columns;
                    if (chance.Share() < 0.16) {
                        canvas.Fill(Path({slope.At(u0, v0), slope.At(u1, v0), slope.At(u1, v1), slope.At(u0, v1)}),
                                    (chance.Share() < 0.5 ? Dark(low, 0.2) : Light(high, 0.35)).Faded(0.4));
                    }
                    // Ends the joint at 62 percent of the row's height, short of the row above.
                    canvas.Stroke(Path({slope.At(u0, v0), slope.At(u0, v0 + (v1 - v0) * 0.62)}, false),
                                  {seam.Faded(0.8), 1.5});
                }
                canvas.Stroke(Path({slope.At(0, v0), slope.At(1, v0)}, false), {seam, 2.2});
                canvas.Stroke(Path({slope.At(0, v0 + 0.1 / rows), slope.At(1, v0 + 0.1 / rows)}, false), {shine, 1.4});
            }
        } else if (texture == "planks" || texture == "metal") {
            // Metal sheets are about 0.7 wide and planks about 0.36. The loop starts at 1 because
            // the outline already marks the edges.
            const int columns = std::max(2, int(std::lround(length / (texture == "metal" ? 0.7 : 0.36))));
            for (int c = 1; c < columns; ++c) {
                const double u = double(c) / columns;
                canvas.Stroke(Path({slope.At(u, 0), slope.At(u, 1)}, false), {seam, 2.2});
                canvas.Stroke(Path({slope.At(u + 0.06 / columns, 0), slope.At(u + 0.06 / columns, 1)}, false),
                              {shine, 1.6});
            }
        } else if (texture == "thatch") {
            // The number of straws grows with the area: length 4 and rise 1.5 give 96. Each hangs
            // down by 0.11 of the slope, so those near the foot run past the edge and are cut.
            for (int i = 0; i < int(length * rise * 16); ++i) {
                const double u = chance.Share(), v = chance.Share();
                canvas.Stroke(Path({slope.At(u, v), slope.At(u + chance.Between(-0.01, 0.01), v - 0.11)}, false),
                              {chance.Share() < 0.5 ? seam : shine, 1.5});
            }
        } else if (texture == "glass") {
            const int columns = std::max(2, int(std::lround(length / 0.6)));
            // Includes both ends, unlike the planks, because a glass roof has bars along its sides
            // too.
            for (int c = 0; c <= columns; ++c)
                canvas.Stroke(Path({slope.At(double(c) / columns, 0), slope.At(double(c) / columns, 1)}, false),
                              {Cream, 3});
            for (double v : {0.02, 0.5, 0.98}) canvas.Stroke(Path({slope.At(0, v), slope.At(1, v)}, false), {Cream, 3});
            canvas.Fill(Path({slope.At(0.2, 0), slope.At(0.34, 0), slope.At(0.5, 1), slope.At(0.36, 1)}),
                        White.Faded(0.4));
        } else if (texture == "stripes") {  // for the cloth of awnings
            // Setting the lowest bit makes the number odd, so that both outer stripes keep the
            // tint: a length of 1.44 gives 4, which becomes 5, and stripes 1 and 3 turn cream.
            const int columns = std::max(3, int(std::lround(length / 0.36)) | 1);
            for (int c = 1; c < columns; c += 2) {
                const double u0 = double(c) / columns, u1 = double(c + 1) / columns;
                canvas.Fill(Path({slope.At(u0, 0), slope.At(u1, 0), slope.At(u1, 1), slope.At(u0, 1)}),
                            light > 0 ? Cream : Away(Cream));
            }
        } else if (texture != "plain") {
            throw std::runtime_error(fmt::format("there is no roof texture '{}'", texture));
        }
    }
    // Comes after the block, so the outline keeps its full width and covers the ends of the
    // texture.
    canvas.Stroke(slope.Outline(), {Edge(tint), 3});
}

// Lays a narrow light line over a wide dark one, which leaves a dark border of 1.6 on either side.
void DrawRidge(Canvas& canvas, Spot a, Spot b, Colour tint) {
    canvas.Stroke(Path({OnPaper(a), OnPaper(b)}, false), {Edge(tint), 7.4});
    canvas.Stroke(Path({OnPaper(a), OnPaper(b)}, false), {Light(tint, 0.5), 4.2});
}

/// Draws the visible side of a board that runs under the edge of a roof.
void DrawBoard(Canvas& canvas, Spot a, Spot b, double thickness, Colour colour) {
    // The board hangs straight down from the line between `a` and `b`, which is therefore its
    // upper edge.
    const Spot down{0, 0, -thickness};
    canvas.Draw(Path({OnPaper(a), OnPaper(b), OnPaper(b + down), OnPaper(a + down)}), colour,
                {Edge(colour).Faded(0.85), 1.8});
}

/// Draws a gabled roof whichever way its ridge runs: places count `along` the ridge and `across`, towards the viewer.
class GabledRoof {
public:
    // Swaps x and y when the ridge runs along y, so the rest of the class can treat both
    // directions alike; Place swaps them back. The class keeps a reference to the roof, which must
    // outlive it.
    GabledRoof(const Roof& roof, Spot from, Spot to) : _roof(roof), _z(to.Z) {
        if (roof.AlongY) std::swap(from.X, from.Y), std::swap(to.X, to.Y);
        _start = from.X, _end = to.X, _back = from.Y, _front = to.Y;
        _middle = (_back + _front) / 2;
        // Height gained per unit across: a height of 1.4 over walls 4 deep gives 1.4 / 2 = 0.7.
        // The front must lie beyond the back, or this divides by zero.
        _pitch = roof.Height / (_front - _middle);
    }

    void Draw(Canvas& canvas) const {
        // Carries the slope on past the wall, so the eaves end below the top of the wall: an
        // overhang of 0.28 at pitch 0.7 drops them by 0.196.
        const double o = _roof.Overhang, low = _z - o * _pitch, thick = 0.13;
        const double a0 = _start - o, a1 = _end + o * 0.8, b0 = _back - o * 0.35, b1 = _front + o,
                     high = _z + _roof.Height;
        const bool lit = !_roof.AlongY;  // whether the front slope looks to the lower left, into the light
        const double lowBack = SurfaceAt(b0);
        const Colour tint = _roof.Tint, trim = lit ? Away(_roof.Trim) : _roof.Trim;

        // Chimneys behind the ridge come first, so that the slopes painted next hide their lower
        // parts.
        DrawChimneys(canvas, false);
        // Draws the slope on the far side, which only low roofs show.
        canvas.Draw(Path({On(a0, b0, lowBack), On(a1, b0, lowBack), On(a1, _middle, high), On(a0, _middle, high)}),
                    Dark(tint, 0.2), {Edge(tint), 3});
        // Draws the triangle of wall under the gable, shaded by the roof at its top, and the underside of the overhang.
        const Colour wall = lit ? Away(_roof.Gable) : _roof.Gable;
        const Path triangle({On(_end, _front, _z), On(_end, _middle, high), On(_end, _back, _z)});
        canvas.Draw(triangle, Paint(Dark(wall, 0.22), wall), {Edge(_roof.Gable), 2.4});
        DrawAttic(canvas, wall);
        // The underside of the overhang is painted just for steep roofs, with a pitch above 0.8.
        if (_pitch > 0.8) {
            const Colour under = Dark(_roof.Trim, 0.42);
            canvas.Draw(
                Path({On(_end, _middle, high), On(a1, _middle, high), On(a1, b0, lowBack), On(_end, b0, lowBack)}),
                under, {Edge(under), 1.8});
        }
        DrawBoard(canvas, Place(a1, _middle, high), Place(a1, b0, lowBack), thick, trim);

        // A Slope lists its corners from left to right as seen. When the ridge runs along y, the
        // end with the larger `along` is on the left, so the two ends trade places.
        const Slope slope =
            lit ? Slope{Place(a0, b1, low), Place(a1, b1, low), Place(a1, _middle, high), Place(a0, _middle, high)}
                : Slope{Place(a1, b1, low), Place(a0, b1, low), Place(a0, _middle, high), Place(a1, _middle, high)};
        DrawSlope(canvas, slope, tint, _roof.Texture, lit ? 0.3 : -0.06);
        DrawBoard(canvas, slope.LowLeft, slope.LowRight, 0.1, lit ? _roof.Trim : Away(_roof.Trim));
        DrawBoard(canvas, Place(a1, b1, low), Place(a1, _middle, high), thick, trim);
        canvas.Stroke(Path({On(a1, b1, low), On(a1, _middle, high), On(a1, b0, lowBack)}, false),
                      {Light(tint, 0.6), 2.4});
        DrawRidge(canvas, Place(a0, _middle, high), Place(a1, _middle, high), tint);
        // For a dormer, v counts from the ridge (0) to the front wall (1), whereas a chimney's v
        // counts from the back wall to the front.
        for (auto [u, v] : _roof.Dormers)
            DrawDormer(canvas, _start + (_end - _start) * u, _middle + (_front - _middle) * v);
        // Chimneys before the ridge come last, since they stand on the finished slope and may
        // cover a dormer.
        DrawChimneys(canvas, true);
    }

private:
    Spot Place(double along, double across, double z) const {
        return _roof.AlongY ? Spot{across, along, z} : Spot{along, across, z};
    }
    Point On(double along, double across, double z) const { return OnPaper(Place(along, across, z)); }
    // Falls off evenly on both sides of the ridge and goes on below the top of the wall beyond it,
    // which is how Draw finds the lower edge at the back.
    double SurfaceAt(double across) const { return _z + _roof.Height - std::abs(across - _middle) * _pitch; }

    void DrawAttic(Canvas& canvas, Colour wall) const {
        // A gable lower than 1.1 gets no attic window.
        if (_roof.Height < 1.1) return;
        // The radius follows the height up to a limit: a height of 1.4 gives 0.266, and from about
        // 1.58 on it stays 0.3.
        const double r = std::min(0.3, _roof.Height * 0.19), z = _z + _roof.Height * 0.36;
        auto ring = [&](double radius) {
            Points points;
            for (int i = 0; i < 24; ++i)
                points.push_back(On(_end, _middle + std::cos(i * 0.2618) * radius, z + std::sin(i * 0.2618) * radius));
            return Path(points);
        };
        canvas.Draw(ring(r + 0.08), Light(wall, 0.6), {Edge(wall).Faded(0.7), 1.8});
        canvas.Fill(ring(r), Paint(Colour::Parse("#fff0bf"), Colour::Parse("#ffdf8f")));
        canvas.Stroke(Path({On(_end, _middle - r, z), On(_end, _middle + r, z)}, false), {Light(wall, 0.6), 2});
        canvas.Stroke(Path({On(_end, _middle, z - r), On(_end, _middle, z + r)}, false), {Light(wall, 0.6), 2});
    }

    void DrawChimneys(Canvas& canvas, bool inFront) const {
        for (auto [u, v] : _roof.Chimneys) {
            const double along = _start + (_end - _start) * u, across = _back + (_front - _back) * v;
            // Each chimney belongs to exactly one of the two passes; one right on the ridge counts
            // as behind it.
            if ((across > _middle) != inFront) continue;
            // Starts at the lower of the heights under its two sides, so that no gap opens on the
            // downhill side. The top depends on the ridge alone, so all chimneys of a roof end
            // level.
            const double s = 0.21, foot = std::min(SurfaceAt(across - s), SurfaceAt(across + s)),
                         top = _z + _roof.Height + 0.42;
            const Spot a = Place(along - s, across - s, foot), b = Place(along + s, across + s, top);
            DrawBox(canvas, a, b, _roof.ChimneyTint, _roof.ChimneyTint);
            // The cap sticks out by 0.07 all round and begins 0.04 below the top, overlapping the
            // shaft.
            DrawBox(canvas, {a.X - 0.07, a.Y - 0.07, top - 0.04}, {b.X + 0.07, b.Y + 0.07, top + 0.1},
                    Light(_roof.ChimneyTint, 0.35), Colour::Parse("#5b4a55"));
        }
    }

    /// Draws a dormer: a small house on the front slope, whose own ridge runs into the slope.
    void DrawDormer(Canvas& canvas, double along, double across) const {
        const double w = 0.42, wallHeight = 0.62, rise = 0.42, o = 0.1, foot = SurfaceAt(across),
                     eaves = foot + wallHeight;
        // Reverses SurfaceAt for the front slope. With the wall top at 3, height 1.4, pitch 0.7
        // and the middle at 2, height 3.7 is met at 2 + 0.7 / 0.7 = 3.
        auto hits = [&](double z) {
            return _middle + (_z + _roof.Height - z) / _pitch;
        };  // how far across the roof the slope has height z
        const bool lit = !_roof.AlongY;
        const Colour wall = lit ? _roof.Gable : Away(_roof.Gable), side = lit ? Dark(_roof.Gable, 0.22) : _roof.Gable;
        const Colour tint = _roof.Tint, edge = Edge(_roof.Gable);
        const double near = along + w;
        // The visible side wall is a triangle: it rises from the slope to the eaves, then runs
        // level until the slope reaches that height.
        canvas.Draw(Path({On(near, across, foot), On(near, across, eaves), On(near, hits(eaves), eaves)}), side,
                    {edge, 2.2});
        canvas.Draw(Path({On(along - w, across, foot), On(near, across, foot), On(near, across, eaves),
                          On(along, across, eaves + rise), On(along - w, across, eaves)}),
                    Paint(Light(wall, 0.25), wall), {edge, 2.2});
        canvas.Draw(Path({On(along - 0.2, across, foot + 0.14), On(along + 0.2, across, foot + 0.14),
                          On(along + 0.2, across, eaves), On(along - 0.2, across, eaves)}),
                    Paint(Colour::Parse("#fff0bf"), Colour::Parse("#ffdf8f")), {Light(wall, 0.7), 3});
        // Lowers the eaves along the dormer's own pitch for the overhang; as w equals rise, 0.1
        // outwards means 0.1 down.
        const double low = eaves - o * rise / w, top = eaves + rise, front = across + o;
        const Colour far = lit ? Light(tint, 0.32) : Dark(tint, 0.2), close = lit ? Dark(tint, 0.1) : Light(tint, 0.2);
        // Paints the far half of the little roof first, so that the near half covers it along the
        // shared ridge. Both end at the back where their edges meet the main slope.
        canvas.Draw(Path({On(along - w - o, front, low), On(along, front, top), On(along, hits(top), top),
                          On(along - w - o, hits(low), low)}),
                    far, {Edge(tint), 2.4});
        canvas.Draw(Path({On(near + o, front, low), On(along, front, top), On(along, hits(top), top),
                          On(near + o, hits(low), low)}),
                    Paint(Light(close, 0.15), close), {Edge(tint), 2.4});
        canvas.Stroke(Path({On(along - w - o, front, low), On(along, front, top), On(near + o, front, low)}, false),
                      {Light(_roof.Trim, 0.2), 3});
    }

    const Roof& _roof;
    double _z, _start = 0, _end = 0, _back = 0, _front = 0, _middle = 0, _pitch = 1;
};

void DrawHip(Canvas& canvas, const Roof& roof, Spot from, Spot to) {
    const double o = roof.Overhang, z = to.Z, high = z + roof.Height;
    const double x0 = from.X - o, x1 = to.X + o, y0 = from.Y - o, y1 = to.Y + o;
    // Half the shorter side, overhang included, is how far every slope runs inwards, so all four
    // are equally steep. A base of 4 by 3 gives 1.5 and leaves a ridge 1 long. The lower edge is
    // dropped so that the slopes pass the walls at their top.
    const double half = std::min(x1 - x0, y1 - y0) / 2, low = z - o * roof.Height / half;
    // On a square base both ends fall on one point and the roof is a pyramid.
    const Spot a{x0 + half, y0 + half, high}, b{x1 - half, y1 - half, high};  // the ends of the ridge
    const Colour tint = roof.Tint;
    const Spot far{x0, y0, low}, right{x1, y0, low}, near{x1, y1, low}, left{x0, y1, low};
    // The two far slopes are painted with both ridge ends as corners, although one of them is
    // really a triangle. The surplus lies under a near slope, which is painted later.
    canvas.Draw(Path({OnPaper(left), OnPaper(far), OnPaper(a), OnPaper(b)}), Light(tint, 0.25), {Edge(tint), 3});
    canvas.Draw(Path({OnPaper(far), OnPaper(right), OnPaper(b), OnPaper(a)}), Dark(tint, 0.12), {Edge(tint), 3});
    // On a hip roof, a ridge along x is the top of the left slope, a ridge along y that of the right one.
    const bool alongX = x1 - x0 > y1 - y0;
    // The slope below the long side gets both ridge ends. The other repeats `b` as both upper
    // corners and so becomes a triangle, which Slope handles without a special case.
    DrawSlope(canvas, {left, near, b, alongX ? a : b}, tint, roof.Texture, 0.3);
    DrawSlope(canvas, {near, right, alongX ? b : a, b}, tint, roof.Texture, -0.06);
    DrawBoard(canvas, left, near, 0.12, roof.Trim);
    DrawBoard(canvas, near, right, 0.12, Away(roof.Trim));
    DrawRidge(canvas, near, b, tint);
    // Skips the ridge when the sides differ by no more than 0.01, as it would be hardly more than
    // a dot.
    if (std::abs((x1 - x0) - (y1 - y0)) > 0.01) DrawRidge(canvas, a, b, tint);
}

void DrawFlat(Canvas& canvas, const Roof& roof, Spot from, Spot to) {
    // The box begins 0.06 below the top of the walls to overlap them. The floor lies 0.2 below the
    // rim, whatever the height of the parapet.
    const double o = roof.Overhang, z0 = to.Z - 0.06, z1 = to.Z + roof.Height, rim = 0.2, floor = z1 - 0.2;
    const Spot a{from.X - o, from.Y - o, z0}, b{to.X + o, to.Y + o, z1};
    // Paints a solid box first; the sunk floor is then painted onto its top.
    DrawBox(canvas, a, b, roof.Tint, Light(roof.Tint, 0.35));
    // Draws the sunk floor of a flat roof, and the two inner sides of its parapet that the viewer sees.
    const double x0 = a.X + rim, y0 = a.Y + rim, x1 = b.X - rim, y1 = b.Y - rim;
    const Path hole({OnPaper(x0, y0, z1), OnPaper(x1, y0, z1), OnPaper(x1, y1, z1), OnPaper(x0, y1, z1)});
    const Colour ground = Light(roof.Trim, 0.1);
    {
        // The near sides of the parapet hide part of the floor. Cutting all that follows to the
        // opening at the rim gives that effect without working out the hidden part.
        auto inside = canvas.Inside(hole);
        canvas.Fill(hole, Paint(Light(ground, 0.2), Dark(ground, 0.06)));
        // Draws the seams at the depth of the floor, not of the rim. They come before the inner
        // sides, which must cover their far ends.
        for (double x = x0 + 0.6; x < x1; x += 0.6)
            canvas.Stroke(Path({OnPaper(x, y0, floor), OnPaper(x, y1, floor)}, false),
                          {Dark(ground, 0.14).Faded(0.55), 1.6});
        for (double y = y0 + 0.6; y < y1; y += 0.6)
            canvas.Stroke(Path({OnPaper(x0, y, floor), OnPaper(x1, y, floor)}, false),
                          {Dark(ground, 0.14).Faded(0.55), 1.6});
        canvas.Fill(Path({OnPaper(x0, y0, z1), OnPaper(x1, y0, z1), OnPaper(x1, y0, floor), OnPaper(x0, y0, floor)}),
                    Light(roof.Tint, 0.1));
        canvas.Fill(Path({OnPaper(x0, y0, z1), OnPaper(x0, y1, z1), OnPaper(x0, y1, floor), OnPaper(x0, y0, floor)}),
                    Dark(roof.Tint, 0.22));
        // Lays a strip of shade 0.3 wide on the floor, along the foot of the inner side at the
        // smallest x.
        canvas.Fill(Path({OnPaper(x0, y0, floor), OnPaper(x0, y1, floor), OnPaper(x0 + 0.3, y1, floor),
                          OnPaper(x0 + 0.3, y0, floor)}),
                    Shade.Faded(0.16));
    }
    canvas.Stroke(hole, {Edge(roof.Tint).Faded(0.8), 2.2});
}

/// Draws a lean-to roof: one slope from the wall at the back (smallest y) down to the front.
void DrawShed(Canvas& canvas, const Roof& roof, Spot from, Spot to) {
    // The slope spans the full depth of the walls, not half as under a gable: a height of 1.4 over
    // a depth of 2 gives 0.7. The depth must not be zero.
    const double o = roof.Overhang, z = to.Z, pitch = roof.Height / (to.Y - from.Y);
    const double high = z + roof.Height, low = z - o * pitch;
    // Fills the triangle of wall between the level top of the right wall and the slope above it.
    canvas.Draw(Path({OnPaper(to.X, to.Y, z), OnPaper(to.X, from.Y, high), OnPaper(to.X, from.Y, z)}), Away(roof.Gable),
                {Edge(roof.Gable), 2.4});
    // Overhangs in front and at both ends but not at the back, where the roof leans on the wall.
    const Slope slope{
        {from.X - o, to.Y + o, low}, {to.X + o, to.Y + o, low}, {to.X + o, from.Y, high}, {from.X - o, from.Y, high}};
    DrawSlope(canvas, slope, roof.Tint, roof.Texture, 0.3);
    DrawBoard(canvas, slope.LowLeft, slope.LowRight, 0.1, roof.Trim);
    DrawBoard(canvas, slope.LowRight, slope.HighRight, 0.12, Away(roof.Trim));
}

}  // namespace

// Takes two opposite corners of the house: `from` with the smaller x and y, `to` with the larger
// ones and the height of the wall tops. The height in `from` is not used. A kind that matches none
// of the four draws nothing, but Read has already refused such a kind.
void Roof::Draw(Canvas& canvas, Spot from, Spot to) const {
    if (Kind == "gable") GabledRoof(*this, from, to).Draw(canvas);
    if (Kind == "hip") DrawHip(canvas, *this, from, to);
    if (Kind == "flat") DrawFlat(canvas, *this, from, to);
    if (Kind == "shed") DrawShed(canvas, *this, from, to);
}

}  // namespace artkit
