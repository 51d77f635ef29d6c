/*
 * Draws land, ponds, paths, brooks and tilted plates. Each shape function reads and checks its
 * members at once and returns a room with a lambda that paints later from its own copies, since
 * DrawDescription is done with the members before it paints. `Shore` and `Bed` turn a few places
 * into dense lines that can be widened, so that sand, foam, grass and banks keep the same course.
 * While a guard from `OnGround` lives, coordinates and line widths count in cells; outside it they
 * are paper units, reached through `OnPaper`.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "artkit/kit/chance.h"
#include "artkit/kit/shapes.h"

// Draws the land under a whole town. All coordinates count in cells, straight on the ground.

namespace artkit {

namespace {

/// Returns the point at `t` between `a` and `b` on a smooth line that comes from `before` and goes on to `after`.
Point OnCurve(Point before, Point a, Point b, Point after, double t) {
    // This is a Catmull-Rom curve: `t` 0 gives `a` and `t` 1 gives `b`, so neighbouring pieces
    // meet. At `a` it runs in the direction of `b - before`, which keeps the joints free of
    // corners.
    return (a * 2 + (b - before) * t + (before * 2 - a * 5 + b * 4 - after) * (t * t) +
            (a * 3 - before - b * 3 + after) * (t * t * t)) *
           0.5;
}

/// A closed line round some land or water. It can be drawn further out or in, so that all layers of a coast follow it.
class Shore {
public:
    // Works in three steps that build on each other: dense points, then a unit vector outwards at
    // each point, then the waves. The vectors are taken from the calm line and are not renewed
    // after the waves, so `Grown` moves along the calm line's directions.
    Shore(const Points& through, std::uint64_t seed, double waves) {
        Chance chance(seed);
        std::array<double, 4> phases;
        for (double& phase : phases) phase = chance.Between(0, 6.283);
        const std::size_t count = through.size();
        for (std::size_t i = 0; i < count; ++i) {
            const Point before = through[(i + count - 1) % count], a = through[i], b = through[(i + 1) % count],
                        after = through[(i + 2) % count];
            // Makes about one point for each cell of distance, and two even between close places.
            // A piece leaves out its end `b`, because the next piece begins there.
            const int steps = std::max(2, int(std::hypot(b.X - a.X, b.Y - a.Y)));
            for (int k = 0; k < steps; ++k) _points.push_back(OnCurve(before, a, b, after, double(k) / steps));
        }
        double length = 0, area = 0;
        for (std::size_t i = 0; i < _points.size(); ++i) {
            const Point a = _points[i], b = _points[(i + 1) % _points.size()];
            // The sign of this sum tells which way round the points run: (0,0), (4,0), (4,4),
            // (0,4) add up to 32, and the same square backwards to -32.
            area += a.X * b.Y - b.X * a.Y;
        }
        for (std::size_t i = 0; i < _points.size(); ++i) {
            const Point a = _points[(i + _points.size() - 1) % _points.size()], b = _points[(i + 1) % _points.size()];
            const Point along = b - a;
            // A negative size turns the vector round, so it points out of the shape for either
            // order of the points: in the square above, the side along +x gets (0, -1). The lower
            // limit prevents a division by zero where both neighbours coincide.
            const double size = std::max(1e-6, std::hypot(along.X, along.Y)) * (area > 0 ? 1 : -1);
            _outwards.push_back({along.Y / size, -along.X / size});
            // `along` spans two steps, from the point before to the point after, so the halves add
            // up to about the length of the shore.
            length += std::abs(size) / 2;
        }
        // Puts a whole number of waves round the shore, so that the line's end meets its beginning.
        const auto rounds = [&](double cells) { return std::max(1.0, std::round(length / cells)); };
        const Points straight = _points;
        for (std::size_t i = 0; i < _points.size(); ++i) {
            const double t = 6.283185 * double(i) / double(_points.size());
            // A shore 190 cells long gives rounds(34) = 6 and rounds(19) = 10. The four factors
            // add up to 1.14, so no point moves further than 1.14 times `waves`, and `waves` 0
            // leaves the line as it was.
            const double wave = 0.5 * std::sin(rounds(34) * t + phases[0]) +
                                0.34 * std::sin(rounds(19) * t + phases[1]) +
                                0.2 * std::sin(rounds(11) * t + phases[2]) + 0.1 * std::sin(rounds(6) * t + phases[3]);
            _points[i] = straight[i] + _outwards[i] * (wave * waves);
        }
    }

    // Moves each point along its own outward vector; a negative number of cells moves the line
    // further in.
    Path Grown(double cells) const {
        Points points;
        for (std::size_t i = 0; i < _points.size(); ++i) points.push_back(_points[i] + _outwards[i] * cells);
        return Path::Smooth(points, true);
    }
    // Measures the points with their waves. Bottom and top are both 0, which makes the room flat
    // for DrawDescription: whatever uses it is painted before the solids, in the order of the
    // description.
    Room Bounds(double margin) const {
        // Starts inside out, so that the first point included sets all four sides.
        Room room{{1e9, 1e9, 0}, {-1e9, -1e9, 0}};
        for (Point p : _points) room.Include({{p.X - margin, p.Y - margin, 0}, {p.X + margin, p.Y + margin, 0}});
        return room;
    }

private:
    Points _points, _outwards;
};

/// Reads a shore: "outline" lists the points that it passes, or "size" makes it a rectangle with round corners.
Shore ReadShore(Members& m, Spot at, double waves) {
    const auto size = m.Numbers("size", {48, 48});
    const auto seed = std::uint64_t(m.Whole("seed", 1));
    Points points;
    // An empty outline counts as none and leads to the rectangle.
    if (const Json& outline = m.Part("outline"); outline.is_array() && !outline.empty()) {
        for (const Json& p : outline) {
            if (!p.is_array() || p.size() != 2) throw std::runtime_error("'outline' needs places [x, y]");
            points.push_back({at.X + p[0].get<double>(), at.Y + p[1].get<double>()});
        }
        if (points.size() < 3) throw std::runtime_error("'outline' needs three places or more");
    } else {
        // The corners themselves are left out and the middles of the sides pushed out by 0.4
        // cells, so the curve rounds the corners and bends the sides slightly. For 48 by 48 cells
        // `r` is 5.76, and the first side runs from x 5.76 to 42.24.
        const double w = size[0], d = size[1], r = std::min(w, d) * 0.12;
        for (auto [x, y] : {std::pair{r, 0.0},
                            {w / 2, -0.4},
                            {w - r, 0.0},
                            {w, r},
                            {w + 0.4, d / 2},
                            {w, d - r},
                            {w - r, d},
                            {w / 2, d + 0.4},
                            {r, d},
                            {0.0, d - r},
                            {-0.4, d / 2},
                            {0.0, r}}) {
            points.push_back({at.X + x, at.Y + y});
        }
    }
    return {points, seed, waves};
}

// Scatters grass and flowers over a rectangle, not over the outline of the land, so the caller has
// to clip the canvas first. One sequence of chances serves everything, so an extra call changes
// all that is painted after it. `petals` must not be empty, as a colour is picked by index. The
// amounts follow the area: 48 by 48 cells get 67 patches, 720 tufts and 88 groups of flowers.
void DrawMeadow(Canvas& canvas, const Room& room, Colour grass, const std::vector<Colour>& petals, std::uint64_t seed) {
    const Spot at = room.From;
    const double width = room.To.X - at.X, depth = room.To.Y - at.Y;
    Chance chance(seed);
    auto anywhere = [&](double margin) {
        return Point{chance.Between(at.X - margin, at.X + width + margin),
                     chance.Between(at.Y - margin, at.Y + depth + margin)};
    };
    {
        // This guard ends with the block, because the tufts and flowers further down stand upright
        // and are placed in paper units.
        auto ground = canvas.OnGround();
        // Draws mown stripes, then sunny and damp grass in large soft patches.
        for (double x = at.X - 4; x < at.X + width + 4; x += 4) {
            // Paints every other stripe. The one that begins at the room's side has number 0; the
            // one before it has -1, whose remainder is -1, and stays bare.
            if (int(std::floor((x - at.X) / 4)) % 2 == 0)
                canvas.Fill(Path::Box(x, at.Y - 6, 4, depth + 12), Light(grass, 0.4).Faded(0.16));
        }
        const Colour sun = Mix(grass, Colour::Parse("#e4f272"), 0.6), damp = Mix(grass, Colour::Parse("#1f9442"), 0.5);
        for (int i = 0; i < int(width * depth / 34); ++i) {
            const Colour patch = i % 2 ? sun : damp;
            const double r = chance.Between(2.5, 7);
            canvas.Fill(Path::Ellipse(anywhere(2), r, r * chance.Between(0.6, 1)),
                        Paint(patch.Faded(0.42), patch.Faded(0), Paint::Run::Glow));
        }
    }
    for (int i = 0; i < int(width * depth / 3.2); ++i) {
        const Point c = anywhere(1.5), p = OnPaper(c.X, c.Y);
        const Colour blade = chance.Share() < 0.7 ? Dark(grass, 0.27) : Light(grass, 0.5);
        const double s = chance.Between(0.8, 1.4);
        // Three stalks fan out from one foot. Y grows downwards on the paper, so the negative
        // offsets point up.
        for (auto [x, y] : {std::pair{-5.0, -9.0}, {0.5, -13.0}, {6.0, -8.0}}) {
            Path stalk;
            stalk.Move(p).Bend(p + Point{x * 0.2, y * 0.7} * s, p + Point{x, y} * s);
            canvas.Stroke(stalk, {blade.Faded(0.75), 2.9});
        }
    }
    for (int i = 0; i < int(width * depth / 26); ++i) {  // flowers grow in small groups
        const Point c = anywhere(1);
        const Colour petal = petals[std::size_t(chance.Below(int(petals.size())))];
        for (int k = chance.Below(4) + 1; k > 0; --k) {
            const Point p = OnPaper(c.X + chance.Between(-0.5, 0.5), c.Y + chance.Between(-0.5, 0.5));
            canvas.Fill(Path::Ellipse(p + Point{1, 4}, 5.4, 3), Dark(grass, 0.35).Faded(0.5));
            // 1.2566 is a fifth of a full turn, which spreads the five petals evenly; the smaller
            // factor for y flattens the flower a little.
            for (int a = 0; a < 5; ++a)
                canvas.Fill(Path::Circle(p + Point{std::sin(a * 1.2566) * 3.2, -std::cos(a * 1.2566) * 2.8}, 2.3),
                            petal);
            canvas.Fill(Path::Circle(p, 1.8), Colour::Parse("#ffb938"));
        }
    }
}

void DrawBeach(Canvas& canvas, const Shore& shore, Colour sand, Colour grass) {
    auto ground = canvas.OnGround();
    const Colour water = Colour::Parse("#8fe3ef");
    // These layers are see-through and overlap, so the water grows denser towards the shore: one
    // layer at 4.4 cells, all three within 3.8.
    for (double grow : {4.4, 4.1, 3.8}) canvas.Fill(shore.Grown(grow), water.Faded(0.22));
    canvas.Fill(shore.Grown(3.3), Light(water, 0.2).Faded(0.85));
    // From here each layer hides all but a rim of the one before. The foam keeps the ring from
    // 2.55 to 2.75, which is 0.2 cells wide, so the order of these fills must stay.
    canvas.Fill(shore.Grown(2.75), White.Faded(0.8));  // foam
    canvas.Fill(shore.Grown(2.55), Dark(sand, 0.16));  // wet sand
    canvas.Fill(shore.Grown(2.3), Paint(sand, Light(sand, 0.2)));
    canvas.Stroke(shore.Grown(1.55), {Dark(sand, 0.12).Faded(0.5), 0.12});
    // The meadow ends in a low bank, which is seen where it faces the viewer.
    canvas.Fill(shore.Grown(1.1).Shifted({0.5, 0.5}), Colour::Parse("#b98a58"));
    // The same shift in x and y goes straight down on the paper. Land paints its grass at 1.1
    // afterwards, which hides both layers except at the near side.
    canvas.Fill(shore.Grown(1.1).Shifted({0.26, 0.26}), Dark(grass, 0.32));
}

/// Draws the cliff of a land high above the clouds: rock in layers that falls away towards the viewer.
void DrawCliff(Canvas& canvas, const Shore& shore, Colour rock, Colour grass, double depth) {
    auto ground = canvas.OnGround();
    // The foot of a deep cliff vanishes in the mist.
    const Colour mist = Mix(rock, Colour::Parse("#f4fbff"), std::min(1.0, depth / 6));
    constexpr double Step = 0.22;
    // A depth of 7 gives 31 layers. A depth below 0.22 gives none, so the loop never divides by a
    // depth of 0.
    const int steps = int(depth / Step);
    // Goes from the deepest layer up, so that each layer covers the one below it except for the
    // near edge.
    for (int i = steps; i > 0; --i) {
        // Ledges of rock reach out a little, and each layer of stone has its own tint.
        const double down = i * Step, t = down / depth, ledge = 0.35 * std::sin(i * 0.9) + (i % 7 == 0 ? 0.3 : 0);
        // Each seventh layer is a light ledge, and the other multiples of 3 are dark. With depth
        // 7, layer 7 lies 1.54 cells down and `t` is 0.22.
        const Colour layer = i % 7 == 0 ? Light(rock, 0.3) : i % 3 ? rock : Dark(rock, 0.12);
        // The rock narrows by up to 1.6 cells towards its foot; layer 7 of the example still grows
        // by about 0.9 + 0.31 - 0.35 = 0.85. The mist follows the square of `t`, so halfway down
        // its share is only 0.21.
        canvas.Fill(shore.Grown(0.9 + ledge - t * 1.6).Shifted({down, down}),
                    Mix(Dark(layer, 0.1 + 0.22 * t), mist, t * t * 0.85));
    }
    canvas.Fill(shore.Grown(1.15).Shifted({0.2, 0.2}), Dark(grass, 0.34));
}

/// Land with everything that grows flat on it. Its "edge" is a beach or a cliff.
Drawing Land(Members& m, Spot at) {
    const std::string edge = m.Text("edge", "beach");
    if (edge != "beach" && edge != "cliff") throw std::runtime_error(fmt::format("no land ends in a '{}'", edge));
    const Shore shore = ReadShore(m, at, m.Number("waves", 1));
    const Colour grass = m.Colour("grass", Colour::Parse("#8fd158"));
    // One member serves both edges: it is the sand of a beach or the rock of a cliff.
    const Colour sand = m.Colour("colour", Colour::Parse(edge == "beach" ? "#fbe6b2" : "#a79c9a"));
    const auto seed = std::uint64_t(m.Whole("seed", 1));
    const double depth = m.Number("depth", 7);
    // The room has to hold everything that is painted: the water of a beach grows to 4.4 cells,
    // and the layers of a cliff are shifted by up to `depth`.
    const double reach = edge == "beach" ? 5.5 : depth + 2;
    return {shore.Bounds(reach), [=](Canvas& canvas) {
                edge == "beach" ? DrawBeach(canvas, shore, sand, grass) : DrawCliff(canvas, shore, sand, grass, depth);
                {
                    auto ground = canvas.OnGround();
                    canvas.Fill(shore.Grown(1.1), Paint(Light(grass, 0.06), grass));
                }
                {
                    // No ground guard is alive here, so the path itself is turned into paper
                    // units. The clip has to hold for DrawMeadow, which paints both on the ground
                    // and upright. It ends at 1.05, just within the grass at 1.1.
                    auto inside = canvas.Inside(shore.Grown(1.05).OnGround());
                    const std::vector<Colour> petals = {White, Colour::Parse("#ffd84d"), Colour::Parse("#ff9fb2"),
                                                        Colour::Parse("#c9a2f5")};
                    DrawMeadow(canvas, shore.Bounds(1), grass, petals, seed);
                }
                auto ground = canvas.OnGround();
                canvas.Stroke(shore.Grown(1.0), {Light(grass, 0.55).Faded(0.8), 0.12});
            }};
}

/// A pond in the grass.
Drawing Pool(Members& m, Spot at) {
    // The room is flat, so the description has to list a pond after the land around it, or the
    // grass of that land covers it.
    const Shore shore = ReadShore(m, at, 0.4);
    const Colour water = m.Colour("colour", Colour::Parse("#53bfe3")),
                 bank = m.Colour("bank", Colour::Parse("#c79d68"));
    return {shore.Bounds(1), [=](Canvas& canvas) {
                auto ground = canvas.OnGround();
                canvas.Fill(shore.Grown(0.5), Light(bank, 0.3));
                canvas.Fill(shore.Grown(0.2), Dark(bank, 0.2));
                // The far bank stands over the water; at the near bank the water reaches the grass.
                auto inside = canvas.Inside(shore.Grown(0.2));
                // The water has the outline of the dark bank, moved 0.34 cells towards the viewer.
                // The clip cuts it at the near side, and at the far side a strip of the bank stays
                // bare.
                canvas.Fill(shore.Grown(0.2).Shifted({0.34, 0.34}), Paint(Dark(water, 0.1), Light(water, 0.18)));
                canvas.Stroke(shore.Grown(-0.1).Shifted({0.34, 0.34}), {White.Faded(0.7), 0.12});
                canvas.Stroke(shore.Grown(-0.8).Shifted({0.34, 0.34}), {White.Faded(0.28), 0.14, {1.4, 2.3}});
            }};
}

/// The bed of a brook, in short steps along its middle. It swells and narrows, and widens where it meets other water.
class Bed {
public:
    /// `open` says how many cells at the brook's beginning and at its end lie in a pond or the sea.
    Bed(const Points& through, double width, std::array<double, 2> open) {
        const std::size_t last = through.size() - 1;
        // Begins a hair behind the first place, so that the first step has a direction too.
        Point previous = through[0] - (through[1] - through[0]) * 0.001;
        for (std::size_t i = 0; i < last; ++i) {
            const Point a = through[i], b = through[i + 1];
            // Takes about six steps for each cell, as the banks are joined from these points by
            // straight lines.
            const int steps = std::max(2, int(6 * std::hypot(b.X - a.X, b.Y - a.Y)));
            for (int k = 0; k < steps; ++k) {
                const Point p =
                    OnCurve(through[i ? i - 1 : 0], a, b, through[std::min(i + 2, last)], double(k) / steps);
                const Point along = p - previous;
                const double size = std::max(1e-9, std::hypot(along.X, along.Y));
                // `Across` is the direction of flow after a quarter turn: a brook along +x gets
                // (0, 1). `Way` is the distance so far, since `Length` still gives the value of
                // the step before.
                _steps.push_back({p, Point{-along.Y, along.X} * (1 / size), Length() + size});
                previous = p;
            }
        }
        const auto flare = [](double cells, double reached) {
            return cells > 0 ? std::max(0.0, cells + 1.5 - reached) : 0;
        };
        // Needs a second loop, because the flare at the end is measured from the whole length. If
        // 2 cells are open at the beginning, the mouth starts near 3.5 and shrinks to 0 after 3.5
        // cells; with a width of 1.2 the half width there is about 0.6 * 1.7 = 1.02.
        for (Step& step : _steps) {
            const double mouth = flare(open[0], step.Way) + flare(open[1], Length() - step.Way);
            step.Half =
                width / 2 * (1 + 0.14 * std::sin(step.Way * 0.9) + 0.07 * std::sin(step.Way * 2.1) + 0.2 * mouth);
        }
    }

    double Length() const { return _steps.empty() ? 0 : _steps.back().Way; }
    /// Returns the place that lies `way` cells down the brook; `aside` is -1 at one bank and 1 at the other.
    Point At(double way, double aside) const {
        // Takes the first step at or beyond `way`. The search leaves out the last step, so a way
        // past the end gives that last step, and a negative one gives the first.
        const auto step = std::find_if(_steps.begin(), _steps.end() - 1, [&](const Step& s) { return s.Way >= way; });
        return step->Middle + step->Across * (step->Half * aside);
    }
    // Goes down one bank and back up the other, which makes one closed outline. `grown` widens it
    // on both sides; a range without steps gives an empty path.
    Path Stretch(double from, double to, double grown) const {
        Points left, right;
        for (const Step& step : _steps) {
            if (step.Way < from || step.Way > to) continue;
            left.push_back(step.Middle + step.Across * (step.Half + grown));
            right.push_back(step.Middle - step.Across * (step.Half + grown));
        }
        left.insert(left.end(), right.rbegin(), right.rend());
        return left.empty() ? Path() : Path(left);
    }

private:
    struct Step {
        Point Middle, Across;
        double Way, Half = 0;
    };
    std::vector<Step> _steps;
};

void DrawBrook(Canvas& canvas, const Bed& bed, Colour water, std::array<double, 2> open) {
    auto ground = canvas.OnGround();
    const Colour bank = Colour::Parse("#c79d68"), pebble = Colour::Parse("#c3c4d0");
    const double from = open[0], to = bed.Length() - open[1];
    canvas.Fill(bed.Stretch(from, to, 0.42), Light(bank, 0.4));
    canvas.Fill(bed.Stretch(from, to, 0.16), Dark(bank, 0.2));
    // With `open` {2, 1} the first round covers the whole brook, and the one at share 0.5 starts
    // at 1 and passes `to` by 0.5. The faint layers pile up towards the stretch with banks, where
    // the full colour follows.
    for (double share = 0; share < 1; share += 0.1)  // the water fades into the pond or the sea
        canvas.Fill(bed.Stretch(from * share, to + open[1] * (1 - share), 0), water.Faded(0.28));
    canvas.Fill(bed.Stretch(from - 0.3, to + 0.3, 0), water);
    Chance chance(std::uint64_t(bed.Length()));
    // A ripple reaches 0.9 cells further than `way`, so the loop stops a cell before the end.
    // Pebbles lie at 1.15 half widths, just outside the water.
    for (double way = from + 0.4; way < to - 1; way += chance.Between(0.5, 1.2)) {
        const double aside = chance.Between(-0.65, 0.65), side = chance.Below(2) ? 1.15 : -1.15;
        canvas.Stroke(
            Path::Smooth({bed.At(way, aside), bed.At(way + 0.4, aside + 0.1), bed.At(way + 0.9, aside)}, false),
            {White.Faded(chance.Between(0.3, 0.75)), 0.1});
        if (chance.Share() < 0.55)
            canvas.Draw(Path::Circle(bed.At(way, side), chance.Between(0.13, 0.3)), Paint(Light(pebble, 0.5), pebble),
                        {Edge(pebble), 0.06});
    }
}

/// Draws the waterfall where a brook ends at a cliff: the water falls `height` cells.
void DrawWaterfall(Canvas& canvas, const Bed& bed, Colour water, double height) {
    // Works in paper units, so it must run after DrawBrook has given up its ground guard.
    const auto lip = [&](double aside) {
        const Point p = bed.At(bed.Length(), aside);
        return OnPaper(p.X, p.Y);
    };
    const Point down{0, height * CellUp};
    canvas.Fill(Path({lip(-1), lip(1), lip(1.4) + down, lip(-1.4) + down}), Paint(water, Mix(water, White, 0.75)));
    Chance chance(7);
    for (double aside = -0.85; aside < 0.9; aside += 0.17) {
        const Point top = lip(aside), foot = lip(aside * 1.4) + down;
        // A streak takes 0.4 of the fall and starts within the first 0.55, so it ends above the
        // foot.
        const double start = chance.Between(0, 0.55);
        canvas.Stroke(Path({Between(top, foot, start), Between(top, foot, start + 0.4)}, false),
                      {White.Faded(0.65), 4});
        canvas.Fill(Path::Circle(top, chance.Between(3, 6)), White.Faded(0.85));
        canvas.Fill(Path::Circle(lip(aside * 2) + down * chance.Between(0.94, 1.04), chance.Between(12, 24)),
                    White.Faded(0.85));
    }
}

/// A footpath of worn earth, or a brook.
Drawing Trail(Members& m, Spot at) {
    const double width = m.Number("width", 1.2), fall = m.Number("fall", 0);
    const auto ends = m.Numbers("open", {0, 0});
    const std::array<double, 2> open{ends[0], ends[1]};
    const std::string kind = m.Text("kind", "earth");  // earth, brook
    if (kind != "earth" && kind != "brook") throw std::runtime_error(fmt::format("there is no trail of '{}'", kind));
    const Colour colour = m.Colour("colour", Colour::Parse(kind == "earth" ? "#e6c48e" : "#53bfe3"));
    Points through;
    for (const Json& p : m.Part("through"))
        through.push_back({at.X + p.at(0).get<double>(), at.Y + p.at(1).get<double>()});
    // `Bed` reads the first two places without a check of its own, so this one has to come first.
    if (through.size() < 2) throw std::runtime_error("'through' needs two places [x, y] or more");
    Room room{{1e9, 1e9, 0}, {-1e9, -1e9, 0}};
    for (Point p : through) room.Include({{p.X - width, p.Y - width, 0}, {p.X + width, p.Y + width, 0}});
    return {room, [=](Canvas& canvas) {
                if (kind == "brook") {
                    const Bed bed(through, width, open);
                    DrawBrook(canvas, bed, colour, open);
                    if (fall > 0) DrawWaterfall(canvas, bed, colour, fall);
                    return;
                }
                auto ground = canvas.OnGround();
                const Path line = Path::Smooth(through, false);
                // Three strokes follow one line: for a width of 1.2 a dark rim of 0.17 cells shows
                // on either side of the earth, and pale dashes run along the middle.
                canvas.Stroke(line, {Dark(colour, 0.16), width + 0.34});
                canvas.Stroke(line, {colour, width});
                canvas.Stroke(line, {Light(colour, 0.35).Faded(0.7), width * 0.4, {2.2, 1.4}});
            }};
}

/// A plate of any outline with corners at any height, such as broken concrete or a tilted piece of road.
Drawing Slab(Members& m, Spot at) {
    const Colour side = m.Colour("colour", Colour::Parse("#c9b8a4")), top = m.Colour("top", side);
    const Spot down{0, 0, -m.Number("thickness", 0.45)};
    std::vector<Spot> corners;
    Room room{{1e9, 1e9, 1e9}, {-1e9, -1e9, -1e9}};
    for (const Json& p : m.Part("outline")) {
        corners.push_back(at +
                          Spot{p.at(0).get<double>(), p.at(1).get<double>(), p.size() > 2 ? p[2].get<double>() : 0});
        // Takes in the underside of each corner too, so a plate with some thickness is not flat
        // and is sorted among the solids.
        room.Include({corners.back() + down, corners.back()});
    }
    if (corners.size() < 3) throw std::runtime_error("'outline' needs three places or more");
    return {room, [=](Canvas& canvas) {
                Points face;
                for (std::size_t i = 0; i < corners.size(); ++i) {
                    const Spot a = corners[i], b = corners[(i + 1) % corners.size()];
                    face.push_back(OnPaper(a));
                    // The corners have to run clockwise as seen on the paper. For (0,0), (2,0),
                    // (2,2), (0,2) the edges that start at (2,0) and (2,2) lead to the left and
                    // are drawn; these are the two near sides. The other order would pick the far
                    // ones.
                    if (OnPaper(b).X >= OnPaper(a).X) continue;  // an edge turned away from the viewer
                    canvas.Draw(Path({OnPaper(a), OnPaper(b), OnPaper(b + down), OnPaper(a + down)}),
                                std::abs(b.X - a.X) > std::abs(b.Y - a.Y) ? side : Dark(side, 0.22), {Edge(side), 2.4});
                }
                canvas.Draw(Path(face), top, {Edge(top), 2.4});
            }};
}

}  // namespace

// The keys are the names that FindShape looks for. The table is built at the first call and lives
// on, so references to it stay valid.
const Shapes& LandShapes() {
    static const Shapes All = {{"land", Land}, {"pool", Pool}, {"trail", Trail}, {"slab", Slab}};
    return All;
}

}  // namespace artkit
