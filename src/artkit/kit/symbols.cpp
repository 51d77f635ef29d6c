/*
 * Draws small emblems, chosen by name, at a given size and slant. Each emblem is a plain function
 * that paints in its own unit square, with y growing downwards, and knows nothing of its place on
 * the paper. DrawSymbol first sets up slanted coordinates on the canvas and then calls the
 * function that FindSymbol takes from its table. A new emblem therefore needs a function with the
 * same signature and an entry in that table.
 */
#include "artkit/kit/symbols.h"

#include <fmt/format.h>

#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

namespace artkit {

namespace {

// All symbols fill the square from (-1, -1) to (1, 1), or a little more to the sides.

Points StarPoints(int tips, double inner) {
    // Even steps lie on the circle of radius 1, odd ones on that of `inner`, clockwise from the
    // top. With 5 tips and 0.5 the first two points are (0, -1) and about (0.29, -0.40).
    Points points;
    for (int i = 0; i < tips * 2; ++i) {
        const double r = i % 2 ? inner : 1, turn = i * std::numbers::pi / tips;
        points.push_back({std::sin(turn) * r, -std::cos(turn) * r});
    }
    return points;
}

void Bread(Canvas& canvas, Colour ink) {
    Path loaf;
    loaf.Move({-1.35, 0.75})
        .Curve({-1.9, -0.9}, {-0.6, -0.95}, {0, -0.9})
        .Curve({0.6, -0.95}, {1.9, -0.9}, {1.35, 0.75})
        .Close();
    canvas.Fill(loaf, Paint(Colour::Parse("#ffd28a"), Colour::Parse("#e59a48")));
    for (double x : {-0.6, 0.0, 0.6}) canvas.Stroke(Path({{x - 0.15, -0.5}, {x + 0.15, 0.1}}, false), {ink, 0.22});
}
void Cross(Canvas& canvas, Colour ink) {
    canvas.Stroke(Path({{0, -0.8}, {0, 0.8}}, false), {ink, 0.6});
    canvas.Stroke(Path({{-0.8, 0}, {0.8, 0}}, false), {ink, 0.6});
}
void Star(Canvas& canvas, Colour ink) {
    canvas.Fill(Path(StarPoints(5, 0.5)), ink);
}
void Heart(Canvas& canvas, Colour ink) {
    Path heart;
    heart.Move({0, 0.95})
        .Curve({-1.7, -0.1}, {-0.9, -1.4}, {0, -0.45})
        .Curve({0.9, -1.4}, {1.7, -0.1}, {0, 0.95})
        .Close();
    canvas.Fill(heart, ink);
}
void Fish(Canvas& canvas, Colour ink) {
    Path fish;
    fish.Move({-1.5, 0})
        .Curve({-0.7, -1}, {0.4, -0.9}, {0.8, -0.1})
        .Line({1.5, -0.6})
        .Line({1.5, 0.6})
        .Line({0.8, 0.1});
    // The belly repeats the curve of the back in reverse with y negated, so a change to one needs
    // the same change in the other.
    canvas.Fill(fish.Curve({0.4, 0.9}, {-0.7, 1}, {-1.5, 0}).Close(), ink);
    canvas.Fill(Path::Circle({-0.8, -0.12}, 0.13), Colour::Parse("#3b4a7a"));
}
void Cup(Canvas& canvas, Colour ink) {
    // The handle comes first because the cup has to cover its inner part: the ring starts at x
    // 0.37, and the box reaches to 0.7.
    canvas.Stroke(Path::Circle({0.75, 0.05}, 0.38), {ink, 0.22});
    canvas.Fill(Path::Box(-0.85, -0.5, 1.55, 1.3, 0.5), ink);
    for (double x : {-0.4, 0.15}) {
        Path steam;
        canvas.Stroke(steam.Move({x, -0.65}).Bend({x + 0.3, -0.85}, {x, -1.1}), {ink.Faded(0.8), 0.16});
    }
}
void Tool(Canvas& canvas, Colour ink) {
    canvas.Stroke(Path({{-0.6, 0.8}, {0.35, -0.35}}, false), {ink, 0.32});
    canvas.Stroke(Path({{-0.15, -0.75}, {0.8, 0.1}}, false), {ink, 0.55});
}
void Book(Canvas& canvas, Colour ink) {
    for (double side : {-1.0, 1.0}) {
        Path page;
        page.Move({0, -0.55})
            .Bend({side * 0.7, -1}, {side * 1.35, -0.6})
            .Line({side * 1.35, 0.65})
            .Bend({side * 0.7, 0.25}, {0, 0.75});
        canvas.Fill(page.Close(), side < 0 ? ink : Dark(ink, 0.12));
    }
}
void Flame(Canvas& canvas, Colour ink) {
    Path flame;
    flame.Move({0.1, -1.1}).Curve({0.2, -0.4}, {1, -0.1}, {0.7, 0.6}).Curve({0.4, 1.15}, {-0.5, 1.1}, {-0.75, 0.5});
    canvas.Fill(
        flame.Curve({-0.95, 0}, {-0.4, -0.2}, {-0.35, -0.6}).Curve({-0.1, -0.4}, {0.1, -0.7}, {0.1, -1.1}).Close(),
        ink);
}
void Flower(Canvas& canvas, Colour ink) {
    // The petals' centres are 0.62 apart and their radius is 0.4, so neighbours overlap. They
    // leave a hole of radius 0.22 in the middle, which the yellow disc of 0.36 closes.
    for (int i = 0; i < 6; ++i) {
        const double turn = i * std::numbers::pi / 3;
        canvas.Fill(Path::Circle({std::cos(turn) * 0.62, std::sin(turn) * 0.62}, 0.4), ink);
    }
    canvas.Fill(Path::Circle({}, 0.36), Colour::Parse("#ffcf3f"));
}
void Shirt(Canvas& canvas, Colour ink) {
    canvas.Fill(Path({{-0.35, -0.85},
                      {0, -0.6},
                      {0.35, -0.85},
                      {1.2, -0.4},
                      {0.9, 0.15},
                      {0.55, 0},
                      {0.55, 0.9},
                      {-0.55, 0.9},
                      {-0.55, 0},
                      {-0.9, 0.15},
                      {-1.2, -0.4}}),
                ink);
}
void Apple(Canvas& canvas, Colour ink) {
    canvas.Fill(Path::Circle({-0.32, 0.2}, 0.68), ink);
    canvas.Fill(Path::Circle({0.32, 0.2}, 0.68), ink);
    canvas.Stroke(Path({{0, -0.3}, {0.2, -0.95}}, false), {ink, 0.2});
}
void Letter(Canvas& canvas, Colour ink) {
    canvas.Fill(Path::Box(-1.2, -0.75, 2.4, 1.5, 0.15), ink);
    canvas.Stroke(Path({{-1.1, -0.6}, {0, 0.25}, {1.1, -0.6}}, false), {Edge(ink), 0.18});
}
void Gear(Canvas& canvas, Colour ink) {
    canvas.Fill(Path(StarPoints(8, 0.72)), ink);
    // Fills the notches of the star, which go in to 0.72, up to 0.8. Just the outer ends of the
    // tips stay visible as teeth.
    canvas.Fill(Path::Circle({}, 0.8), ink);
    canvas.Fill(Path::Circle({}, 0.32), Edge(ink));
}
// Gives the table something to call where no emblem is wanted, so DrawSymbol needs no test for
// null.
void Nothing(Canvas&, Colour) {}

}  // namespace

Symbol FindSymbol(const std::string& name) {
    static const std::map<std::string, Symbol, std::less<>> Symbols = {
        {"", Nothing},      {"bread", Bread}, {"cross", Cross}, {"star", Star},     {"heart", Heart},
        {"fish", Fish},     {"cup", Cup},     {"hammer", Tool}, {"book", Book},     {"flame", Flame},
        {"flower", Flower}, {"shirt", Shirt}, {"apple", Apple}, {"letter", Letter}, {"gear", Gear}};
    auto found = Symbols.find(name);
    if (found == Symbols.end()) throw std::runtime_error(fmt::format("there is no symbol '{}'", name));
    return found->second;
}

void DrawSymbol(Canvas& canvas, const std::string& name, Point middle, double radius, double slope, Colour ink) {
    // Must come before the symbol is drawn, as the symbol's own coordinates mean nothing without
    // it. Widths shrink to 0.86 of the radius: the fish's tail at x 1.5 ends 1.29 radii from the
    // middle.
    auto placed = canvas.Slanted(middle, radius * 0.86, radius, slope);
    FindSymbol(name)(canvas, ink);
}

}  // namespace artkit
