#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "artkit/kit/chance.h"
#include "artkit/kit/shapes.h"

// Draws flat things such as roads and paving. Their coordinates count in cells, straight on the ground
// (Canvas::OnGround).

namespace artkit {

namespace {

/// Tiles reach a hair beyond their cells, so that no gap shows between neighbours when the game scales them.
constexpr double Overlap = 0.06;

Path TileShape(Spot at, double width, double depth) {
    return Path::Box(at.X - Overlap, at.Y - Overlap, width + 2 * Overlap, depth + 2 * Overlap);
}

void DrawSlabs(Canvas& canvas, Spot at, double width, double depth, double slab, Colour tint) {
    Chance chance(std::uint64_t(width * 8 + depth));
    const int columns = std::max(1, int(std::lround(width / slab))), rows = std::max(1, int(std::lround(depth / slab)));
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const double x = at.X + width * column / columns, y = at.Y + depth * row / rows;
            const double t = chance.Share();
            const Colour stone = t < 0.25 ? Dark(tint, 0.045) : t < 0.5 ? Light(tint, 0.3) : tint;
            canvas.Fill(Path::Box(x + 0.025, y + 0.025, width / columns - 0.05, depth / rows - 0.05, 0.05), stone);
        }
    }
}

/// A paved or earthen piece of ground. Pieces of the same kind join their neighbours without a seam.
Drawing Paving(Members& m, Spot at) {
    const auto size = m.Numbers("size", {2, 2});
    const Colour tint = m.Colour("colour", Colour::Parse("#f5e6c6"));
    const std::string pattern = m.Text("pattern", "slabs");  // slabs, cobbles, planks, plain
    const bool hasEdge = m.Flag("edge", false);
    if (pattern != "slabs" && pattern != "cobbles" && pattern != "planks" && pattern != "plain") {
        throw std::runtime_error(fmt::format("there is no paving pattern '{}'", pattern));
    }
    return {{at, at + Spot{size[0], size[1], 0}}, [=](Canvas& canvas) {
                auto ground = canvas.OnGround();
                canvas.CutOut(TileShape(at, size[0], size[1]), [&] {
                    canvas.Fill(Path::Box(at.X - 1, at.Y - 1, size[0] + 2, size[1] + 2),
                                pattern == "plain" ? tint : Dark(tint, 0.1));
                    if (pattern == "slabs") DrawSlabs(canvas, at, size[0], size[1], 0.5, tint);
                    if (pattern == "cobbles") DrawSlabs(canvas, at, size[0], size[1], 0.25, tint);
                    for (double y = 0; pattern == "planks" && y < size[1]; y += 0.25) {
                        canvas.Fill(Path::Box(at.X - 1, at.Y + y + 0.02, size[0] + 2, 0.21),
                                    int(y * 4) % 3 ? tint : Light(tint, 0.18));
                    }
                    if (hasEdge) canvas.Stroke(Path::Box(at.X, at.Y, size[0], size[1]), {Dark(tint, 0.28), 0.09});
                });
            }};
}

// ---- roads

/// One side of a road tile: the letter that links the tile to its neighbour there, and the way out of the tile.
struct Side {
    char Letter;
    Point Out;
};
constexpr std::array<Side, 4> Sides = {{{'u', {0, -1}}, {'r', {1, 0}}, {'d', {0, 1}}, {'l', {-1, 0}}}};

/// Returns the outline of a road round (0, 0) that leaves its tile on the linked sides. `half` is half the road's
/// width, and `end` how far its arms reach.
Path RoadShape(const std::array<bool, 4>& linked, double half, double end, double kerbRadius) {
    const auto count = std::count(linked.begin(), linked.end(), true);
    const double outer = count == 2 ? half * 1.85 : half * 0.98;  // how round an outer corner is: bends swing wide
    Path path;
    bool isFirst = true;
    auto to = [&](Point p) {
        isFirst ? path.Move(p) : path.Line(p);
        isFirst = false;
    };
    for (std::size_t i = 0; i < 4; ++i) {
        const std::size_t n = (i + 1) % 4;
        const Point out = Sides[i].Out, next = Sides[n].Out, corner = (out + next) * half;
        if (linked[i]) {
            to(next * -half + out * end);
            to(next * half + out * end);
        }
        if (linked[i] && linked[n]) {
            to(corner + out * kerbRadius);
            path.Bend(corner, corner + next * kerbRadius);
        } else if (!linked[i] && !linked[n]) {
            to(corner - next * outer);
            path.Bend(corner, corner - out * outer);
        } else {
            to(corner);
        }
    }
    return path.Close();
}

/// Returns a line along the road through its tile, `aside` cells from the road's middle. Junctions have no such line.
Path Lane(const std::array<bool, 4>& linked, double edge, double aside) {
    Path lane;
    const auto count = std::count(linked.begin(), linked.end(), true);
    for (std::size_t i = 0; i < 4 && count <= 2; ++i) {
        const std::size_t next = (i + 1) % 4;
        const Point out = Sides[i].Out, side{-out.Y, out.X};
        if (!linked[i]) continue;
        if (count == 1) return lane.Move(out * edge + side * aside).Line(out * -(edge * 0.1) + side * aside);
        if (linked[(i + 2) % 4]) return lane.Move(out * edge + side * aside).Line(out * -edge + side * aside);
        if (!linked[next]) continue;
        // A bend is a quarter circle round the corner between the two sides that it links.
        const Point other = Sides[next].Out, corner = (out + other) * edge;
        const double r = edge + aside, k = r * 0.4477;
        return lane.Move(corner - other * r)
            .Curve(corner - other * r - out * (r - k), corner - out * r - other * (r - k), corner - out * r);
    }
    return lane;
}

/// Draws a crosswalk on the arm of the road towards one side: stripes or, on a dirt road, flat stones.
void DrawZebra(Canvas& canvas, int side, double edge, double half, Colour road, Colour stripe) {
    const Point out = Sides[std::size_t(side)].Out, across{out.Y, out.X};
    const double from = edge * 0.36, to = edge * 0.72;
    canvas.Stroke(Path({Point{}, out * (edge - 0.2)}, false), {road, 0.3, {}, true});
    for (int i = -4; i <= 4; ++i) {
        const Point aside = across * (half * 0.21 * i);
        canvas.Stroke(Path({aside + out * from, aside + out * to}, false), {stripe, half * 0.115, {}, true});
    }
}

void DrawAsphalt(Canvas& canvas, const std::array<bool, 4>& linked, double size, int zebra, bool hasLines) {
    const double edge = size / 2, half = size * 0.335, far = edge + 1;
    const Colour stone = Colour::Parse("#f3e3bf"), tar = Colour::Parse("#858da3"), paint = Colour::Parse("#fff6d6");
    canvas.Fill(Path::Box(-far, -far, 2 * far, 2 * far), Dark(stone, 0.1));
    DrawSlabs(canvas, {-edge - 0.5, -edge - 0.5}, size + 1, size + 1, 0.5, stone);
    for (std::size_t i = 0; i < 4; ++i) {  // the pavement's outer edge, towards the grass
        if (linked[i]) continue;
        const Point out = Sides[i].Out * edge, along{Sides[i].Out.Y * far, Sides[i].Out.X * far};
        canvas.Stroke(Path({out - along, out + along}, false), {Dark(stone, 0.3), 0.16});
    }
    const Path road = RoadShape(linked, half, far, size * 0.1);
    canvas.Stroke(road, {Dark(stone, 0.34), 0.42});
    canvas.Stroke(road, {Light(stone, 0.7), 0.3});
    canvas.Fill(road, tar);
    {
        auto inside = canvas.Inside(road);
        canvas.Stroke(road, {Dark(tar, 0.34), 0.14});  // the kerb's shadow, then a slightly worn middle
        canvas.Stroke(road, {Dark(tar, 0.12).Faded(0.5), 0.7});
        Chance chance(std::uint64_t(linked[0] + 2 * linked[1] + 4 * linked[2] + 8 * linked[3]));
        for (int i = 0; i < 46; ++i) {
            const Point p{chance.Between(-edge, edge), chance.Between(-edge, edge)};
            canvas.Fill(Path::Circle(p, chance.Between(0.02, 0.045)),
                        (i % 2 ? Light(tar, 0.4) : Dark(tar, 0.3)).Faded(0.5));
        }
    }

    // The dashed line in the road's middle begins and ends with half a gap: the overlap of the next tile would cut a
    // dash in two.
    auto dashed = [&](double length, int dashes) {
        const double dash = length / dashes * 0.56, gap = length / dashes - dash;
        return Pen{paint, 0.13, {0, gap / 2, dash, gap / 2}, true};
    };
    const auto count = std::count(linked.begin(), linked.end(), true);
    if (count == 2 && hasLines)
        canvas.Stroke(Lane(linked, edge, 0), linked[0] == linked[2] ? dashed(size, 4) : dashed(edge * 1.5708, 3));
    for (std::size_t i = 0; i < 4; ++i) {
        if (!linked[i] || count == 2 || !hasLines) continue;
        const Point out = Sides[i].Out;
        if (count == 1) {
            canvas.Stroke(Path({out * edge, Point{}}, false), dashed(size, 4));
        } else {  // the line where cars wait before a junction
            const Point right{out.Y, -out.X}, at = out * (half + size * 0.06);  // traffic keeps to the right
            canvas.Stroke(Path({at, at + right * (half * 0.88)}, false), {paint, 0.16, {}, true});
        }
    }
    if (zebra >= 0) DrawZebra(canvas, zebra, edge, half, tar, Colour::Parse("#fffdf3"));
}

void DrawDirtRoad(Canvas& canvas, const std::array<bool, 4>& linked, double size, int zebra, Colour tint) {
    const double edge = size / 2, half = size * 0.3, far = edge + 1;
    const Path road = RoadShape(linked, half, far, size * 0.14);
    canvas.Stroke(road, {Dark(tint, 0.22).Faded(0.9), size * 0.05});
    canvas.Fill(road, tint);
    auto inside = canvas.Inside(road);
    canvas.Stroke(road, {Dark(tint, 0.1), size * 0.05});
    Chance chance(std::uint64_t(linked[0] + 2 * linked[1] + 4 * linked[2] + 8 * linked[3] + 5));
    // Draws the worn tracks of wheels, then pebbles.
    for (double side : {-0.42, 0.42})
        canvas.Stroke(Lane(linked, edge + Overlap, side * half), {Light(tint, 0.3).Faded(0.6), size * 0.06, {}, true});
    for (int i = 0; i < int(size * 8); ++i) {
        const Point p{chance.Between(-edge, edge), chance.Between(-edge, edge)};
        const double r = size * chance.Between(0.005, 0.012);
        canvas.Fill(Path::Ellipse(p + Point{r * 0.5, r * 0.5}, r * 1.1, r * 1.1), Dark(tint, 0.3));
        canvas.Fill(Path::Circle(p, r), Light(tint, 0.5));
    }
    if (zebra >= 0) DrawZebra(canvas, zebra, edge, half, tint, Colour::Parse("#cfc6c4"));
}

/// One tile of road. "links" names the sides where the road goes on, as the map of the road net shows them: u (towards
/// smaller y), l (smaller x), r (larger x), d (larger y).
Drawing Road(Members& m, Spot at) {
    const double size = m.Number("size", 6);
    const std::string links = m.Text("links", "ud"), surface = m.Text("surface", "asphalt"),
                      zebra = m.Text("zebra", "");
    const Colour tint = m.Colour("colour", Colour::Parse("#d9b07c"));
    std::array<bool, 4> linked{};
    int crossing = -1;
    for (std::size_t i = 0; i < 4; ++i) {
        linked[i] = links.find(Sides[i].Letter) != std::string::npos;
        if (zebra == std::string(1, Sides[i].Letter)) crossing = int(i);
    }
    if (links.find_first_not_of("ulrd") != std::string::npos || (crossing < 0 && !zebra.empty())) {
        throw std::runtime_error("roads are linked to u, l, r and d only");
    }
    if (surface != "asphalt" && surface != "tar" && surface != "dirt")
        throw std::runtime_error(fmt::format("there is no road of '{}'", surface));
    return {{at, at + Spot{size, size, 0}}, [=](Canvas& canvas) {
                auto ground = canvas.OnGround();
                canvas.CutOut(TileShape(at, size, size), [&] {
                    auto middle = canvas.Placed({at.X + size / 2, at.Y + size / 2});
                    surface == "dirt" ? DrawDirtRoad(canvas, linked, size, crossing, tint)
                                      : DrawAsphalt(canvas, linked, size, crossing, surface == "asphalt");
                });
            }};
}

}  // namespace

const Shapes& GroundShapes() {
    static const Shapes All = {{"paving", Paving}, {"road", Road}};
    return All;
}

}  // namespace artkit
