/*
 * Each source reads its description at once and returns a Drawing: the room that the thing takes
 * up, and a function that paints it later. The painting functions work from back to front, since
 * later strokes cover earlier ones, and begin with the shadow. WorkShapes gives the sources out
 * under the names that descriptions use.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "artkit/kit/shapes.h"

// Things that work and move: cranes, trusses and cables out of beams, wheels, balloons.

namespace artkit {

namespace {

Spot ReadSpot(Members& m, const char* key, Spot otherwise) {
    const auto spot = m.Numbers(key, {otherwise.X, otherwise.Y, otherwise.Z});
    return {spot[0], spot[1], spot[2]};
}

/// A straight beam or a slack rope. "to" is its end, relative to its beginning.
Drawing Beam(Members& m, Spot at) {
    // The end becomes absolute here; without "to" the beam stands upright, 2 cells high.
    const Spot to = at + ReadSpot(m, "to", {0, 0, 2});
    const double width = m.Number("width", 0.1), slack = m.Number("slack", 0);
    const Colour colour = m.Colour("colour", Colour::Parse("#a06a45"));
    // Both ends are included one by one, because "to" may have negative parts and then neither end
    // is the lower corner.
    Room room{at, at};
    room.Include({to, to});
    // An upright beam would otherwise have no extent in X and Y.
    room.To = room.To + Spot{0.02, 0.02, 0.02};
    // Captures by value, since the painting runs after this function has returned and its locals
    // are gone.
    return {room, [=](Canvas& canvas) {
                // The two shifted points give the shadow of an upright beam some area.
                canvas.CastShadow({at, to, at + Spot{0.04, 0.04, 0}, to + Spot{0.04, 0.04, 0}}, 0.6);
                const Point a = OnPaper(at), b = OnPaper(to);
                Path line;
                // A curve with one control point passes only halfway towards it, hence the 2: a
                // slack of 0.5 lets the middle hang half a cell's height below the straight line.
                line.Move(a).Bend(Between(a, b, 0.5) + Point{0, 2 * slack * CellUp}, b);
                const double px = width * 42;
                // The rim is what the wider stroke leaves uncovered: width 0.1 gives 4.2 on top of
                // 7.2, so 1.5 on each side. Thin ropes get a smaller rim, or it would outweigh
                // their colour.
                canvas.Stroke(line, {Edge(colour), px + (px > 2 ? 3 : 1.4)});
                canvas.Stroke(line, {colour, px});
                if (px > 3) canvas.Stroke(line.Shifted({-px * 0.16, -px * 0.2}), {Light(colour, 0.5), px * 0.3});
            }};
}

/// An upright wheel of a mill, a cart or a fair. It looks to the lower left or, with "along": "y", to the lower right.
Drawing Wheel(Members& m, Spot at) {
    // "turned" is given in degrees and kept in radians: 90 becomes about 1.571.
    const double radius = m.Number("radius", 0.8), width = m.Number("width", 0.3),
                 turned = m.Number("turned", 0) * 0.0174533;
    const int spokes = std::clamp(m.Whole("spokes", 8), 3, 16);
    const bool alongY = m.Text("along", "x") == "y", hasPaddles = m.Flag("paddles", false);
    const Colour wood = m.Colour("colour", Colour::Parse("#a8744c"));
    const Spot reach = alongY ? Spot{width, radius, 0} : Spot{radius, width, 0};
    // "at" is the wheel's lowest point, not its hub, so only the upper corner is raised: radius
    // 0.8 reaches 1.6 up.
    return {{at - reach, at + reach + Spot{0, 0, 2 * radius}}, [=](Canvas& canvas) {
                const Spot hub = at + Spot{0, 0, radius};
                // Finds a point of the wheel from its angle, its distance from the hub and its
                // offset along the axle. Angle 0 lies level and a quarter turn points straight up;
                // only here does it matter which way the wheel looks.
                auto place = [&](double turn, double r, double out) {
                    const double side = std::cos(turn) * r, up = std::sin(turn) * r;
                    return OnPaper(hub + (alongY ? Spot{out, side, up} : Spot{side, out, up}));
                };
                auto ring = [&](double r, double out) {
                    Points points;
                    // 28 steps of 0.2243995 make one full turn, and the path closes the last gap
                    // itself.
                    for (int i = 0; i < 28; ++i) points.push_back(place(i * 0.2243995, r, out));
                    return Path(points);
                };
                canvas.CastShadow({hub - reach, hub + reach, hub + Spot{0, 0, radius}, hub - Spot{0, 0, radius}}, 0.8);
                // Paints one face of the wheel, spokes first, so that the rim covers them where
                // they cross. It is called for the darker back face, then the paddles, then the
                // front face.
                auto spread = [&](double out, double shade) {
                    for (int i = 0; i < spokes; ++i) {
                        const double turn = turned + i * 6.283185 / spokes;
                        canvas.Stroke(Path({place(turn, 0, out), place(turn, radius, out)}, false), {Edge(wood), 6});
                        canvas.Stroke(Path({place(turn, 0, out), place(turn, radius, out)}, false),
                                      {Dark(wood, shade), 3.2});
                    }
                    canvas.Stroke(ring(radius * 0.92, out), {Edge(wood), 8});
                    canvas.Stroke(ring(radius * 0.92, out), {Dark(wood, shade), 5});
                };
                spread(-width / 2, 0.3);
                // Twice as many paddles as spokes, at half the angle: 8 spokes give 16 paddles
                // 22.5 degrees apart, every other one in line with a spoke. Without paddles the
                // loop ends before its first round.
                for (int i = 0; i < 2 * spokes && hasPaddles; ++i) {
                    const double turn = turned + i * 3.1415927 / spokes;
                    canvas.Draw(Path({place(turn, radius * 0.82, -width / 2), place(turn, radius * 1.12, -width / 2),
                                      place(turn, radius * 1.12, width / 2), place(turn, radius * 0.82, width / 2)}),
                                Light(wood, 0.2), {Edge(wood), 1.8});
                }
                spread(width / 2, 0);
                canvas.Draw(Path::Circle(place(0, 0, width / 2), 6), Paint(Light(wood, 0.6), wood), {Edge(wood), 2.2});
            }};
}

/// A balloon with its basket; "at" is where the basket hangs.
Drawing Balloon(Members& m, Spot at) {
    const double size = m.Number("scale", 1);
    const Colour colour = m.Colour("colour", Colour::Parse("#ef5f52")),
                 other = m.Colour("other", Colour::Parse("#fff3dc"));
    const bool hasBasket = m.Flag("basket", true);
    return {
        {at - Spot{0.9 * size, 0.9 * size, 0}, at + Spot{0.9 * size, 0.9 * size, 5 * size}}, [=](Canvas& canvas) {
            const Point foot = OnPaper(at);
            // The shadow lies on the ground and moves away with height: at Z 2 it is shifted by
            // 2.24 in X and -0.32 in Y.
            canvas.Shadow(Path::Ellipse(OnPaper(at.X + at.Z * 0.62 + 1, at.Y - at.Z * 0.16), 46 * size, 21 * size),
                          0.7);
            // From here on, coordinates count from the foot and negative ones lie above it;
            // "scale" enlarges them all together.
            auto placed = canvas.Placed(foot, size, size);
            const Colour wicker = Colour::Parse("#c98f56");
            // The bag's mouth is 62 below this height. With a basket it ends at -56, which leaves
            // room for ropes down to the basket's rim at -22; without one it ends at -2, just
            // above "at".
            const double high = hasBasket ? -118 : -64;
            Path bag;
            bag.Move({-9, high + 62}).Curve({-20, high + 46}, {-56, high + 22}, {-56, high - 10});
            bag.Curve({-56, high - 46}, {-30, high - 62}, {0, high - 62})
                .Curve({30, high - 62}, {56, high - 46}, {56, high - 10});
            bag.Curve({56, high + 22}, {20, high + 46}, {9, high + 62}).Close();
            if (hasBasket) {
                // The ropes begin 2 inside the bag, which is painted later and hides their upper
                // ends.
                for (double x : {-9.0, 9.0})
                    canvas.Stroke(Path({{x, high + 60}, {x * 1.1, -20}}, false), {Edge(wicker), 2});
                canvas.Draw(Path({{-12, -22}, {12, -22}, {10, -2}, {-10, -2}}),
                            Paint(Light(wicker, 0.3), wicker, Paint::Run::Right), {Edge(wicker), 2.6});
                for (double y : {-16.0, -10.0})
                    canvas.Stroke(Path({{-11, y}, {11, y}}, false), {Dark(wicker, 0.3).Faded(0.7), 1.8});
                canvas.Stroke(Path({{-13, -22}, {13, -22}}, false), {Edge(wicker), 5});
                canvas.Stroke(Path({{-13, -22}, {13, -22}}, false), {Light(wicker, 0.4), 2.4});
            } else {
                canvas.Stroke(Path({{0, high + 60}, {0, 0}}, false), {Colour::Parse("#8a7f90"), 1.8});
            }
            canvas.Fill(bag, Paint(Light(colour, 0.3), Dark(colour, 0.16), Paint::Run::Right));
            {
                auto inside = canvas.Inside(bag);
                for (double t : {-0.72, 0.0, 0.72}) {  // strips of cloth: wide in front, narrow at the sides
                    // The sine projects equal angles of a round bag: the middle strip runs from
                    // -10.4 to 10.4, the right one from about 29.8 to 45.4.
                    const double a = std::sin(t - 0.18) * 58, b = std::sin(t + 0.18) * 58;
                    Path gore;
                    gore.Move({a * 0.16, high + 64}).Curve({a * 0.5, high + 40}, {a * 1.03, high + 20}, {a, high - 10});
                    gore.Curve({a, high - 44}, {a * 0.4, high - 62}, {0, high - 62})
                        .Curve({b * 0.4, high - 62}, {b, high - 44}, {b, high - 10});
                    gore.Curve({b * 1.03, high + 20}, {b * 0.5, high + 40}, {b * 0.16, high + 64}).Close();
                    canvas.Fill(gore, t > 0.5 ? Away(other) : other);
                }
                canvas.Fill(Path::Ellipse({-24, high - 30}, 11, 18, 0.5), White.Faded(0.35));
                canvas.Fill(Path::Ellipse({26, high + 14}, 34, 50, 0.5), Shade.Faded(0.08));
            }
            canvas.Stroke(bag, {Edge(colour), 3});
        }};
}

}  // namespace

const Shapes& WorkShapes() {
    // Built at the first call and kept, so the returned reference stays valid.
    static const Shapes All = {{"beam", Beam}, {"wheel", Wheel}, {"balloon", Balloon}};
    return All;
}

}  // namespace artkit
