/*
 * Draws plants, rocks, a mountain, logs, reeds and the jets of a fountain. Each shape function
 * reads its members at once and returns the room it fills and a lambda that paints later from
 * copies. Most lambdas paint a shadow first, then move the canvas to the foot with `Placed` and
 * draw round (0, 0) in paper units, where negative y is up. Dark outlines are often painted first
 * and wider, so that the fills leave only a rim of them. Chances start from a fixed seed, a size
 * or a member, so the same description gives the same picture.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "artkit/kit/chance.h"
#include "artkit/kit/shapes.h"

namespace artkit {

namespace {

// `Leaf` is only the default for trees and bushes, but `Bark` colours each trunk and the heads of
// the reeds, and no member changes it.
const Colour Leaf = Colour::Parse("#58b947"), Bark = Colour::Parse("#8d5a3a");

// Lies to the right of the foot: a radius of 20 and a reach of 0.45 move it by 9 units. Callers
// paint it before `Placed`, so they have to multiply the radius by the scale themselves.
void RoundShadow(Canvas& canvas, Point middle, double radius, double reach = 0.45) {
    canvas.Shadow(Path::Ellipse(middle + Point{radius * reach, radius * 0.06}, radius * 1.2, radius * 0.5));
}

// ---- leaves

struct Clump {
    Point Middle;
    double Radius;
};

/// Draws the leaves of a tree or bush: balls from back to front, with one outline round them all.
void DrawLeaves(Canvas& canvas, const std::vector<Clump>& clumps, Colour tint, std::uint64_t seed) {
    // All outlines come before all balls. A ball covers the outlines of its neighbours, so a rim
    // of about 2.2 units remains only round the whole; a single loop would draw lines between the
    // balls.
    for (const Clump& c : clumps) canvas.Fill(Path::Circle(c.Middle, c.Radius + 2.8), Edge(tint));
    Chance chance(seed);
    // Later balls cover earlier ones, so the order of the list decides which of them stand in
    // front.
    for (const Clump& c : clumps) {
        const double r = c.Radius;
        canvas.Fill(Path::Circle(c.Middle, r + 0.6), Paint(Light(tint, 0.1), Dark(tint, 0.24)));
        canvas.Fill(Path::Circle(c.Middle + Point{-0.1 * r, -0.13 * r}, r * 0.84),
                    Paint(Light(tint, 0.34), Dark(tint, 0.06)));
        canvas.Fill(Path::Ellipse(c.Middle + Point{-0.3 * r, -0.42 * r}, r * 0.38, r * 0.24, -0.4),
                    Light(tint, 0.72).Faded(0.55));
        // Draws single leaves on a ball of leaves: on its left they catch the light, on its right they are dark.
        for (int i = 0; i < int(r / 3); ++i) {
            // The square root spreads the leaves evenly over the disc instead of crowding them in
            // the middle. They lie between 0.22 and 0.89 of the radius, away from the rim.
            const double turn = chance.Between(0, 6.283), away = r * std::sqrt(chance.Between(0.05, 0.8));
            const Point p = c.Middle + Point{std::cos(turn), std::sin(turn)} * away;
            // Compares along the diagonal, so the upper left half of a ball is the lit one.
            const bool lit = p.X + p.Y < c.Middle.X + c.Middle.Y;
            Path leaf;
            leaf.Move(p).Bend(p + Point{2.4, -3}, p + Point{5, -0.6}).Bend(p + Point{2.6, 1.4}, p).Close();
            canvas.Fill(leaf, (lit ? Light(tint, 0.6) : Dark(tint, 0.3)).Faded(0.55));
        }
    }
}

// Spreads towards the ground: a width of 9 gives 17.1 units at the foot and about 7.6 at the top.
// The top is cut off straight, so leaves or branches have to be painted over it afterwards.
void DrawTrunk(Canvas& canvas, Point foot, double width, double height) {
    Path trunk;
    trunk.Move(foot + Point{-width * 0.95, 1})
        .Bend(foot + Point{-width * 0.45, -height * 0.2}, foot + Point{-width * 0.42, -height});
    trunk.Line(foot + Point{width * 0.42, -height})
        .Bend(foot + Point{width * 0.45, -height * 0.2}, foot + Point{width * 0.95, 1});
    trunk.Bend(foot + Point{0, width * 0.5}, foot + Point{-width * 0.95, 1}).Close();
    canvas.Draw(trunk, Paint(Light(Bark, 0.25), Dark(Bark, 0.22), Paint::Run::Right), {Edge(Bark), 2.8});
}

Drawing Tree(Members& m, Spot at) {
    const std::string kind = m.Text("kind", "round");  // round, tall, wide
    const Colour tint = m.Colour("colour", Leaf);
    const double size = m.Number("scale", 1);
    const bool hasFruit = m.Has("fruit");
    // The default only fills the variable; without the member, `hasFruit` keeps fruit from being
    // drawn.
    const Colour fruit = m.Colour("fruit", tint);
    // Middles and radii are paper units above the foot, before the scale. The balls are listed in
    // the order of painting. In each kind some reach below y -56, where the trunk ends, and hide
    // its top.
    static const std::map<std::string, std::vector<Clump>, std::less<>> Kinds = {
        {"round", {{{0, -92}, 24}, {{-21, -66}, 23}, {{23, -69}, 22}, {{1, -60}, 25}, {{-4, -80}, 22}}},
        {"tall",
         {{{2, -122}, 18},
          {{-13, -98}, 20},
          {{15, -96}, 20},
          {{-17, -70}, 21},
          {{18, -68}, 21},
          {{0, -62}, 22},
          {{0, -88}, 21}}},
        {"wide",
         {{{-6, -88}, 23},
          {{24, -83}, 21},
          {{-36, -66}, 20},
          {{40, -62}, 19},
          {{-16, -60}, 23},
          {{16, -58}, 24},
          {{0, -74}, 21}}}};
    auto clumps = Kinds.find(kind);
    // Checked while the description is read, so an unknown kind fails before anything is painted.
    if (clumps == Kinds.end()) throw std::runtime_error(fmt::format("there is no tree of kind '{}'", kind));
    return {
        {at - Spot{0.5, 0.5, 0}, at + Spot{0.5, 0.5, 3.6 * size}}, [=, all = clumps->second](Canvas& canvas) {
            const Point foot = OnPaper(at);
            RoundShadow(canvas, foot, (kind == "wide" ? 46 : 36) * size);
            auto placed = canvas.Placed(foot, size, size);
            DrawTrunk(canvas, {0, 0}, 9, 56);
            // The seed is the number of balls, so all trees of a kind carry the same pattern of
            // leaves.
            DrawLeaves(canvas, all, tint, all.size());
            if (!hasFruit) return;
            Chance chance(7);
            for (const Clump& c : all) {
                for (int i = 0; i < 3; ++i) {
                    // The range for y reaches further down than up, so the fruit hangs rather low
                    // on each ball. The fixed seed puts it at the same places on all trees of a
                    // kind.
                    const Point p = c.Middle + Point{chance.Between(-0.7, 0.7), chance.Between(-0.5, 0.75)} * c.Radius;
                    canvas.Draw(Path::Circle(p, 4.2), Paint(Light(fruit, 0.4), fruit), {Edge(fruit), 1.6});
                }
            }
        }};
}

Drawing Pine(Members& m, Spot at) {
    const Colour tint = m.Colour("colour", Colour::Parse("#2f9e6d"));
    const double size = m.Number("scale", 1);
    const bool hasSnow = m.Flag("snow", false);
    // Fewer than 2 or more than 6 layers are brought into this range, not refused. The room grows
    // with the number: 4 layers at scale 1 are 1.1 + 2.72 = 3.82 cells high.
    const int layers = std::clamp(m.Whole("layers", 4), 2, 6);
    return {{at - Spot{0.45, 0.45, 0}, at + Spot{0.45, 0.45, (1.1 + layers * 0.68) * size}}, [=](Canvas& canvas) {
                const Point foot = OnPaper(at);
                RoundShadow(canvas, foot, 30 * size);
                auto placed = canvas.Placed(foot, size, size);
                DrawTrunk(canvas, {0, 0}, 7, 26);
                for (int i = 0; i < layers; ++i) {
                    // Goes from the bottom up, and each layer hides the tip of the one below.
                    // Layer 0 has its hem at -16 and its tip at -56; layer 1 has them at -39 and
                    // -77, so they overlap by 17 units. Of 4 layers the top one has a radius of
                    // about 16 instead of 33.
                    const double t = double(i) / layers, r = 33 * (1 - t * 0.68), y = -16 - i * 23.0, high = 40 - i * 2;
                    // Each layer of a pine is a skirt of branches with a toothed hem.
                    Path skirt;
                    skirt.Move({0, y - high}).Bend({-r * 0.35, y - high * 0.45}, {-r, y});
                    constexpr int Teeth = 5;
                    for (int k = 0; k < Teeth; ++k) {
                        // The hem is cut into five equal pieces from -r to r, and each piece
                        // begins where the last one ended.
                        const double x0 = -r + 2 * r * k / Teeth, x1 = -r + 2 * r * (k + 1) / Teeth;
                        // A shallow arch that hangs 6 units lower in the middle. It gives exactly
                        // `y` at both ends, where it meets the slanting sides of the skirt.
                        auto hem = [&](double x) { return y + 6 * (1 - (x / r) * (x / r)); };
                        // The control point lies 6 units below the hem, which makes each tooth
                        // bulge downwards.
                        skirt.Bend({(x0 + x1) / 2, hem((x0 + x1) / 2) + 6}, {x1, hem(x1)});
                    }
                    skirt.Bend({r * 0.35, y - high * 0.45}, {0, y - high}).Close();
                    canvas.Fill(skirt, Paint(Light(tint, 0.34 - t * 0.04), Dark(tint, 0.22), Paint::Run::Right));
                    {
                        // Keeps the gleam, the shade at the hem and the snow within the layer. The
                        // guard ends before the outline is drawn, or the clip would cut off the
                        // outer half of that line.
                        auto inside = canvas.Inside(skirt);
                        Path gleam;
                        gleam.Move({-2, y - high * 0.9})
                            .Bend({-r * 0.3, y - high * 0.4}, {-r * 0.74, y - 1})
                            .Line({-r * 0.4, y + 2})
                            .Bend({-r * 0.16, y - high * 0.4}, {-2, y - high * 0.9})
                            .Close();
                        canvas.Fill(gleam, Light(tint, 0.7).Faded(0.35));
                        canvas.Fill(Path::Ellipse({0, y + 9}, r, 9), Dark(tint, 0.5).Faded(0.28));
                        if (hasSnow)
                            canvas.Fill(Path::Ellipse({-2, y - high}, r * 0.62, high * 0.52), Colour::Parse("#f6fbff"));
                    }
                    canvas.Stroke(skirt, {Edge(tint), 2.8});
                }
            }};
}

Drawing Bush(Members& m, Spot at) {
    const Colour tint = m.Colour("colour", Leaf);
    const double size = m.Number("scale", 1);
    const bool hasFlowers = m.Has("flowers");
    const Colour flowers = m.Colour("flowers", tint);
    return {{at - Spot{0.4, 0.4, 0}, at + Spot{0.4, 0.4, 0.9 * size}}, [=](Canvas& canvas) {
                const Point foot = OnPaper(at);
                RoundShadow(canvas, foot, 24 * size, 0.3);
                auto placed = canvas.Placed(foot, size, size);
                // The upper ball comes first, so that the three low ones stand before it. The seed
                // is fixed, and bushes differ only by colour, scale and flowers.
                DrawLeaves(canvas, {{{2, -22}, 14}, {{-14, -12}, 12}, {{15, -12}, 12}, {{0, -10}, 13}}, tint, 5);
                if (!hasFlowers) return;
                // The places are fixed to suit the four balls above; whoever moves the balls has
                // to move the flowers too.
                for (Point p : Points{{-16, -15}, {-5, -27}, {8, -21}, {17, -13}, {-4, -11}, {6, -7}}) {
                    canvas.Draw(Path::Circle(p, 3.4), Light(flowers, 0.2), {Edge(flowers).Faded(0.6), 1.3});
                    canvas.Fill(Path::Circle(p, 1.2), Colour::Parse("#fff3b0"));
                }
            }};
}

Drawing Hedge(Members& m, Spot at) {
    const auto size = m.Numbers("size", {2, 0.5, 0.7});
    const Colour tint = m.Colour("colour", Colour::Parse("#4fae4a"));
    const bool hasFlowers = m.Has("flowers");
    const Colour flowers = m.Colour("flowers", tint);
    const Spot to = at + Spot{size[0], size[1], size[2]};
    // The room starts at `at` and does not lie round it: here `at` is the far corner, unlike for
    // the plants that stand in the middle of their place.
    return {{at, to}, [=](Canvas& canvas) {
                canvas.CastShadow({at,
                                   {to.X, at.Y, 0},
                                   {to.X, to.Y, 0},
                                   {at.X, to.Y, 0},
                                   {at.X, at.Y, to.Z},
                                   {to.X, at.Y, to.Z},
                                   to,
                                   {at.X, to.Y, to.Z}},
                                  0.9);
                // The corners of the top: `a` is left, `b` is nearest to the viewer, `c` is right
                // and `d` is at the back.
                const Point a = OnPaper(at.X, to.Y, to.Z), b = OnPaper(to), c = OnPaper(to.X, at.Y, to.Z),
                            d = OnPaper(at.X, at.Y, to.Z);
                const Point down{0, size[2] * CellUp};
                // The silhouette of the whole box; the near corner `b` lies within it and is left
                // out.
                const Points outline{a, d, c, c + down, b + down, a + down};
                // Half of this line, 4.5 units, lies outside the box. The faces are painted over
                // it with lines of their own that reach out 2 units, so a dark rim of 2.5 remains.
                canvas.Stroke(Path(outline), {Edge(tint), 9});
                for (auto [face, paint] :
                     {std::pair{Path({a, b, b + down, a + down}), Paint(Light(tint, 0.16), Dark(tint, 0.1))},
                      {Path({b, c, c + down, b + down}), Paint(Dark(tint, 0.12), Dark(tint, 0.3))},
                      {Path({a, b, c, d}), Paint(Light(tint, 0.45), Light(tint, 0.3))}}) {
                    // Each face is outlined in its own colour, which softens the edges between the
                    // faces instead of drawing dark lines there.
                    canvas.Draw(face, paint, {paint.From, 4});
                }
                // The seed comes from length and depth, so hedges of equal size look alike: 2 by
                // 0.5 cells give 20.
                Chance chance(std::uint64_t(size[0] * 10 + size[1]));
                // Scatters leaves over the slanted face that starts at `o` and is spanned by `u`
                // and `v`.
                auto leaves = [&](Point o, Point u, Point v, Colour colour, int count) {
                    for (int i = 0; i < count; ++i)
                        canvas.Fill(Path::Ellipse(o + u * chance.Share() + v * chance.Share(), 3.4, 2.2, -0.5),
                                    colour.Faded(0.6));
                };
                // The numbers grow with the size. The default 2 by 0.5 by 0.7 makes this 22.5, so
                // each pass over a side paints 15 leaves, and the top gets 20.
                const double area = (size[0] + size[1]) * 9;
                leaves(a, b - a, down, Light(tint, 0.5), int(area * size[2]));
                leaves(a, b - a, down, Dark(tint, 0.3), int(area * size[2]));
                leaves(b, c - b, down, Dark(tint, 0.42), int(area * size[2]));
                leaves(d, c - d, a - d, Light(tint, 0.75), int(size[0] * size[1] * 20));
                if (!hasFlowers) return;
                for (int i = 0; i < int(area * 0.8); ++i) {
                    // Two flowers of three go to the left side and each third one to the top. The
                    // right side, which lies in shade, gets none. The factor 0.8 keeps flowers off
                    // the ground.
                    const Point p = i % 3 ? a + (b - a) * chance.Share() + down * chance.Between(0, 0.8)
                                          : d + (c - d) * chance.Share() + (a - d) * chance.Share();
                    canvas.Draw(Path::Circle(p, 3), Light(flowers, 0.25), {Edge(flowers).Faded(0.5), 1.2});
                }
            }};
}

/// Draws a cushion of moss on a rock's shoulder, darker than any meadow and outlined, or it would look like a hole.
void DrawMoss(Canvas& canvas) {
    // The points only fit the rock drawn by Rock, so this has to be called while the canvas is
    // still placed at its foot.
    const Colour moss = Colour::Parse("#5c8f4a");
    const Points cushion{{-19, -21}, {-13, -28}, {-6, -32}, {3, -30},   {6, -26},
                         {1, -23},   {-3, -24},  {-6, -18}, {-11, -20}, {-15, -15}};
    canvas.Draw(Path::Smooth(cushion, true), Paint(Light(moss, 0.2), Dark(moss, 0.15)), {Edge(moss), 2});
    for (Point p : Points{{-13, -24}, {-7, -28}, {-7, -23}, {0, -27}})
        canvas.Fill(Path::Circle(p, 1.2), Light(moss, 0.65));
}

Drawing Rock(Members& m, Spot at) {
    const Colour tint = m.Colour("colour", Colour::Parse("#aeb4c6"));
    const double size = m.Number("scale", 1);
    const bool hasMoss = m.Flag("moss", false);
    return {{at - Spot{0.45, 0.45, 0}, at + Spot{0.45, 0.45, 0.9 * size}}, [=](Canvas& canvas) {
                const Point foot = OnPaper(at);
                RoundShadow(canvas, foot, 25 * size, 0.35);
                auto placed = canvas.Placed(foot, size, size);
                // Both halves share the points (-6, -32), (3, -14) and (-2, 6), so they meet
                // without a gap along the ridge between light and shade. A change to one of these
                // has to be made in both lists.
                const Points left{{-25, -3}, {-20, -21}, {-6, -32}, {3, -14}, {-2, 6}, {-16, 5}},
                    right{{-6, -32}, {11, -28}, {24, -13}, {25, 1}, {12, 7}, {-2, 6}, {3, -14}};
                // The outline of both halves together, painted first: the fills cover its inner
                // half and leave 3 units outside.
                canvas.Stroke(
                    Path({{-25, -3}, {-20, -21}, {-6, -32}, {11, -28}, {24, -13}, {25, 1}, {12, 7}, {-2, 6}, {-16, 5}}),
                    {Edge(tint), 6});
                canvas.Fill(Path(left), Paint(Light(tint, 0.5), tint));
                canvas.Fill(Path(right), Paint(tint, Dark(tint, 0.25)));
                // Lightens the part of the right half that faces up, and so makes a top out of its
                // upper points.
                canvas.Fill(Path({{-6, -32}, {11, -28}, {15, -20}, {3, -14}}), Light(tint, 0.35));
                canvas.Stroke(Path({{-20, -21}, {-6, -32}, {11, -28}}, false), {White.Faded(0.6), 2});
                canvas.Stroke(Path({{10, -8}, {15, -3}, {13, 2}}, false), {Dark(tint, 0.4).Faded(0.6), 1.8});
                // Comes last, so that the moss also covers the light line along the upper edge.
                if (hasMoss) DrawMoss(canvas);
            }};
}

/// A mountain with snow on its top; "at" is the middle of its foot.
Drawing Mountain(Members& m, Spot at) {
    const double radius = m.Number("radius", 5), height = m.Number("height", 8);
    const Colour rock = m.Colour("colour", Colour::Parse("#a8a0b4")), foot = m.Colour("foot", Colour::Parse("#7fae62"));
    const auto seed = std::uint64_t(m.Whole("seed", 1));
    return {
        {at - Spot{radius, radius, 0}, at + Spot{radius, radius, height}}, [=](Canvas& canvas) {
            auto placed = canvas.Placed(OnPaper(at));
            // A circle on the ground becomes an ellipse on the paper. Its widest points lie on the
            // diagonals of the cells, which gives the factor 1.41421356, the square root of 2.
            const double w = radius * 1.41421356 * CellRight, d = radius * 1.41421356 * CellDown, h = height * CellUp;
            // The slopes and the pines draw from this one sequence, so a change to the number of
            // steps in a slope also moves the pines.
            Chance chance(seed);
            // Returns a line from the mountain's peak down to a place at its foot, with ledges.
            auto slope = [&](Point to, int steps, double rough) {
                // Begins exactly at the peak and ends exactly at `to`; only the points between are
                // shaken. That keeps the faces closed at the top and at the foot.
                Points line{{0, -h}};
                for (int i = 1; i < steps; ++i) {
                    const double t = double(i) / steps;
                    // The power lets x run ahead of the height: halfway down the line is already
                    // at 0.55 of its width, so the slope bulges a little. `rough` is a share of
                    // the mountain's half width, and the shaking in y is half as strong.
                    line.push_back(Point{to.X * std::pow(t, 0.86), -h + (to.Y + h) * t} +
                                   Point{chance.Between(-1, 1), chance.Between(-0.5, 0.5)} * (rough * w));
                }
                line.push_back(to);
                return line;
            };
            auto face = [&](const Points& one, const Points& other) {
                // Both lines run from the peak down, so the second is added backwards to close the
                // outline.
                Points corners = one;
                corners.insert(corners.end(), other.rbegin(), other.rend());
                return Path(corners);
            };
            // The four lines part the mountain into three faces. Neighbouring faces use the same
            // line, so their ragged edges fit together exactly.
            const Points left = slope({-w, 0}, 7, 0.05), right = slope({w, 0}, 7, 0.05),
                         ridge = slope({w * 0.12, d}, 8, 0.05), rib = slope({-w * 0.52, d * 0.8}, 7, 0.05);
            const Path all = face(left, right);
            Path base = Path::Ellipse({0, 0}, w, d);
            // The ground plate comes first; the faces hide its far part, and its near rim shows
            // below them.
            canvas.Draw(base, Dark(foot, 0.1), {Edge(rock), 3});
            canvas.Draw(face(left, rib), Paint(Light(rock, 0.42), Mix(rock, foot, 0.45)), {Edge(rock).Faded(0.5), 2});
            canvas.Draw(face(rib, ridge), Paint(Light(rock, 0.22), Mix(rock, foot, 0.5)), {Edge(rock).Faded(0.5), 2});
            canvas.Draw(face(ridge, right), Paint(Dark(rock, 0.1), Mix(Dark(rock, 0.24), foot, 0.35)),
                        {Edge(rock).Faded(0.5), 2});
            // Draws snow on the upper part of one side of the mountain, with a ragged hem.
            auto snow = [&](const Points& one, const Points& other, Colour tint) {
                // The cap takes the first three points of each line, so each slope needs that
                // many. With 7 steps the third point lies at 2/7 of the way down, with 8 steps at
                // a quarter.
                constexpr std::size_t Low = 3;
                Points cap(one.begin(), one.begin() + Low);
                const Point a = one[Low - 1], b = other[Low - 1];
                for (double t : {0.16, 0.34, 0.5, 0.68, 0.84})
                    cap.push_back(Between(a, b, t) + Point{0, (int(t * 10) % 2 ? -0.02 : 0.075) * h});
                // Climbs back up the other line to the peak, which closes the cap.
                for (std::size_t i = Low; i > 0; --i) cap.push_back(other[i - 1]);
                canvas.Fill(Path(cap), tint);
            };
            snow(left, rib, White);
            snow(rib, ridge, Colour::Parse("#eef6ff"));
            snow(ridge, right, Colour::Parse("#c4d4ec"));
            // Only the two outer lines get a strong outline, after the snow, so that it runs on to
            // the peak.
            canvas.Stroke(Path(left, false), {Edge(rock), 3.4});
            canvas.Stroke(Path(right, false), {Edge(rock), 3.4});
            for (int i = 0; i < int(radius * 7); ++i) {  // draws low pines round the mountain's foot
                // An angle from 0.15 to 3 has a positive sine, so the pines stand on the near half
                // of the foot only. They keep to its outer part, from 0.72 of the radius on.
                const double turn = chance.Between(0.15, 3), r = chance.Between(0.72, 1);
                const Point p{std::cos(turn) * w * r, std::sin(turn) * d * r};
                const double s = chance.Between(5, 9);
                canvas.Draw(Path({p + Point{0, -2.6 * s}, p + Point{s, 0}, p + Point{-s, 0}}),
                            Paint(Colour::Parse("#58a878"), Colour::Parse("#3f8f6c"), Paint::Run::Right),
                            {Colour::Parse("#2f5f54"), 1.6});
            }
        }};
}

/// A felled trunk, or a stack of them.
Drawing Logs(Members& m, Spot at) {
    const double length = m.Number("length", 1.6);
    const int count = std::clamp(m.Whole("count", 3), 1, 6);
    const Colour bark = m.Colour("colour", Colour::Parse("#a06a45"));
    return {{at, at + Spot{length, 1.1, 0.9}}, [=](Canvas& canvas) {
                const double r = 0.24;
                // The lowest row: 3 logs lie as 2 and 1, 4 as 3 and 1, and 6 as 3, 2 and 1.
                const int bottom = count > 3 ? 3 : std::min(count, 2);
                canvas.CastShadow(
                    {at, at + Spot{length, 0, 0}, at + Spot{length, bottom * 2 * r, 0}, at + Spot{0, bottom * 2 * r, 0},
                     at + Spot{length, r * 2, 0.6}, at + Spot{0, r * 2, 0.6}},
                    0.9);
                int left = count;
                for (int row = 0; left > 0; ++row) {
                    // Each row holds one log fewer than the row below. `left` counts over all rows
                    // and ends both loops, so the top row may stay short.
                    for (int i = 0; i < std::max(1, bottom - row) && left > 0; ++i, --left) {
                        // A higher row is moved sideways by one radius and lies in the gaps. It
                        // rises by 1.7 radii, close to the square root of 3 at which round logs
                        // touch.
                        const Spot start = at + Spot{0, r + i * 2 * r + row * r, r + row * r * 1.7};
                        const Point a = OnPaper(start), b = OnPaper(start + Spot{length, 0, 0});
                        const double w = r * 70;
                        canvas.Stroke(Path({a, b}, false), {Edge(bark), w + 5});
                        canvas.Stroke(Path({a, b}, false), {bark, w});
                        canvas.Stroke(Path({a + Point{1, -w * 0.24}, b + Point{-2, -w * 0.24}}, false),
                                      {Light(bark, 0.4), w * 0.28});
                        // The cut face is drawn at the end `b`, the one turned towards the viewer,
                        // after the strokes of the bark so that it covers their ends.
                        canvas.Draw(Path::Ellipse(b, w * 0.4, w * 0.52, -0.1),
                                    Paint(Colour::Parse("#f5d6a4"), Colour::Parse("#dcae74")), {Edge(bark), 2.2});
                        canvas.Stroke(Path::Ellipse(b, w * 0.2, w * 0.27, -0.1), {Colour::Parse("#b98350"), 1.6});
                    }
                }
            }};
}

Drawing Reeds(Members& m, Spot at) {
    const Colour tint = m.Colour("colour", Colour::Parse("#74b84c"));
    const double size = m.Number("scale", 1);
    const bool hasHeads = m.Flag("heads", true);
    return {{at - Spot{0.4, 0.4, 0}, at + Spot{0.4, 0.4, 1.3 * size}}, [=](Canvas& canvas) {
                const Point foot = OnPaper(at);
                RoundShadow(canvas, foot, 15 * size, 0.3);
                auto placed = canvas.Placed(foot, size, size);
                Chance chance(3);
                for (int i = 0; i < 11; ++i) {
                    // 7 and 11 have no common factor, so the 11 blades take 11 different places
                    // from -15.5 to 15.5, in mixed order: the first three stand at -15.5, 6.2 and
                    // -6.2. Neighbours thus overlap without a pattern.
                    const double x = (i * 7 % 11 - 5) * 3.1, lean = x * 0.35 + chance.Between(-3, 3),
                                 high = chance.Between(26, 42) - std::abs(x) * 0.5;
                    Path blade;
                    blade.Move({x - 2, 2})
                        .Bend({x, -high * 0.6}, {x + lean, -high})
                        .Bend({x + 3, -high * 0.5}, {x + 2.2, 2})
                        .Close();
                    canvas.Draw(blade, Paint(Light(tint, 0.3), Dark(tint, 0.12)), {Edge(tint), 1.8});
                    // The blades 0, 3, 6 and 9 carry a head; the others end here.
                    if (!hasHeads || i % 3) continue;
                    canvas.Stroke(Path({{x, 0}, {x + lean * 0.6, -high - 8}}, false), {Dark(tint, 0.2), 1.8});
                    canvas.Stroke(Path({{x + lean * 0.6, -high - 8}, {x + lean * 0.6, -high - 16}}, false),
                                  {Edge(Bark), 7});
                    canvas.Stroke(Path({{x + lean * 0.6, -high - 8}, {x + lean * 0.6, -high - 16}}, false), {Bark, 4});
                }
            }};
}

/// The jets of a fountain.
Drawing Jets(Members& m, Spot at) {
    const double radius = m.Number("radius", 0.8), height = m.Number("height", 0.8), drop = m.Number("drop", 0.5);
    const int count = std::clamp(m.Whole("count", 6), 1, 16);
    // The room is just a thin column above `at`, though the jets reach `radius` cells out. The
    // sorting from back to front sees only this column.
    return {{at - Spot{0.1, 0.1, 0}, at + Spot{0.1, 0.1, height}}, [=](Canvas& canvas) {
                const Point top = OnPaper(at);
                for (int i = 0; i < count; ++i) {
                    // Starts half a step round, so that 6 jets leave at 30, 90, 150 degrees and so
                    // on.
                    const double turn = (i + 0.5) * 6.2832 / count;
                    const Point end = OnPaper(at + Spot{std::cos(turn) * radius, std::sin(turn) * radius, -drop});
                    Path arc;
                    // Both control points are lifted by the same amount above the straight line
                    // from top to end, which makes an arc. The water lands `drop` cells below its
                    // start.
                    arc.Move(top).Curve(Between(top, end, 0.25) - Point{0, height * 40},
                                        Between(top, end, 0.8) - Point{0, height * 40}, end);
                    canvas.Stroke(arc, {Colour::Parse("#6cc9ea"), 5.4});
                    canvas.Stroke(arc, {Colour::Parse("#e9fbff"), 3});
                    canvas.Stroke(Path::Ellipse(end, 7, 3.4), {White.Faded(0.8), 1.6});
                }
                canvas.Fill(Path::Ellipse(top - Point{0, 4}, 4, 9), Colour::Parse("#f4fdff"));
            }};
}

}  // namespace

// FindShape matches these keys with the names of the parts. It asks this table after the solids
// and the work shapes, so a name used there as well would hide the one here.
const Shapes& NatureShapes() {
    static const Shapes All = {{"tree", Tree},   {"pine", Pine},   {"bush", Bush},
                               {"hedge", Hedge}, {"rock", Rock},   {"mountain", Mountain},
                               {"logs", Logs},   {"reeds", Reeds}, {"jets", Jets}};
    return All;
}

}  // namespace artkit
