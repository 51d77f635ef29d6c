/*
 * Turns named members into drawings of cars and boats. Reading and painting are apart: Car and
 * Boat read their members at once, then return the space that the vehicle takes up together with a
 * function that paints it later. A car is a side outline from Bodies, pulled across its width and
 * placed by two ground directions that follow from its heading. The order of the painting calls
 * decides what covers what, so they run from the far parts to the near ones. A boat has one fixed
 * heading and is built from rings of points.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "artkit/kit/roofs.h"
#include "artkit/kit/shapes.h"

namespace artkit {

namespace {

/// The shape of a car: the outline of its side, pulled through its width.
struct Body {
    // In the units of Spot, as are the heights in the outline. Places along the car are shares of
    // Length instead, so a greater Length stretches a car without making it taller.
    double Length, Width;
    struct Corner {
        double Along, Up;  // along: 1 at the front bumper, 0 at the back
        // Belongs to the face that starts at this corner. The last corner starts none, so its flag
        // is not read.
        bool IsGlass;      // whether the face from this corner to the next is glass
    };
    // The order from front to back lets Car paint the faces by distance. At least five corners are
    // needed, since the box on a taxi's roof takes its height from the fifth.
    std::vector<Corner> Top;          // the outline over the roof, from the front bumper to the back one
    std::vector<Points> SideWindows;  // the windows' corners: along the car, and up
};

const std::map<std::string, Body, std::less<>>& Bodies() {
    // Built once and kept until the program ends, so a car's painter can hold a reference to its
    // entry.
    static const std::map<std::string, Body, std::less<>> All = {
        {"car",
         {2.5,
          1.22,
          {{1, 0.2, false},
           {1, 0.5, false},
           {0.95, 0.6, false},
           {0.72, 0.68, true},
           {0.58, 1.08, false},
           {0.22, 1.1, true},
           {0.09, 0.7, false},
           {0.01, 0.64, false},
           {0, 0.2, false}},
          {{{0.68, 0.7}, {0.57, 1}, {0.43, 1.01}, {0.43, 0.7}},
           {{0.39, 0.7}, {0.39, 1.01}, {0.24, 1.01}, {0.15, 0.7}}}}},
        {"van",
         {2.9,
          1.3,
          {{1, 0.2, false},
           {1, 0.6, false},
           {0.94, 0.76, true},
           {0.8, 1.3, false},
           {0.02, 1.36, false},
           {0, 1.3, false},
           {0, 0.2, false}},
          {{{0.9, 0.78}, {0.79, 1.18}, {0.66, 1.18}, {0.66, 0.78}}}}},
        {"pickup",
         {2.8,
          1.26,
          {{1, 0.22, false},
           {1, 0.56, false},
           {0.95, 0.68, false},
           {0.76, 0.74, true},
           {0.64, 1.18, false},
           {0.42, 1.18, true},
           {0.38, 0.72, false},
           {0, 0.72, false},
           {0, 0.22, false}},
          {{{0.72, 0.76}, {0.63, 1.08}, {0.45, 1.08}, {0.45, 0.76}}}}},
        {"scooter",
         {1.5,
          0.36,
          {{1, 0.22, false},
           {0.98, 0.5, false},
           {0.9, 1.02, false},
           {0.82, 1.02, false},
           {0.78, 0.42, false},
           {0.46, 0.38, false},
           {0.42, 0.66, false},
           {0.06, 0.7, false},
           {0, 0.5, false},
           {0.02, 0.24, false}},
          {}}},
        {"bus",
         {3.9,
          1.4,
          {{1, 0.2, false},
           {1, 0.62, true},
           {0.985, 1.34, false},
           {0.96, 1.5, false},
           {0.02, 1.5, false},
           {0, 1.42, false},
           {0, 0.2, false}},
          {{{0.95, 0.74}, {0.94, 1.28}, {0.8, 1.28}, {0.8, 0.74}},
           {{0.77, 0.74}, {0.77, 1.28}, {0.61, 1.28}, {0.61, 0.74}},
           {{0.58, 0.74}, {0.58, 1.28}, {0.42, 1.28}, {0.42, 0.74}},
           {{0.39, 0.74}, {0.39, 1.28}, {0.23, 1.28}, {0.23, 0.74}},
           {{0.2, 0.74}, {0.2, 1.28}, {0.05, 1.28}, {0.05, 0.74}}}}}};
    return All;
}

/// Reads in which direction a car drives, by the names of the road net: "up" is to the upper right, "left" to the upper
/// left, and so on. A car that turns has a number of degrees instead, counted from "right" towards "down".
double ReadHeading(Members& m) {
    static const std::map<std::string, double, std::less<>> All = {
        {"right", 0}, {"down", 90}, {"left", 180}, {"up", 270}};
    // A number needs no range, since Car takes just its sine and cosine: 450 drives like 90. Has
    // is asked first because `at` throws for a key that is not there.
    if (m.Has("heading") && m.Object().at("heading").is_number()) return m.Number("heading", 0);
    const std::string name = m.Text("heading", "down");
    auto found = All.find(name);
    if (found == All.end()) throw std::runtime_error(fmt::format("one drives up, left, right or down, not '{}'", name));
    return found->second;
}

// Names are checked here, so a wrong kind or extra throws while the car is being read and not when
// it is painted.
Drawing Car(Members& m, Spot at) {
    const std::string kind = m.Text("kind", "car"), extra = m.Text("extra", "");  // extra: taxi, siren, crates
    // `roof` falls back on `tint` and so has to be read after it. The default stripe has an alpha
    // of 0, by which the painter knows that there is none.
    const Colour tint = m.Colour("colour", Colour::Parse("#ef5f52")), roof = m.Colour("roof", tint),
                 stripe = m.Colour("stripe", Colour{0, 0, 0, 0});
    const double heading = ReadHeading(m) * std::numbers::pi / 180;
    auto found = Bodies().find(kind);
    if (found == Bodies().end()) throw std::runtime_error(fmt::format("there is no car of kind '{}'", kind));
    if (extra != "" && extra != "taxi" && extra != "siren" && extra != "crates")
        throw std::runtime_error(fmt::format("no car has '{}'", extra));
    const Body& body = found->second;
    const double l = body.Length / 2, w = body.Width / 2;
    // `ahead` is the direction in which the car drives, and `aside` points to the side of the car that the viewer sees.
    const Spot ahead{std::cos(heading), std::sin(heading), 0};
    // A quarter turn of `ahead` gives one side of the car, and this sign picks the side whose X +
    // Y is not negative, as larger X and Y lie nearer the viewer. Driving right, (1, 0), gives (0,
    // 1). Driving left, (-1, 0), would give (0, -1), and the sign turns it into (0, 1) too.
    const double turned = ahead.X >= ahead.Y ? 1 : -1;
    const Spot aside{-ahead.Y * turned, ahead.X * turned, 0};
    // The margin absorbs rounding: at 135 degrees X + Y is 0 but for a tiny error, and the car
    // should then show its front whatever the sign of that error.
    const bool isAway = ahead.X + ahead.Y < -1e-6;
    // Half the size of the box, square to the axes, round the turned car. With 2.5 by 1.22 it is
    // 1.25 and 0.61 when driving right, and about 1.32 both ways at 45 degrees.
    const Spot reach{std::abs(ahead.X) * l + std::abs(aside.X) * w, std::abs(ahead.Y) * l + std::abs(aside.Y) * w, 0};
    // The painter runs after Car has returned, so it copies what it needs. `body` may stay a
    // reference because it points into the static table.
    return {
        {at - reach, at + reach + Spot{0, 0, 1.5}}, [=, &body](Canvas& canvas) {
            // Returns a place on the car: `along` as in the outline of its side, `across` 1 on the side that the viewer
            // sees and -1 on the other.
            auto place = [&](double along, double across, double up) {
                // Shares along the car count from its back, but `at` is its middle, hence the 0.5.
                // For the kind "car" driving right, (1, 1, 0.2) becomes `at` plus (1.25, 0.61,
                // 0.2).
                return at + ahead * ((along - 0.5) * body.Length) + aside * (across * w) + Spot{0, 0, up};
            };
            auto on = [&](double along, double across, double up) { return OnPaper(place(along, across, up)); };
            // Sides towards larger Y are lit, those towards larger X are shaded. The visible end
            // of the car is at a right angle to its side and gets the opposite: a car driving down
            // has a shaded side and a lit front.
            const bool sideIsLit = aside.Y > aside.X;
            auto lit = [](Colour c, bool isLit) { return isLit ? c : Away(c); };
            const Colour edge = Edge(tint), glass = Colour::Parse("#a9e2f5"), rubber = Colour::Parse("#3d3a55");

            std::vector<Spot> corners;
            for (const Body::Corner& c : body.Top) {
                for (double across : {-1.0, 1.0})
                    corners.push_back(place(c.Along, across, c.Up)), corners.push_back(place(c.Along, across, 0.0));
            }
            canvas.CastShadow(corners);

            // Draws the faces across the car, such as the windscreen and the roof, the furthest from the viewer first.
            const std::size_t count = body.Top.size() - 1;
            for (std::size_t step = 0; step < count; ++step) {
                // The outline starts at the front, which is the far end when the car drives away.
                // Otherwise the back is the far end, and the faces are taken in reverse.
                const std::size_t i = isAway ? step : count - 1 - step;
                const Body::Corner &a = body.Top[i], &b = body.Top[i + 1];
                const double rise = std::abs(a.Up - b.Up), run = std::abs(a.Along - b.Along) * body.Length;
                // Tells flat faces from upright ones. On the kind "car" the windscreen rises 0.4
                // over a run of 0.35 and is upright, while the bonnet rises 0.08 over 0.575 and is
                // flat. The bonnet still gets `tint`, since `roof` is kept for flat faces that
                // start above 1.
                const bool isTop = run > rise * 1.6;
                const Colour base = a.IsGlass ? glass : isTop && a.Up > 1 ? roof : tint;
                const Path face(
                    {on(a.Along, -1, a.Up), on(a.Along, 1, a.Up), on(b.Along, 1, b.Up), on(b.Along, -1, b.Up)});
                const Colour shade = isTop ? Light(base, 0.36) : lit(base, !sideIsLit);
                canvas.Draw(face, Paint(Light(shade, 0.22), shade), {edge, 2.6});
                if (a.IsGlass) {
                    canvas.Fill(Path({Between(on(a.Along, -1, a.Up), on(a.Along, 1, a.Up), 0.2),
                                      Between(on(a.Along, -1, a.Up), on(a.Along, 1, a.Up), 0.4),
                                      Between(on(b.Along, -1, b.Up), on(b.Along, 1, b.Up), 0.7),
                                      Between(on(b.Along, -1, b.Up), on(b.Along, 1, b.Up), 0.5)}),
                                White.Faded(0.5));
                }
            }
            // Draws the car's side, its wheels and windows.
            Points side;
            // Corners on the near side are enough, as the far side is hidden. The path closes from
            // the last corner to the first, which makes the car's lower edge.
            for (const Body::Corner& c : body.Top) side.push_back(on(c.Along, 1, c.Up));
            const Colour paint = lit(tint, sideIsLit);
            auto wheel = [&](double along, double radius, double across) {
                Points ring;
                // Twenty steps of 18 degrees make a full turn. The radius is divided by the length
                // because `along` is a share: 0.27 on a car of 2.5 is 0.108. Without that the
                // wheel would be stretched.
                for (int i = 0; i < 20; ++i)
                    ring.push_back(on(along + std::cos(i * 0.31416) * radius / body.Length, across,
                                      0.22 + std::sin(i * 0.31416) * radius));
                return Path(ring);
            };
            canvas.Draw(Path(side), Paint(Light(paint, 0.2), Dark(paint, 0.05)), {edge, 2.6});
            if (stripe.A > 0) {
                canvas.Fill(Path({on(0.985, 1, 0.5), on(0.015, 1, 0.5), on(0.015, 1, 0.38), on(0.985, 1, 0.38)}),
                            lit(stripe, sideIsLit));
            }
            for (const Points& window : body.SideWindows) {
                Points pane;
                for (Point p : window) pane.push_back(on(p.X, 1, p.Y));
                canvas.Draw(Path(pane), Paint(lit(Light(glass, 0.35), sideIsLit), lit(glass, sideIsLit)),
                            {edge.Faded(0.8), 1.6});
            }
            // The wheels cover the stripe and stand a little outside the side, at 1.02, with the
            // hubs at 1.03. So they have to follow the side and the stripe.
            for (double along : {0.2, 0.8}) {
                canvas.Draw(wheel(along, 0.27, 1.02), rubber, {Dark(rubber, 0.5), 1.6});
                canvas.Fill(wheel(along, 0.13, 1.03), lit(Colour::Parse("#dfe6f2"), sideIsLit));
            }
            // Draws lights, bumper and plate at the end that the viewer sees.
            const double end = isAway ? 0 : 1;
            const Colour lamp = isAway ? Colour::Parse("#ff6a5c") : Colour::Parse("#fff3b0");
            // A line of 7 under one of 4 leaves a rim of 1.5 on either side.
            canvas.Stroke(Path({on(end, -0.96, 0.27), on(end, 0.96, 0.27)}, false), {edge, 7});
            canvas.Stroke(Path({on(end, -0.96, 0.27), on(end, 0.96, 0.27)}, false),
                          {lit(Colour::Parse("#e3e8f2"), !sideIsLit), 4});
            for (double across : {-0.7, 0.7})
                canvas.Draw(Path::Ellipse(on(end, across, 0.46), 4, 3.8), Paint(Light(lamp, 0.6), lamp), {edge, 1.8});
            if (!isAway) {
                for (double up : {0.4, 0.47})
                    canvas.Stroke(Path({on(end, -0.38, up), on(end, 0.38, up)}, false), {edge.Faded(0.7), 1.8});
            } else {
                canvas.Stroke(Path({on(end, -0.25, 0.44), on(end, 0.25, 0.44)}, false), {White, 5});
            }
            if (extra == "taxi" || extra == "siren") {
                // The fifth corner stands for the height of the roof: 1.08 for "car", 1.36 for
                // "van", 1.5 for "bus". Corners added or removed before it in an outline move this
                // box.
                const double top = body.Top[4].Up;
                const Colour box = extra == "taxi" ? Cream : Colour::Parse("#5aa9f5");
                const double across = extra == "taxi" ? 0.4 : 0.65;
                Spot a = place(0.38, -across, top), b = place(0.46, across, top + 0.2);
                // DrawBox gets the smaller X and Y first, but the car's directions may run against
                // the axes. Driving left, 0.38 along lies at a larger X than 0.46, so the two
                // change places.
                if (a.X > b.X) std::swap(a.X, b.X);
                if (a.Y > b.Y) std::swap(a.Y, b.Y);
                DrawBox(canvas, a, b, box, Light(box, 0.4));
            }
            if (extra == "crates") {
                // The far row, at -0.4, comes first so that the near one covers it.
                for (auto [along, across] : {std::pair{0.3, -0.4}, {0.12, -0.4}, {0.3, 0.4}, {0.12, 0.4}}) {
                    const Point p = on(along, across, 0.82);
                    canvas.Draw(Path::Circle(p, 8), Paint(Colour::Parse("#ffb65c"), Colour::Parse("#ef7f3d")),
                                {Colour::Parse("#8f4a2f"), 2});
                    canvas.Fill(Path::Ellipse(p + Point{-2.5, -3}, 2.6, 1.6), White.Faded(0.6));
                }
            }
        }};
}

/// A sailing or fishing boat on still water, its bow to the lower left.
Drawing Boat(Members& m, Spot at) {
    const Colour hull = m.Colour("colour", Colour::Parse("#ef6a4f")), sail = m.Colour("sail", Cream),
                 deck = m.Colour("deck", Colour::Parse("#e0b27a"));
    const bool hasSail = m.Flag("hasSail", true);
    return {{at - Spot{0.7, 1.9, 0}, at + Spot{0.7, 1.9, hasSail ? 4.2 : 1.6}}, [=](Canvas& canvas) {
                // Returns the boat's outline on paper, scaled by `size` about its middle and
                // lifted to `up`. The bow is at y 1.9 and the flat stern at -1.5.
                auto ring = [&](double size, double up) {
                    Points points;
                    for (auto [x, y] : {std::pair{0.0, 1.9},
                                        {0.42, 1.1},
                                        {0.6, 0.2},
                                        {0.58, -0.9},
                                        {0.48, -1.5},
                                        {-0.48, -1.5},
                                        {-0.58, -0.9},
                                        {-0.6, 0.2},
                                        {-0.42, 1.1}}) {
                        // Past y 0.8 the outline sweeps upwards, by 0.176 at the bow. The unscaled
                        // `y` is used, so smaller rings rise just as much as the rim and stay
                        // level with it.
                        points.push_back(OnPaper(at + Spot{x * size, y * size, up + std::max(0.0, y - 0.8) * 0.16}));
                    }
                    return points;
                };
                // The side of the boat is filled round both rings at once: the rim at 0.5 and a
                // smaller ring on the water.
                Points rim = ring(1, 0.5), keel = ring(0.82, 0), all = rim;
                all.insert(all.end(), keel.begin(), keel.end());
                canvas.Shadow(Path::Ellipse(OnPaper(at + Spot{0.25, 0, 0}), 62, 30), 0.8);
                canvas.Draw(Path::Ellipse(OnPaper(at), 58, 27, -0.45), White.Faded(0.4), {White.Faded(0.7), 2});
                canvas.Draw(Path(Hull(all)), Paint(Light(hull, 0.25), Dark(hull, 0.18), Paint::Run::Right),
                            {Edge(hull), 3});
                // Fills the whole rim. The deck, at 0.82 of its size, then leaves a cream border
                // showing.
                canvas.Draw(Path(rim), Cream, {Edge(hull), 2.6});
                canvas.Draw(Path(ring(0.82, 0.48)), Paint(Dark(deck, 0.2), deck), {Edge(deck), 2});
                for (double y : {-0.7, 0.3}) {
                    const Point a = OnPaper(at + Spot{-0.46, y, 0.55}), b = OnPaper(at + Spot{0.46, y, 0.55});
                    canvas.Stroke(Path({a, b}, false), {Edge(deck), 9});
                    canvas.Stroke(Path({a, b}, false), {Light(deck, 0.45), 5.6});
                }
                // Whatever a boat without a sail needs must be painted above this line.
                if (!hasSail) return;
                // From here on the offsets are in paper units, with y growing downwards, so the
                // mast is 128 high on paper and the sails lie flat towards the viewer.
                const Point foot = OnPaper(at + Spot{0, 0.1, 0.5}), top = foot - Point{0, 128};
                canvas.Stroke(Path({foot, top}, false), {Edge(deck), 6});
                canvas.Stroke(Path({foot, top}, false), {Light(deck, 0.2), 3});
                Path main, jib;
                main.Move(top + Point{4, 6})
                    .Curve(top + Point{26, 40}, top + Point{42, 74}, top + Point{46, 100})
                    .Bend(top + Point{24, 112}, top + Point{4, 108})
                    .Close();
                jib.Move(top + Point{-4, 14})
                    .Curve(top + Point{-16, 50}, top + Point{-30, 84}, top + Point{-38, 112})
                    .Bend(top + Point{-18, 116}, top + Point{-4, 106})
                    .Close();
                canvas.Draw(jib, Paint(White, Dark(sail, 0.06)), {Edge(sail), 2.8});
                canvas.Draw(main, Paint(Light(sail, 0.5), Dark(sail, 0.12), Paint::Run::Right), {Edge(sail), 2.8});
                // The stripes get longer as the sail widens downwards: the one at 44 ends at about
                // x 22, the one at 76 at about 36.
                for (double y : {44.0, 76.0})
                    canvas.Stroke(Path({top + Point{5, y}, top + Point{y * 0.42 + 4, y + 3}}, false), {hull, 4});
                canvas.Draw(Path({top, top + Point{20, 5}, top + Point{0, 11}}), hull, {Edge(hull), 2});
            }};
}

}  // namespace

const Shapes& VehicleShapes() {
    // One entry serves all road vehicles; the member `kind` then picks the body, from "scooter" to
    // "bus".
    static const Shapes All = {{"car", Car}, {"boat", Boat}};
    return All;
}

}  // namespace artkit
