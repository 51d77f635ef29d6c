/*
 * Turns the description of a window or a door into a function that paints it on a wall. Window and
 * Door read their settings from `m` at once and return a closure, which later runs with a canvas
 * and a wall and paints one copy for each place that the spread hands it. Places are given on the
 * wall as a distance along it, a height and, where a part sticks out, a distance out from it;
 * wall.At turns these into points of the drawing. Nothing sorts the parts by depth, so the order
 * of the calls decides what covers what.
 */
#include <fmt/format.h>

#include <cmath>
#include <numbers>

#include "artkit/kit/chance.h"
#include "artkit/kit/wall_details.h"

namespace artkit {

namespace {

void FlowerBox(Canvas& canvas, const Wall& wall, double a, double up, double width, Colour flowers) {
    const Colour box = wall.Lit(Colour::Parse("#b9784a")), leaves = wall.Lit(Colour::Parse("#5aa845"));
    canvas.Draw(Path({wall.At(a, up, 0.2), wall.At(a + width, up, 0.2), wall.At(a + width, up - 0.17, 0.2),
                      wall.At(a, up - 0.17, 0.2)}),
                Paint(Light(box, 0.2), box), {Edge(box), 2});
    // Seeds from the place along the wall, so the seed needs no outside state: a box at 1.5 gets
    // seed 1500.
    Chance chance(std::uint64_t(a * 1000));
    for (double s = 0.06; s < width; s += 0.13) {
        canvas.Fill(Path::Circle(wall.At(a + s, up + 0.05, 0.18), 3.6), leaves);
    }
    for (double s = 0.08; s < width; s += 0.15) {
        // Takes two draws per flower, first for white and then for the height; an extra draw here
        // would change the flowers after it.
        const Colour petal = chance.Share() < 0.3 ? White : flowers;
        canvas.Draw(Path::Circle(wall.At(a + s, up + chance.Between(0.07, 0.15), 0.18), 3), wall.Lit(petal),
                    {Edge(petal).Faded(0.5), 1});
    }
}

}  // namespace

Detail Window(Members& m) {
    const Spread spread(m, 0.62, 0.78, 0.75);
    const Colour glass = m.Colour("glass", Colour::Parse("#ffe9a3")), frame = m.Colour("frame", Cream);
    const bool isRound = m.Flag("round", false), arched = m.Flag("arched", false);
    const auto panes = m.Numbers("panes", {2, 2});
    // The presence of the key decides whether shutters or flowers are painted. The colours below
    // can't tell, since they fall back to the frame's colour.
    const bool hasShutters = m.Has("shutters"), hasFlowers = m.Has("flowers");
    const Colour shutters = m.Colour("shutters", frame), flowers = m.Colour("flowers", frame);
    // Captures copies, because the drawing happens after Window has returned.
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            const double w = spread.Width, h = spread.Height, rim = 0.09;
            const Colour edge = Edge(wall.Lit(frame)).Faded(0.75);
            // Builds the outline, pushed outwards by `grow`: the frame uses the rim's width and
            // the glass uses 0, so both keep the same form.
            auto shape = [&](double grow) {
                if (isRound) {
                    Points ring;
                    for (int i = 0; i < 24; ++i) {
                        // Steps by 15 degrees, so 24 points close the ring without repeating the
                        // first.
                        const double t = i * std::numbers::pi / 12;
                        ring.push_back(wall.At(a + w / 2 + std::cos(t) * (w / 2 + grow),
                                               up + h / 2 + std::sin(t) * (h / 2 + grow)));
                    }
                    return Path(ring);
                }
                Points corners{wall.At(a - grow, up - grow), wall.At(a - grow, up + h + grow)};
                if (arched) {
                    // Moves the upper left corner down to where the arch springs, half a width
                    // below the top. With w = 0.6 and h = 0.8 that is 0.5 above the foot, and the
                    // crown still reaches h. This needs h to be at least w / 2.
                    corners.back() = wall.At(a - grow, up + h - w / 2);
                    for (int i = 1; i < 12; ++i) {
                        // Runs from left to right over the half circle, leaving out its two ends,
                        // which are the corners pushed before and after the loop.
                        const double t = std::numbers::pi * (1 - i / 12.0);
                        corners.push_back(wall.At(a + w / 2 + std::cos(t) * (w / 2 + grow),
                                                  up + h - w / 2 + std::sin(t) * (w / 2 + grow)));
                    }
                    corners.push_back(wall.At(a + w + grow, up + h - w / 2));
                } else {
                    corners.push_back(wall.At(a + w + grow, up + h + grow));
                }
                corners.push_back(wall.At(a + w + grow, up - grow));
                return Path(corners);
            };
            if (hasShutters) {
                // Leaves a gap of 0.02 to the frame on both sides: the left shutter is 0.24 wide
                // and starts 0.26 before the rim.
                for (double side : {a - rim - 0.26, a + w + rim + 0.02}) {
                    canvas.Draw(wall.Panel(side, up - 0.04, side + 0.24, up + h + 0.04),
                                wall.Lit(Light(shutters, 0.25), shutters), {Edge(wall.Lit(shutters)), 1.8});
                    for (double t : {0.25, 0.5, 0.75}) {
                        canvas.Stroke(Path({wall.At(side + 0.04, up + h * t), wall.At(side + 0.2, up + h * t)}, false),
                                      {Dark(wall.Lit(shutters), 0.25), 1.6});
                    }
                }
            }
            // Fills the whole grown shape; the glass painted over it leaves a rim 0.09 wide to be
            // seen.
            canvas.Draw(shape(rim), wall.Lit(frame), {edge, 2});
            canvas.Fill(shape(0), wall.Lit(Light(glass, 0.45), glass));
            {
                // The shadow and the gleam follow the full rectangle of the window, whose corners
                // lie outside round or arched glass, so they are cut to the glass. The block ends
                // this before the bars are drawn.
                auto inside = canvas.Inside(shape(0));
                // Draws the shadow of the window's frame on the glass, and a slanting gleam.
                canvas.Stroke(Path({wall.At(a, up), wall.At(a, up + h), wall.At(a + w, up + h)}, false),
                              {Dark(wall.Lit(glass), 0.4).Faded(0.45), 5});
                canvas.Fill(Path({wall.At(a + w * 0.1, up), wall.At(a + w * 0.4, up), wall.At(a + w * 0.9, up + h),
                                  wall.At(a + w * 0.6, up + h)}),
                            White.Faded(wall.IsLeft ? 0.32 : 0.18));
            }
            // Draws the bars between panes, one fewer than the panes: 3 panes give bars at a third
            // and two thirds of the width, 1 gives none.
            for (int i = 1; i < int(panes[0]); ++i) {
                canvas.Stroke(Path({wall.At(a + w * i / panes[0], up), wall.At(a + w * i / panes[0], up + h)}, false),
                              {wall.Lit(frame), 2.6});
            }
            for (int i = 1; i < int(panes[1]); ++i) {
                canvas.Stroke(Path({wall.At(a, up + h * i / panes[1]), wall.At(a + w, up + h * i / panes[1])}, false),
                              {wall.Lit(frame), 2.6});
            }
            // A flower box takes the place of the sill. A round window has no straight foot for a
            // sill, but may still have a box.
            if (hasFlowers) {
                FlowerBox(canvas, wall, a - 0.08, up - 0.04, w + 0.16, flowers);
            } else if (!isRound) {
                const double s = up - rim;
                canvas.Draw(Path({wall.At(a - 0.14, s, 0.09), wall.At(a + w + 0.14, s, 0.09),
                                  wall.At(a + w + 0.14, s - 0.07, 0.09), wall.At(a - 0.14, s - 0.07, 0.09)}),
                            wall.Lit(Light(frame, 0.3)), {edge, 1.6});
            }
        });
    };
}

Detail Door(Members& m) {
    const Spread spread(m, 0.76, 1.42, 0);
    const Colour wood = m.Colour("colour", Colour::Parse("#a4603a")), frame = m.Colour("frame", Cream);
    const std::string kind = m.Text("kind", "panels");  // panels, glass, barn, garage, double
    const int steps = m.Whole("steps", 1);
    const bool hasRoof = m.Has("roof");
    const Colour roof = m.Colour("roof", wood);
    return [=](Canvas& canvas, const Wall& wall) {
        spread.Each(wall, [&](double a, double up) {
            const double w = spread.Width, h = spread.Height, rim = 0.1;
            const Colour leaf = wall.Lit(wood), edge = Edge(leaf), line = Dark(leaf, 0.3);
            // Lifts the door by the height of its steps, so that they end at the height the spread
            // gave: 3 steps lift it by 0.36. `up` is a copy, so other doors are not affected.
            up += steps * 0.12;
            canvas.Draw(wall.Panel(a - rim, up, a + w + rim, up + h + rim), wall.Lit(frame),
                        {Edge(wall.Lit(frame)).Faded(0.75), 2});
            canvas.Draw(wall.Panel(a, up, a + w, up + h), Paint(Light(leaf, 0.22), leaf), {edge, 1.8});
            // Takes its ends as shares of the door's width and height, from 0 to 1, so the
            // patterns below fit a door of any size.
            auto stroke = [&](double a0, double u0, double a1, double u1, Colour ink, double width) {
                canvas.Stroke(Path({wall.At(a + w * a0, up + h * u0), wall.At(a + w * a1, up + h * u1)}, false),
                              {ink, width});
            };
            if (kind == "barn") {
                const Colour white = wall.Lit(Cream);
                // Handles the two leaves by their left edge: each gets a cross and a border within
                // its own half.
                for (double s : {0.0, 0.5}) {
                    stroke(s + 0.04, 0.04, s + 0.46, 0.96, white, 4);
                    stroke(s + 0.46, 0.04, s + 0.04, 0.96, white, 4);
                    canvas.Stroke(wall.Panel(a + w * (s + 0.03), up + h * 0.04, a + w * (s + 0.47), up + h * 0.96),
                                  {white, 4});
                }
                stroke(0.5, 0, 0.5, 1, edge, 2);
            } else if (kind == "garage") {
                for (double u = 0.2; u < 1; u += 0.2) stroke(0, u, 1, u, line.Faded(0.7), 2.2);
                // The windows span 0.62 to 0.78 of the height and so fit between the lines at 0.6
                // and 0.8.
                for (double s : {0.1, 0.4, 0.7}) {
                    canvas.Draw(wall.Panel(a + w * s, up + h * 0.62, a + w * (s + 0.2), up + h * 0.78),
                                wall.Lit(Light(Glass, 0.3), Glass), {line, 1.4});
                }
            } else if (kind == "glass" || kind == "double") {
                const int leaves = kind == "double" ? 2 : 1;
                for (int i = 0; i < leaves; ++i) {
                    // Splits the width evenly among the leaves: with two, the second runs from 0.5
                    // to 1. The margin of 0.1 beside the panes is a length on the wall, not a
                    // share.
                    const double s = double(i) / leaves, e = double(i + 1) / leaves;
                    canvas.Draw(wall.Panel(a + w * s + 0.1, up + h * 0.36, a + w * e - 0.1, up + h * 0.9),
                                wall.Lit(Light(Glass, 0.5), Glass), {line, 1.6});
                    if (i) stroke(s, 0, s, 1, edge, 2);
                }
                // Puts the knob of a double door just right of the middle line, on the second
                // leaf, and that of a single one near its right edge.
                canvas.Fill(Path::Circle(wall.At(a + w * (leaves == 2 ? 0.56 : 0.86), up + h * 0.3), 2.4),
                            Colour::Parse("#ffd54f"));
            } else if (kind == "panels") {
                // The panels span 0.1 to 0.44 and 0.54 to 0.88 of the height, which leaves the gap
                // where the knob sits.
                for (double u : {0.1, 0.54}) {
                    canvas.Stroke(wall.Panel(a + w * 0.2, up + h * u, a + w * 0.8, up + h * (u + 0.34)),
                                  {line.Faded(0.8), 2});
                }
                canvas.Fill(Path::Circle(wall.At(a + w * 0.86, up + h * 0.47), 2.4), Colour::Parse("#ffd54f"));
            } else {
                // An unknown kind is noticed here, when a door is painted, and not when its
                // description is read.
                throw std::runtime_error(fmt::format("there is no door of kind '{}'", kind));
            }
            for (int i = steps; i > 0; --i) {  // draws the lowest step first: it is the widest and reaches furthest out
                // Step 1 has its top level with the door's foot. With 2 steps, step 2 lies 0.12
                // lower, reaches 0.44 out instead of 0.22 and stands at the original height.
                const double out = 0.22 * i, z0 = up - 0.12 * i, z1 = z0 + 0.12;
                const double l = a - rim - 0.06 * i, r = a + w + rim + 0.06 * i;
                const Colour stone = Colour::Parse("#e9dcc6");
                canvas.Draw(Path({wall.At(l, z1), wall.At(r, z1), wall.At(r, z1, out), wall.At(l, z1, out)}),
                            Light(stone, 0.4), {Edge(stone).Faded(0.8), 1.6});
                canvas.Draw(wall.Panel(l, z0, r, z1, out), wall.Lit(stone), {Edge(stone).Faded(0.8), 1.6});
                const double side = wall.IsLeft ? r : l;  // the end of the step that the viewer sees
                canvas.Draw(
                    Path({wall.At(side, z1), wall.At(side, z1, out), wall.At(side, z0, out), wall.At(side, z0)}),
                    wall.IsLeft ? Dark(stone, 0.2) : stone, {Edge(stone).Faded(0.8), 1.6});
            }
            if (hasRoof) {
                // The roof's front edge hangs 0.02 above the top of the frame; its back edge meets
                // the wall 0.34 higher.
                const double z = up + h + 0.12, out = 0.5, l = a - 0.28, r = a + w + 0.28;
                const Colour tile = wall.Lit(roof);
                canvas.Draw(Path({wall.At(l, z + 0.34), wall.At(r, z + 0.34), wall.At(r, z, out), wall.At(l, z, out)}),
                            Paint(Light(tile, 0.35), tile), {Edge(tile), 2.4});
                canvas.Stroke(Path({wall.At(l, z, out), wall.At(r, z, out)}, false), {Light(tile, 0.7), 2.4});
            }
        });
    };
}

}  // namespace artkit
