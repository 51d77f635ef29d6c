#pragma once

// The isometric world as the drawing kit sees it: cells on the ground, heights above it, and where they land on paper.

#include <array>
#include <vector>

namespace artkit {

/// A place in the world, in cells: x runs to the lower right, y to the lower left, z up. A cell of height is as long as
/// a cell's side on the ground.
struct Spot {
    double X = 0, Y = 0, Z = 0;
    friend Spot operator+(Spot a, Spot b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
    friend Spot operator-(Spot a, Spot b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
    friend Spot operator*(Spot a, double s) { return {a.X * s, a.Y * s, a.Z * s}; }
};

/// A place on paper, with y downwards, in units of which 128 make a unit of the game's world. So a pen is equally thick
/// in every atlas, whose density only says how many pixels that becomes.
struct Point {
    double X = 0, Y = 0;
    friend Point operator+(Point a, Point b) { return {a.X + b.X, a.Y + b.Y}; }
    friend Point operator-(Point a, Point b) { return {a.X - b.X, a.Y - b.Y}; }
    friend Point operator*(Point a, double s) { return {a.X * s, a.Y * s}; }
};
using Points = std::vector<Point>;

inline constexpr double PaperPerUnit = 128;
inline constexpr double CellRight = 0.2295 * PaperPerUnit;     // half a cell's width on paper
inline constexpr double CellDown = 0.11403385 * PaperPerUnit;  // half a cell's depth on paper
inline constexpr double CellUp = 0.2817 * PaperPerUnit;        // how far up the paper a height of one cell reaches

inline Point OnPaper(Spot s) {
    return {(s.X - s.Y) * CellRight, (s.X + s.Y) * CellDown - s.Z * CellUp};
}
inline Point OnPaper(double x, double y, double z = 0) {
    return OnPaper(Spot{x, y, z});
}
inline Point Between(Point a, Point b, double t) {
    return a + (b - a) * t;
}
inline Spot Between(Spot a, Spot b, double t) {
    return a + (b - a) * t;
}

Points Hull(Points points);

/// An upright box in the world that a part of a drawing fills, to tell which parts stand in front of others.
struct Room {
    Spot From, To;
    void Include(const Room& other);
};

/// Returns the order in which to draw parts that fill the boxes `rooms`, from back to front. Parts that run into each
/// other keep their given order.
std::vector<std::size_t> BackToFront(const std::vector<Room>& rooms);

}  // namespace artkit
