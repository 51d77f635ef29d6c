/*
 * Draws planted ground on the isometric canvas: a stone-rimmed flower bed and a farm field with
 * furrows and a choice of crops. FlowerBed and Field read and check their members at once, then
 * return the box they fill together with a function that paints later from copied values. That
 * function draws the ground first, then plants row by row from back to front, so nearer plants
 * overlap those behind. Field picks its crop from a table of functions sharing one signature.
 * Variation comes from a Chance seeded inside the painting function, so adding or reordering draws
 * from it changes every plant that follows.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "artkit/kit/chance.h"
#include "artkit/kit/shapes.h"

// Plants that grow in rows: flower beds and the fields of a farm.

namespace artkit {

namespace {

// Paper's y runs downwards, so the head lies at foot minus height. The dark disc goes under the
// petals as their outline: petals reach 2.6 + 2.3 = 4.9 from the head, and the disc's radius of
// 5.2 leaves a thin rim.
void DrawFlower(Canvas& canvas, Point foot, double height, Colour petals) {
    const Point head = foot - Point{0, height};
    canvas.Stroke(Path({foot, head}, false), {Colour::Parse("#4b9a3f"), 2});
    canvas.Fill(Path::Ellipse(foot + Point{3, -height * 0.4}, 3.6, 1.8, -0.6), Colour::Parse("#5fb54c"));
    canvas.Fill(Path::Circle(head, 5.2), Edge(petals).Faded(0.75));
    // 1.2566 is a fifth of a full turn in radians, which spaces the five petals evenly.
    for (int i = 0; i < 5; ++i)
        canvas.Fill(Path::Circle(head + Point{std::cos(i * 1.2566) * 2.6, std::sin(i * 1.2566) * 2.6}, 2.3),
                    Light(petals, 0.18));
    canvas.Fill(Path::Circle(head, 1.7), Colour::Parse("#ffe27a"));
}

using Crop = void (*)(Canvas&, Point foot, Colour tint, Chance&);

// The centre sits only 0.6 of the radius above the foot, so the tuft reaches a little below it.
// The outline is a larger disc underneath, 1.8 wider all round.
void DrawTuft(Canvas& canvas, Point foot, double radius, Colour green) {
    canvas.Fill(Path::Circle(foot - Point{0, radius * 0.6}, radius + 1.8), Edge(green));
    canvas.Fill(Path::Circle(foot - Point{0, radius * 0.6}, radius), Paint(Light(green, 0.4), Dark(green, 0.12)));
}

void Wheat(Canvas& canvas, Point foot, Colour tint, Chance& chance) {
    // The middle stalk comes last, to stand in front of the outer two.
    for (double x : {-5.0, 4.5, 0.0}) {
        const double lean = chance.Between(-2, 3), high = chance.Between(20, 26);
        const Point head = foot + Point{x + lean, -high};
        canvas.Stroke(Path({foot + Point{x * 0.5, 0}, head}, false), {Dark(tint, 0.28), 2});
        canvas.Draw(Path::Ellipse(head - Point{0, 5}, 3.6, 8, 0.12), Paint(Light(tint, 0.5), tint),
                    {Edge(tint).Faded(0.8), 1.5});
        canvas.Stroke(Path({head, head - Point{-1, 11}}, false), {Dark(tint, 0.2).Faded(0.7), 1});
    }
}
void Corn(Canvas& canvas, Point foot, Colour tint, Chance& chance) {
    const Colour green = Colour::Parse("#5bb04a");
    const Point top = foot - Point{chance.Between(-2, 2), 34};
    canvas.Stroke(Path({foot, top}, false), {Edge(green), 5});
    canvas.Stroke(Path({foot, top}, false), {green, 2.8});
    // Leaves are listed from the lowest up, on alternating sides. They start straight above the
    // foot although the stalk leans: at 26 up it has strayed at most 2 * 26 / 34, about 1.5, which
    // is still within its 5 wide outline.
    for (auto [y, side] : {std::pair{-10, -1}, {-15, 1}, {-22, -1}, {-26, 1}}) {
        const Point a = foot + Point{0, double(y)};
        Path leaf;
        leaf.Move(a)
            .Bend(a + Point{side * 6.0, -12}, a + Point{side * 14.0, -3})
            .Bend(a + Point{side * 6.0, -5}, a + Point{0, 4})
            .Close();
        canvas.Draw(leaf, Paint(Light(green, 0.35), green), {Edge(green), 1.5});
    }
    canvas.Draw(Path::Ellipse(foot + Point{4, -17}, 3.8, 7, 0.25), Paint(Light(tint, 0.45), tint), {Edge(tint), 1.5});
}
void Tomato(Canvas& canvas, Point foot, Colour tint, Chance& chance) {
    DrawTuft(canvas, foot - Point{0, 4}, 10, Colour::Parse("#58ad49"));
    for (Point p : Points{{-5, -6}, {5, -8}, {0, -15}}) {
        p = foot + p + Point{chance.Between(-1, 1), chance.Between(-1, 1)};
        canvas.Draw(Path::Circle(p, 3.9), Paint(Light(tint, 0.4), tint), {Edge(tint), 1.4});
    }
}
void Cabbage(Canvas& canvas, Point foot, Colour tint, Chance&) {
    DrawTuft(canvas, foot, 11, Dark(tint, 0.12));
    canvas.Fill(Path::Circle(foot - Point{0.6, 8}, 7.4), Paint(Light(tint, 0.55), Light(tint, 0.1)));
    for (double x : {-4.0, 0.0, 4.0}) {
        Path vein;
        canvas.Stroke(vein.Move(foot + Point{x * 0.3, -2}).Bend(foot + Point{x, -7}, foot + Point{x * 0.9, -13}),
                      {White.Faded(0.6), 1.4});
    }
}
// All parts scale with r, so they stay joined at any size. With r = 10 the body reaches 16.2 above
// the foot, and the stem runs from 15 to 19, its lower end overlapping the body.
void Pumpkin(Canvas& canvas, Point foot, Colour tint, Chance& chance) {
    canvas.Fill(Path::Ellipse(foot + Point{-7, -1}, 9, 5), Colour::Parse("#4fa047"));
    canvas.Fill(Path::Ellipse(foot + Point{8, 0}, 7, 4), Colour::Parse("#62b551"));
    const double r = chance.Between(8.5, 10.5);
    canvas.Draw(Path::Ellipse(foot - Point{0, r * 0.7}, r * 1.15, r * 0.92), Paint(Light(tint, 0.4), Dark(tint, 0.1)),
                {Edge(tint), 2});
    canvas.Stroke(Path::Ellipse(foot - Point{0, r * 0.7}, r * 0.5, r * 0.9), {Dark(tint, 0.25).Faded(0.7), 1.5});
    canvas.Stroke(Path({foot - Point{0, r * 1.5}, foot - Point{-2, r * 1.9}}, false), {Colour::Parse("#4b8a3f"), 3});
}
void Carrot(Canvas& canvas, Point foot, Colour tint, Chance& chance) {
    const Colour green = Colour::Parse("#5fb84e");
    canvas.Draw(Path::Ellipse(foot - Point{0, 2}, 4.6, 3.6), Paint(Light(tint, 0.3), tint), {Edge(tint), 1.6});
    // Outer leaves come first and the middle one last, on top. Tips drop by half their distance
    // from the middle: at x = 7 the end is 15.5 above the foot, at 0 it is 19.
    for (double x : {-7.0, 7.0, -3.5, 3.5, 0.0}) {
        Path leaf;
        leaf.Move(foot - Point{0, 4})
            .Bend(foot + Point{x * 0.4, -14}, foot + Point{x + chance.Between(-1, 1), -19 + std::abs(x) * 0.5});
        canvas.Stroke(leaf, {Edge(green), 4.6});
        canvas.Stroke(leaf, {Light(green, x < 0 ? 0.3 : 0), 2.6});
    }
}
void Flowers(Canvas& canvas, Point foot, Colour tint, Chance& chance) {
    DrawFlower(canvas, foot, chance.Between(14, 19), tint);
}
// Takes a Chance only to fit the Crop signature; sprouts look alike apart from tint and scale.
void Sprout(Canvas& canvas, Point foot, Colour tint, Chance&) {
    for (double side : {-1.0, 1.0}) {
        Path leaf;
        leaf.Move(foot)
            .Bend(foot + Point{side * 2, -9}, foot + Point{side * 8, -8})
            .Bend(foot + Point{side * 6, -2}, foot)
            .Close();
        canvas.Draw(leaf, Paint(Light(tint, 0.4), tint), {Edge(tint), 1.4});
    }
}

Drawing FlowerBed(Members& m, Spot at) {
    const auto size = m.Numbers("size", {2, 1});
    std::vector<Colour> colours;
    const Json& list = m.Part("colours");
    // Anything other than an array gives the four default colours. An empty array is still taken
    // as given, and the check below rejects it, since the row's colour is found modulo the number
    // of colours.
    for (const Json& c : list.is_array() ? list : Json{"#ff7f9c", "#ffd54f", "#ffffff", "#b58cf0"})
        colours.push_back(Colour::Parse(c.get<std::string>()));
    if (colours.empty()) throw std::runtime_error("a flower bed needs colours");
    const Spot to = at + Spot{size[0], size[1], 0.4};
    return {{at, to}, [=](Canvas& canvas) {
                const double r = 0.12;
                const Colour stone = Colour::Parse("#e2d4bd"), soil = Colour::Parse("#9a6440");
                canvas.CastShadow({at, {to.X, at.Y, 0.2}, {to.X, to.Y, 0.2}, {at.X, to.Y, 0}}, 0.8);
                canvas.Draw(Path({OnPaper(at), OnPaper(to.X, at.Y), OnPaper(to.X, to.Y), OnPaper(at.X, to.Y)}),
                            Paint(Light(stone, 0.3), stone), {Edge(stone), 2.6});
                canvas.Draw(Path({OnPaper(at.X + r, at.Y + r), OnPaper(to.X - r, at.Y + r), OnPaper(to.X - r, to.Y - r),
                                  OnPaper(at.X + r, to.Y - r)}),
                            Paint(Dark(soil, 0.12), Light(soil, 0.06)), {Edge(soil).Faded(0.6), 1.6});
                // Seeding from the size makes beds of equal size scatter their flowers alike; a 2
                // by 1 bed gives 63.
                Chance chance(std::uint64_t(size[0] * 31 + size[1]));
                int row = 0;
                // Each row has one colour, and the colours repeat in order. A bed 1 deep has rows
                // at 0.3, 0.57 and 0.84, so it shows only the first three colours.
                for (double y = at.Y + 0.3; y < to.Y - 0.12; y += 0.27, ++row) {
                    for (double x = at.X + 0.26; x < to.X - 0.12; x += 0.27) {
                        const Point foot = OnPaper(x + chance.Between(-0.05, 0.05), y + chance.Between(-0.05, 0.05));
                        DrawFlower(canvas, foot, chance.Between(9, 13), colours[std::size_t(row) % colours.size()]);
                    }
                }
            }};
}

void DrawBed(Canvas& canvas, Spot at, Spot to, Colour soil) {
    const Path bed({OnPaper(at), OnPaper(to.X, at.Y), OnPaper(to.X, to.Y), OnPaper(at.X, to.Y)});
    canvas.CastShadow({at, {to.X, at.Y, 0.25}, {to.X, to.Y, 0.25}, {at.X, to.Y, 0}});
    const double thick = 0.13 * CellUp;  // the height of the bed's edge above the grass
    // Only the two sides facing the viewer are drawn, hanging about 4.7 paper units below the
    // front edges. The top thus stays at ground height, and furrows and crops need no lift.
    canvas.Draw(
        Path({OnPaper(at.X, to.Y), OnPaper(to.X, to.Y), OnPaper(to.X, at.Y), OnPaper(to.X, at.Y) + Point{0, thick},
              OnPaper(to.X, to.Y) + Point{0, thick}, OnPaper(at.X, to.Y) + Point{0, thick}}),
        Dark(soil, 0.25), {Edge(soil), 2.8});
    // The top follows the sides so that its outline covers the seam; the light line then goes over
    // that outline along the front edges.
    canvas.Draw(bed, Paint(Light(soil, 0.1), soil), {Edge(soil), 2.8});
    canvas.Stroke(Path({OnPaper(at.X, to.Y), OnPaper(to.X, to.Y), OnPaper(to.X, at.Y)}, false), {Light(soil, 0.5), 2});
}

Drawing Field(Members& m, Spot at) {
    // Each crop has its drawing function, usual colour and the least gap between plants, in cells.
    // The entry with a null function leaves the soil bare.
    static const std::map<std::string, std::tuple<Crop, const char*, double>, std::less<>> Crops = {
        {"wheat", {Wheat, "#f6c544", 0.36}},
        {"corn", {Corn, "#ffd23f", 0.5}},
        {"tomato", {Tomato, "#f2543d", 0.46}},
        {"cabbage", {Cabbage, "#9bd65f", 0.5}},
        {"pumpkin", {Pumpkin, "#ff9a3d", 0.56}},
        {"carrot", {Carrot, "#ff8b3d", 0.4}},
        {"flowers", {Flowers, "#b58cf0", 0.34}},
        {"sprouts", {Sprout, "#79c95a", 0.42}},
        {"", {nullptr, "#9a6440", 1}}};
    const auto size = m.Numbers("size", {3.6, 3.6});
    const std::string name = m.Text("crop", "");
    auto found = Crops.find(name);
    if (found == Crops.end()) throw std::runtime_error(fmt::format("no field grows '{}'", name));
    const auto [crop, usual, gap] = found->second;
    const Colour tint = m.Colour("colour", Colour::Parse(usual)), soil = m.Colour("soil", Colour::Parse("#b27a4b"));
    const double grown = m.Number("grown", 1);  // the size of the crop; 1 is ripe
    const bool hasBed = m.Flag("bed", true);
    const Spot to = at + Spot{size[0], size[1], 0.6};
    // Crop and gap are captured by name because they are structured bindings, which a default
    // capture does not take before C++20.
    return {{at, to}, [=, crop = crop, gap = gap](Canvas& canvas) {
                if (hasBed) DrawBed(canvas, at, to, soil);
                // The seed depends only on the length of the crop's name, so tomato and carrot
                // start from the same sequence, whatever the field's size.
                Chance chance(name.size() + 11);
                // Rows are about 0.62 apart, then spread evenly: a depth of 3.6 gives 6 rows, 0.6
                // apart, the first at 0.3. The minimum of 1 also keeps the division below from
                // meeting zero.
                const int rows = std::max(1, int(std::lround(size[1] / 0.62)));
                for (int row = 0; row < rows; ++row) {
                    const double y = at.Y + size[1] * (row + 0.5) / rows;
                    const Path furrow({OnPaper(at.X + 0.2, y), OnPaper(to.X - 0.2, y)}, false);
                    if (hasBed) {
                        // Order matters here: the wide shadow is mostly covered by the ridge and
                        // shows along its lower side, and the highlight lies on the ridge's upper
                        // part.
                        canvas.Stroke(furrow.Shifted({0, 3}), {Dark(soil, 0.34), 12});
                        canvas.Stroke(furrow, {Dark(soil, 0.1), 11});
                        canvas.Stroke(furrow.Shifted({0, -3}), {Light(soil, 0.16), 3});
                    }
                    // Rounding down keeps plants at least a gap apart once two or more fit: wheat
                    // in 3.6 cells gets int(3.2 / 0.36) = 8 plants, 0.4 apart.
                    const int plants = std::max(1, int((size[0] - 0.4) / gap));
                    for (int i = 0; crop && i < plants; ++i) {
                        const double x = at.X + 0.2 + (size[0] - 0.4) * (i + 0.5) / plants;
                        // The local must live until the crop is drawn, as it holds the shifted and
                        // scaled coordinates. The crop is therefore drawn at (0, 0), and scaling
                        // by grown keeps its foot in place.
                        auto placed = canvas.Placed(OnPaper(x + chance.Between(-0.03, 0.03), y), grown, grown);
                        crop(canvas, {0, 0}, tint, chance);
                    }
                }
            }};
}

}  // namespace

// The table is built on the first call and lasts until the program ends, so callers may keep the
// reference.
const Shapes& GardenShapes() {
    static const Shapes All = {{"flowerbed", FlowerBed}, {"field", Field}};
    return All;
}

}  // namespace artkit
