/*
 * Turns descriptions of solid things, from houses and drums to fences and sails, into drawings on
 * paper. Each reader takes its settings from the description first, then returns the room that the
 * shape fills together with a lambda that paints it. The lambda keeps its own copies of the
 * settings, because it runs after the reader has returned. Painting goes from back to front: cast
 * shadows come first, then bodies, then details and outlines, so changing the order of the calls
 * changes what covers what. A table at the end ties the words used in descriptions to the readers.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "artkit/kit/chance.h"
#include "artkit/kit/roofs.h"
#include "artkit/kit/shapes.h"
#include "artkit/kit/symbols.h"
#include "artkit/kit/walls.h"

namespace artkit {

namespace {

// Lists the four corners of the foot first and then the four of the top, each four going round in
// the same order. House appends the points of its roof to this list before it casts the shadow.
std::vector<Spot> Corners(Spot a, Spot b) {
    return {{a.X, a.Y, a.Z}, {b.X, a.Y, a.Z}, {b.X, b.Y, a.Z}, {a.X, b.Y, a.Z},
            {a.X, a.Y, b.Z}, {b.X, a.Y, b.Z}, {b.X, b.Y, b.Z}, {a.X, b.Y, b.Z}};
}

/// Draws a dark rim round a solid's foot, where no light reaches between the solid and the ground.
void Contact(Canvas& canvas, Spot a, Spot b) {
    // A solid that stands higher than 0.05, such as a box on top of another, gets no rim, since it
    // doesn't touch the ground.
    if (a.Z > 0.05) return;
    // The rim reaches 0.1 beyond the foot on all four sides. The solid is painted later and covers
    // the middle, so just this margin stays in view.
    const double g = 0.1;
    canvas.Shadow(Path({OnPaper(a.X - g, a.Y - g), OnPaper(b.X + g, a.Y - g), OnPaper(b.X + g, b.Y + g),
                        OnPaper(a.X - g, b.Y + g)}),
                  1);
}

/// A house: walls with their details, and a roof. Most buildings are made of one or two of these.
Drawing House(Members& m, Spot at) {
    const auto size = m.Numbers("size", {3, 3, 2});
    // X grows towards the lower right and Y towards the lower left, so `at` is the back corner and
    // the edge at `to.X`, `to.Y` is nearest to the viewer. Only the two walls that meet at that
    // edge are drawn.
    const Spot to = at + Spot{size[0], size[1], size[2]};
    // `top` shows only on a house without a roof; with one, the roof has its own colours and this
    // one is read but not painted.
    const Colour colour = m.Colour("colour", Colour::Parse("#fff0d0")), top = m.Colour("top", Light(colour, 0.3));
    const std::string texture = m.Text("texture", "");
    const auto left = ReadDetails(m.Part("left")), right = ReadDetails(m.Part("right"));
    const bool hasPlinth = m.Has("plinth");
    const Colour plinth = m.Colour("plinth", colour);
    std::optional<Roof> roof;
    if (const Json& described = m.Part("roof"); !described.is_null()) roof = Roof::Read(described, colour);
    // The room reaches up to the roof's top, chimneys included: walls of 2 on the ground with a
    // roof of 1.4 and a chimney give 2 + 1.4 + 0.5 = 3.9. Sideways it ends at the walls, so the
    // roof's overhang is not counted.
    const double high = to.Z + (roof ? roof->Top() : 0);
    return {
        {at, {to.X, to.Y, high}}, [=](Canvas& canvas) {
            std::vector<Spot> corners = Corners(at, to);
            if (roof && roof->Kind == "gable") {
                // These are the two ends of the ridge. With AlongY the ridge lies at the middle of
                // X and runs from `at.Y` to `to.Y`; otherwise it lies at the middle of Y and runs
                // from `at.X` to `to.X`.
                const Spot a = roof->AlongY ? Spot{(at.X + to.X) / 2, at.Y, to.Z + roof->Height}
                                            : Spot{at.X, (at.Y + to.Y) / 2, to.Z + roof->Height};
                corners.push_back(a);
                corners.push_back(roof->AlongY ? Spot{a.X, to.Y, a.Z} : Spot{to.X, a.Y, a.Z});
            } else if (roof && roof->Kind == "hip") {
                // A hip roof adds a single peak over the middle of the house to the shadow. The
                // other kinds add nothing, so their shadow is that of the walls alone.
                corners.push_back({(at.X + to.X) / 2, (at.Y + to.Y) / 2, to.Z + roof->Height});
            }
            canvas.CastShadow(corners);
            Contact(canvas, at, to);
            // The left wall lies along X and is size[0] wide; the right one starts at the front
            // edge, lies along Y and is size[1] wide. Below, walls[0] takes the "left" details and
            // walls[1] the "right" ones, so the order matters.
            const Wall walls[2] = {{{at.X, to.Y, at.Z}, true, size[0], size[2]},
                                   {{to.X, to.Y, at.Z}, false, size[1], size[2]}};
            for (const Wall& wall : walls) DrawWall(canvas, wall, colour, texture);
            // A light line down the front edge, where the two walls meet.
            canvas.Stroke(Path({OnPaper(to.X, to.Y, at.Z), OnPaper(to)}, false), {Light(colour, 0.7).Faded(0.7), 2});
            if (hasPlinth) {
                for (const Wall& wall : walls) {
                    // The plinth stands out by 0.07, so both its faces must be longer by 0.07 at
                    // the front edge to meet there. That edge is the far end of the left wall but
                    // the start of the right wall, hence `r` grows on one and `l` drops below 0 on
                    // the other.
                    const double out = 0.07, h = 0.2, l = wall.IsLeft ? 0 : -out,
                                 r = wall.Width + (wall.IsLeft ? out : 0);
                    // The narrow ledge on top of the plinth runs from the wall's surface out to
                    // its front, at height 0.2. The front face follows and meets it at that
                    // height.
                    canvas.Draw(Path({wall.At(l, h), wall.At(r, h), wall.At(r, h, out), wall.At(l, h, out)}),
                                Light(plinth, 0.5), {Edge(plinth).Faded(0.7), 1.4});
                    canvas.Draw(wall.Panel(l, 0, r, h, out), wall.Lit(plinth), {Edge(plinth), 2});
                }
            }
            if (!roof) {
                // Without a roof the house is closed by a plain lid at the height of the walls.
                canvas.Draw(Path({OnPaper(at.X, at.Y, to.Z), OnPaper(to.X, at.Y, to.Z), OnPaper(to),
                                  OnPaper(at.X, to.Y, to.Z)}),
                            Paint(Light(top, 0.15), top), {Edge(colour), 2.8});
                // The light line follows only the two front edges of the lid, which meet at `to`.
                canvas.Stroke(Path({OnPaper(at.X, to.Y, to.Z), OnPaper(to), OnPaper(to.X, at.Y, to.Z)}, false),
                              {Light(top, 0.75).Faded(0.8), 2.4});
            } else if (roof->Kind != "flat") {
                // Darkens the top of the walls, where the eaves keep the sun off.
                for (const Wall& wall : walls) {
                    // With AlongY the ridge ends above the left wall, so that wall carries the
                    // gable and gets no shade, while the right wall lies under the eaves. Without
                    // AlongY it is the other way round.
                    if (roof->Kind == "gable" && wall.IsLeft == roof->AlongY)
                        continue;  // on this side the wall goes on into the gable
                    canvas.Fill(wall.Panel(0, size[2] - 0.45, wall.Width, size[2]),
                                Paint(Shade.Faded(0.3), Shade.Faded(0)));
                }
            }
            // The roof is drawn after the details of the walls, since its eaves cover what lies behind them.
            for (const Detail& detail : left) detail(canvas, walls[0]);
            for (const Detail& detail : right) detail(canvas, walls[1]);
            if (roof) roof->Draw(canvas, at, to);
        }};
}

// A plain block whose room is exactly its size. The shadow and the dark rim come before the block,
// which then covers the parts of them that lie under it.
Drawing Box(Members& m, Spot at) {
    const auto size = m.Numbers("size", {1, 1, 1});
    const Spot to = at + Spot{size[0], size[1], size[2]};
    const Colour colour = m.Colour("colour", Colour::Parse("#d9c7a5")), top = m.Colour("top", Light(colour, 0.4));
    return {{at, to}, [=](Canvas& canvas) {
                canvas.CastShadow(Corners(at, to));
                Contact(canvas, at, to);
                DrawBox(canvas, at, to, colour, top);
            }};
}

// ---- round things: they stand on the middle of their foot

constexpr double RoundRight = 1.41421356 * CellRight,
                 RoundDown = 1.41421356 * CellDown;  // half axes of a circle of radius 1, as it lies on the ground

// A circle on the ground becomes an ellipse on paper. Its rightmost point lies between X and minus
// Y, at (0.707, -0.707) for radius 1, and both shares move it to the right: together 1.414 cells,
// which is the factor in RoundRight.
Path Disc(Spot middle, double radius) {
    return Path::Ellipse(OnPaper(middle), radius * RoundRight, radius * RoundDown);
}

/// Returns the front half of a ring round a round wall, which the viewer sees.
Path FrontRing(Spot middle, double radius) {
    const Point c = OnPaper(middle);
    // One cubic curve replaces half an ellipse. Halfway along, it reaches 3/4 of the depth of its
    // two control points, so they lie 4/3 as deep as the ring should go.
    const double w = radius * RoundRight, d = radius * RoundDown * 4 / 3;
    Path path;
    return path.Move({c.X - w, c.Y}).Curve({c.X - w, c.Y + d}, {c.X + w, c.Y + d}, {c.X + w, c.Y});
}

// Casts the shadow of a drum or a cone's stump by giving it corners, since CastShadow takes
// points. Drum passes its real measures, Ball those of a smaller drum.
void ShadowOfRound(Canvas& canvas, Spot foot, double radius, double height, double topRadius) {
    std::vector<Spot> corners;
    // Twelve steps of 0.5236, a twelfth of a full turn each, give 24 points: one on the foot's
    // ring and one on the top's ring for each direction.
    for (int i = 0; i < 12; ++i) {
        const double x = std::cos(i * 0.5236), y = std::sin(i * 0.5236);
        corners.push_back({foot.X + x * radius, foot.Y + y * radius, foot.Z});
        corners.push_back({foot.X + x * topRadius, foot.Y + y * topRadius, foot.Z + height});
    }
    canvas.CastShadow(corners);
    // This is the round counterpart of Contact: a disc 0.1 wider than the foot, and only for
    // things near the ground.
    if (foot.Z < 0.05) canvas.Shadow(Disc(foot, radius + 0.1));
}

/// Returns the visible side of a round wall between two rings of different size.
Path Mantle(Spot foot, double r0, double r1, double height) {
    const Point a = OnPaper(foot), b = OnPaper(foot + Spot{0, 0, height});
    const double k = 4 / 3.0;  // makes one curve of half an ellipse
    Path path;
    // The outline goes down the left side, along the front of the lower ring, up the right side
    // and back along the front of the upper ring. The top itself is therefore left out, and Drum
    // paints it as a separate disc.
    path.Move({b.X - r1 * RoundRight, b.Y}).Line({a.X - r0 * RoundRight, a.Y});
    path.Curve({a.X - r0 * RoundRight, a.Y + r0 * RoundDown * k}, {a.X + r0 * RoundRight, a.Y + r0 * RoundDown * k},
               {a.X + r0 * RoundRight, a.Y});
    path.Line({b.X + r1 * RoundRight, b.Y});
    return path
        .Curve({b.X + r1 * RoundRight, b.Y + r1 * RoundDown * k}, {b.X - r1 * RoundRight, b.Y + r1 * RoundDown * k},
               {b.X - r1 * RoundRight, b.Y})
        .Close();
}

// A round tower, well, parasol or column: a wall that may narrow or widen upwards, with optional
// bands, windows and a cap. It is painted from the wall to the windows, then the top disc, then
// the cap, which covers the disc.
Drawing Drum(Members& m, Spot at) {
    const double radius = m.Number("radius", 0.6), height = m.Number("height", 2),
                 upper = m.Number("upperRadius", radius);
    const Colour colour = m.Colour("colour", Colour::Parse("#dfe9f0")), top = m.Colour("top", Light(colour, 0.4));
    const int bands = m.Whole("bands", 0);
    const std::string cap = m.Text("cap", "");  // cone, dome, water or none
    const Colour capColour = m.Colour("capColour", Colour::Parse("#e8604c"));
    const double capHeight = m.Number("capHeight", radius);
    const double rim = m.Number("rim", 0.16);
    const bool isStriped = m.Flag("striped", false);  // for the cap of a parasol
    const Colour glass = m.Colour("glass", Colour::Parse("#ffe9a3"));
    std::vector<double> windows;  // the windows' heights; they go round the drum by turns
    for (const Json& up : m.Part("windows")) windows.push_back(up.get<double>());
    // The cap's name is checked while the description is read, so a wrong word throws before
    // anything is drawn.
    if (cap != "" && cap != "cone" && cap != "dome" && cap != "water")
        throw std::runtime_error(fmt::format("there is no cap '{}'", cap));
    // The room is as wide as the wider of the two rings. A cone or dome adds its height, so height
    // 2 with a cone of 0.6 gives 2.6; water lies level with the top and adds nothing.
    const double r = std::max(radius, upper), all = height + (cap == "cone" || cap == "dome" ? capHeight : 0);
    return {{at - Spot{r, r, 0}, at + Spot{r, r, all}}, [=](Canvas& canvas) {
                const Colour edge = Edge(colour);
                ShadowOfRound(canvas, at, radius, height, upper);
                const Path mantle = Mantle(at, radius, upper, height);
                canvas.Fill(mantle, Paint(Light(colour, 0.38), Dark(colour, 0.3), Paint::Run::Right));
                {
                    // Bands and the foot's shade are kept inside the wall's outline. The block
                    // ends before the outline is stroked, because the clip would otherwise cut
                    // away the outer half of that line.
                    auto inside = canvas.Inside(mantle);
                    for (int i = 1; i <= bands; ++i) {
                        // Bands divide the wall into equal parts and leave its ends free: two
                        // bands on a wall of height 2 lie at 0.67 and 1.33. `r2` is the wall's
                        // radius at that height, so that bands also fit a tapering drum.
                        const double t = double(i) / (bands + 1), r2 = radius + (upper - radius) * t;
                        canvas.Stroke(FrontRing(at + Spot{0, 0, height * t}, r2), {Dark(colour, 0.3).Faded(0.55), 2.4});
                        canvas.Stroke(FrontRing(at + Spot{0, 0, height * t - 0.05}, r2), {White.Faded(0.4), 1.6});
                    }
                    // Only the upper half of this wide line lies within the clip, and it makes a
                    // soft shade along the foot.
                    if (at.Z < 0.05) canvas.Stroke(FrontRing(at, radius), {Dark(colour, 0.6).Faded(0.25), 9});
                }
                canvas.Stroke(mantle, {edge, 3});
                for (std::size_t i = 0; i < windows.size(); ++i) {
                    // Windows sit by turns left of the middle, right of it and in the middle, as
                    // angles from the front. For a wall from radius 0.6 to 0.4, a window at half
                    // its height gets `r2` = 0.5 and so lies on the surface.
                    const double turn = std::array{-0.42, 0.5, 0.0}[i % 3], t = windows[i] / height,
                                 r2 = radius + (upper - radius) * t;
                    // `p` is the middle of the sill, not of the window: the panes are drawn
                    // upwards from it.
                    const Point p = OnPaper(at + Spot{0, 0, windows[i]}) +
                                    Point{std::sin(turn) * r2 * RoundRight, std::cos(turn) * r2 * RoundDown};
                    // The cosine narrows a window that is turned away from the viewer. Slim drums
                    // get smaller windows: radius 0.6 gives the share 0.84, and from radius 1 on
                    // the size no longer grows.
                    const double w = 6.5 * std::cos(turn) * std::min(1.0, 0.6 + radius * 0.4), h = w * 2.6;
                    // Only the windows on the right, at 0.5, pass the limit of 0.2 and get the
                    // shaded glass.
                    const Colour pane = turn > 0.2 ? Away(glass) : glass;
                    canvas.Draw(Path::Box(p.X - w - 2, p.Y - h - 2, 2 * w + 4, h + 4, w), Cream, {edge, 2});
                    canvas.Draw(Path::Box(p.X - w, p.Y - h, 2 * w, h, w * 0.9), Paint(Light(pane, 0.45), pane),
                                {edge.Faded(0.6), 1.4});
                    canvas.Stroke(Path({{p.X, p.Y - h}, {p.X, p.Y}}, false), {Cream, 2});
                }
                const Spot high = at + Spot{0, 0, height};
                canvas.Draw(Disc(high, upper), Paint(Light(top, 0.2), top), {edge, 2.8});
                const Point tip = OnPaper(high + Spot{0, 0, capHeight}), c = OnPaper(high);
                // The cap is 16 percent wider than the top ring, so it juts out over the wall like
                // eaves.
                const double w = upper * 1.16 * RoundRight, d = upper * 1.16 * RoundDown, k = 4 / 3.0;
                if (cap == "water") {
                    canvas.Draw(Disc(high, upper - rim), Paint(Colour::Parse("#9be8f8"), Colour::Parse("#3fb2dd")),
                                {edge, 2.2});
                    canvas.Stroke(Disc(high, (upper - rim) * 0.6), {White.Faded(0.5), 2});
                } else if (cap == "cone" || cap == "dome") {
                    Path roof;
                    if (cap == "cone") {
                        roof.Move({c.X - w, c.Y}).Line(tip).Line({c.X + w, c.Y});
                    } else {
                        // The control points lie 4/3 of the way up, by the same rule as in
                        // FrontRing, so the dome's crown ends exactly at `tip`.
                        roof.Move({c.X - w, c.Y})
                            .Curve({c.X - w, c.Y + (tip.Y - c.Y) * k}, {c.X + w, c.Y + (tip.Y - c.Y) * k},
                                   {c.X + w, c.Y});
                    }
                    // Both kinds of cap are closed by the front half of their hem, drawn from
                    // right to left and bulging down by `d`.
                    roof.Curve({c.X + w, c.Y + d * k}, {c.X - w, c.Y + d * k}, {c.X - w, c.Y}).Close();
                    canvas.Fill(roof, Paint(Light(capColour, 0.4), Dark(capColour, 0.24), Paint::Run::Right));
                    {
                        auto inside = canvas.Inside(roof);
                        // The front of the hem is split into five sectors, and sectors 0, 2 and 4
                        // become cream stripes, the last one in shade. The cap's own colour shows
                        // between them.
                        for (int i = 0; isStriped && i < 5; i += 2) {
                            auto hem = [&](int k) {
                                // Here `k` counts sectors and hides the curve factor of the same
                                // name. The hem is pushed down by a tenth so that the middle
                                // stripe's straight edge, at 1.1 * 0.951 = 1.05 times `d`, clears
                                // the curve; the clip trims the rest.
                                return Point{c.X - w * std::cos(k * 0.62832), c.Y + d * 1.1 * std::sin(k * 0.62832)};
                            };
                            canvas.Fill(Path({tip, hem(i), hem(i + 1)}), i < 3 ? Cream : Away(Cream));
                        }
                        for (double t : {0.25, 0.5, 0.75}) {
                            if (isStriped) break;
                            // A cone's rings shrink evenly, to 0.5 halfway up, while a dome's stay
                            // wide, 0.88 at the same step. The dome's rings also climb only 0.9 of
                            // the way, to suit its round crown. Striped caps have no rings.
                            const double s = cap == "cone" ? 1 - t : std::sqrt(1 - t * t * 0.9);
                            canvas.Stroke(Path::Ellipse(Between(c, tip, t * (cap == "cone" ? 1 : 0.9)), w * s, d * s),
                                          {Dark(capColour, 0.25).Faded(0.5), 2.2});
                        }
                        Path gleam;
                        gleam.Move({c.X - w * 0.62, c.Y + d * 0.5})
                            .Bend({c.X - w * 0.5, (c.Y + tip.Y) / 2}, Between(c, tip, cap == "cone" ? 0.9 : 0.86));
                        canvas.Stroke(gleam, {White.Faded(0.35), 5});
                    }
                    canvas.Stroke(roof, {Edge(capColour), 3});
                }
            }};
}

Drawing Ball(Members& m, Spot at) {
    const double radius = m.Number("radius", 0.3);
    const Colour colour = m.Colour("colour", Colour::Parse("#ffcf3f"));
    return {{at - Spot{radius, radius, 0}, at + Spot{radius, radius, 2 * radius}}, [=](Canvas& canvas) {
                // The ball rests on `at`, so its middle lies one radius higher.
                const Point p = OnPaper(at + Spot{0, 0, radius});
                // For the shadow an upright drum takes the ball's place, with 0.7 of its radius
                // and 1.4 radii high: radius 0.3 gives 0.21 and 0.42.
                ShadowOfRound(canvas, at, radius * 0.7, radius * 1.4, radius * 0.7);
                canvas.Draw(Path::Circle(p, radius * CellUp),
                            Paint(Light(colour, 0.5), Dark(colour, 0.15), Paint::Run::Round), {Edge(colour), 2.4});
                canvas.Fill(Path::Ellipse(p + Point{-0.35, -0.4} * (radius * CellUp), radius * 9, radius * 6),
                            White.Faded(0.6));
            }};
}

// ---- slender things

Drawing Fence(Members& m, Spot at) {
    const double length = m.Number("length", 4), height = m.Number("height", 0.6);
    const bool alongY = m.Text("along", "x") == "y";
    const Colour colour = m.Colour("colour", Cream);
    const std::string kind = m.Text("kind", "pickets");  // pickets, rails
    if (kind != "pickets" && kind != "rails")
        throw std::runtime_error(fmt::format("there is no fence of kind '{}'", kind));
    // `end` is the way from the first post to the last, not a place, so `place` can scale it by a
    // share `t` from 0 to 1.
    const Spot end = alongY ? Spot{0, length, 0} : Spot{length, 0, 0};
    return {{at, at + end + Spot{0.06, 0.06, height}}, [=](Canvas& canvas) {
                // A fence along Y shows the same side as a house's right wall, and its wood is
                // darker to match.
                const Colour wood = alongY ? Dark(colour, 0.16) : colour, edge = Edge(colour).Faded(0.8);
                auto place = [&](double t, double z) { return OnPaper(at + end * t + Spot{0, 0, z}); };
                canvas.CastShadow({at, at + end, at + end + Spot{0, 0, height}, at + Spot{0, 0, height}}, 0.7);
                auto bar = [&](Point a, Point b, double width) {
                    // A wider line in the edge colour lies under the wood and leaves a rim of 1.5
                    // on both sides.
                    canvas.Stroke(Path({a, b}, false), {edge, width + 3});
                    canvas.Stroke(Path({a, b}, false), {wood, width});
                };
                // The two rails are drawn before the posts, so the posts stand in front of them.
                for (double z : {0.32, 0.74})
                    bar(place(0, height * z), place(1, height * z), kind == "rails" ? 4 : 2.4);
                // This counts the gaps, and the loop draws one post more. A fence of length 4 has
                // 4 gaps and 5 posts with rails, or 15 gaps and 16 pickets. At least one gap is
                // kept, since `t` divides by this number.
                const int posts = std::max(1, int(std::lround(length / (kind == "rails" ? 1 : 0.27))));
                for (int i = 0; i <= posts; ++i) {
                    const double t = double(i) / posts;
                    bar(place(t, 0.02), place(t, height), kind == "rails" ? 5 : 4);
                    canvas.Stroke(Path({place(t, 0.1) - Point{1, 0}, place(t, height) - Point{1, 0}}, false),
                                  {White.Faded(0.6), 1.2});
                }
            }};
}

Drawing Pole(Members& m, Spot at) {
    const double height = m.Number("height", 2), width = m.Number("width", 0.1);
    const Colour colour = m.Colour("colour", Colour::Parse("#8a5f4d"));
    return {{at - Spot{width, width, 0}, at + Spot{width, width, height}}, [=](Canvas& canvas) {
                canvas.CastShadow({at - Spot{width, 0, 0}, at + Spot{width, 0, 0}, at + Spot{width, 0, height},
                                   at + Spot{0, 0, height}},
                                  0.7);
                const Path line({OnPaper(at), OnPaper(at + Spot{0, 0, height})}, false);
                // The width is given in cells, and 42 turns it into a line's width on paper: 0.1
                // gives 4.2, and the edge below it 7.6. The gleam uses the same width, so it stays
                // on the left half of the pole.
                canvas.Stroke(line, {Edge(colour), width * 42 + 3.4});
                canvas.Stroke(line, {colour, width * 42});
                canvas.Stroke(line.Shifted({-width * 10, 0}), {Light(colour, 0.5), width * 12});
            }};
}

Drawing Flag(Members& m, Spot at) {
    const double height = m.Number("height", 1.3), length = m.Number("length", 0.9);
    const Colour colour = m.Colour("colour", Colour::Parse("#ffcf3f")), ink = m.Colour("ink", White);
    const std::string symbol = m.Text("symbol", "");
    // The result is not used. The lookup is done here so that it happens while the description is
    // read, before any painting.
    FindSymbol(symbol);
    return {
        {at - Spot{0.05, 0.05, 0}, at + Spot{0.05, 0.05, height}}, [=](Canvas& canvas) {
            const Point foot = OnPaper(at), top = OnPaper(at + Spot{0, 0, height});
            canvas.Stroke(Path({foot, top}, false), {Colour::Parse("#5e4450"), 5});
            canvas.Stroke(Path({foot, top}, false), {Colour::Parse("#b98a70"), 2.2});
            // The cloth is measured on paper and always blows to the right, whatever stands near
            // it: length 0.9 gives 34.2 by 20.5. The room above covers only the pole.
            const double w = length * 38, h = w * 0.6;
            Path cloth;
            cloth.Move(top).Curve(top + Point{w * 0.35, -h * 0.35}, top + Point{w * 0.6, h * 0.3},
                                  top + Point{w, -h * 0.05});
            // The lower edge is the upper one moved down by `h` and drawn backwards, so both share
            // one wave. A change to one edge's control points must be made to the other too.
            cloth.Line(top + Point{w, h * 0.95})
                .Curve(top + Point{w * 0.6, h * 1.3}, top + Point{w * 0.35, h * 0.65}, top + Point{0, h})
                .Close();
            canvas.Draw(cloth, Paint(Light(colour, 0.35), Dark(colour, 0.1), Paint::Run::Right), {Edge(colour), 2.6});
            DrawSymbol(canvas, symbol, top + Point{w * 0.5, h * 0.5}, h * 0.28, 0, ink);
            // The knob comes last and hides the corner where the cloth meets the pole.
            canvas.Draw(Path::Circle(top, 3.6), Colour::Parse("#ffe07a"), {Colour::Parse("#8f5f33"), 1.8});
        }};
}

Drawing Stairs(Members& m, Spot at) {
    const auto size = m.Numbers("size", {2, 1, 0.5});
    // At least one step is kept, since the shares below divide by the count.
    const int count = std::max(1, m.Whole("count", 3));
    // Only the word "right" makes the stairs descend along X; anything else makes them descend
    // along Y, to the lower left.
    const bool toRight = m.Text("towards", "left") == "right";
    const Colour colour = m.Colour("colour", Colour::Parse("#eadcc4"));
    const Spot to = at + Spot{size[0], size[1], size[2]};
    return {
        {at, to}, [=](Canvas& canvas) {
            // The shadow is that of a single box of half the height, a middle value between the
            // highest and the lowest step.
            canvas.CastShadow(Corners(at, to - Spot{0, 0, size[2] / 2}));
            for (int i = 0; i < count; ++i) {  // draws from the highest step, at the back, to the lowest
                // Size 0.5 with three steps gives tops at 0.5, 0.33 and 0.17. Every step is a full
                // box from the foot up, and the nearer, lower ones cover the bottom of those
                // behind.
                const double t0 = double(i) / count, t1 = double(i + 1) / count, z = to.Z - size[2] * t0;
                const Spot a = toRight ? Spot{at.X + size[0] * t0, at.Y, at.Z} : Spot{at.X, at.Y + size[1] * t0, at.Z};
                const Spot b = toRight ? Spot{at.X + size[0] * t1, to.Y, z} : Spot{to.X, at.Y + size[1] * t1, z};
                DrawBox(canvas, a, b, colour, Light(colour, 0.3));
            }
        }};
}

/// A windmill's four sails on a hub that looks to the lower left.
Drawing Sails(Members& m, Spot at) {
    // The angle is given in degrees and turned into radians here.
    const double length = m.Number("length", 2), turned = m.Number("turned", 20) * 0.0174533;
    const Colour cloth = m.Colour("colour", Cream), wood = m.Colour("wood", Colour::Parse("#9a6443"));
    // The room holds only the hub, although the sails reach `length` beyond it, and no shadow is
    // cast.
    return {{at - Spot{0.1, 0, 0.1}, at + Spot{0.1, 0.1, 0.1}}, [=](Canvas& canvas) {
                auto place = [&](double along, double side, double turn) {
                    const double c = std::cos(turn), s = std::sin(turn);
                    // Turns a point of the sail, given along and beside its spar, within the
                    // upright plane at `at.Y`. Y never changes, which is why the sails face the
                    // lower left.
                    return OnPaper(at + Spot{c * along - s * side, 0, s * along + c * side});
                };
                for (int i = 0; i < 4; ++i) {
                    const double turn = turned + i * 1.5707963;
                    // The cloth lies on one side of the spar, from 0.04 to 0.72 at the tip and
                    // 0.62 near the hub, and starts at 0.22 of the length to leave the hub free.
                    const Path sail({place(length * 0.22, 0.04, turn), place(length, 0.04, turn),
                                     place(length, 0.72, turn), place(length * 0.22, 0.62, turn)});
                    canvas.Draw(sail, Paint(Light(cloth, 0.4), Dark(cloth, 0.08)), {Edge(cloth), 2.6});
                    // Five laths cross the cloth, at shares 0.35, 0.51, 0.67, 0.83 and 0.99.
                    for (double t = 0.35; t < 1; t += 0.16)
                        canvas.Stroke(Path({place(length * t, 0.04, turn), place(length * t, 0.66, turn)}, false),
                                      {wood.Faded(0.6), 1.6});
                    canvas.Stroke(Path({place(0, 0, turn), place(length * 1.03, 0, turn)}, false), {Edge(wood), 6});
                    canvas.Stroke(Path({place(0, 0, turn), place(length * 1.03, 0, turn)}, false), {wood, 3.4});
                }
                // The hub is painted after all four sails, to cover the place where their spars
                // meet.
                canvas.Draw(Path::Circle(OnPaper(at), 6.5), Paint(Light(wood, 0.5), wood), {Edge(wood), 2.4});
            }};
}

}  // namespace

// The table is built at the first call and then kept, so the returned reference stays valid. The
// readers are local to this source file, and a new one can be reached from descriptions only after
// it gets an entry here.
const Shapes& SolidShapes() {
    static const Shapes All = {{"house", House}, {"box", Box},   {"drum", Drum},     {"ball", Ball},  {"fence", Fence},
                               {"pole", Pole},   {"flag", Flag}, {"stairs", Stairs}, {"sails", Sails}};
    return All;
}

}  // namespace artkit
