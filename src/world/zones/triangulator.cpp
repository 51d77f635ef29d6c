/*
 * Splits an outline into triangles by cutting off one corner at a time. It works on a list of
 * indices, first put in counter-clockwise order, and leaves the points themselves unchanged. Each
 * cut stores three indices and removes the middle one, until two remain.
 */
#include "world/zones/triangulator.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace {
float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}
bool IsInside(Vec2 a, Vec2 b, Vec2 c, Vec2 point) {
    // Expects a, b, c counter-clockwise. A point on an edge counts as inside.
    return Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0 && Cross(b - a, point - a) >= 0;
}
/// The area of a polygon, above 0 when its points run counter-clockwise.
float SignedArea(const std::vector<Vec2>& points) {
    float area = 0;
    // Starting from the last point includes the edge that closes the outline. It needs at least
    // one point, which Triangulate ensures.
    Vec2 before = points.back();
    for (const Vec2 point : points) {
        area += Cross(before, point);
        before = point;
    }
    return area / 2;
}
}  // namespace

bool Triangulator::IsEar(const std::vector<int>& outline, std::size_t u, std::size_t v, std::size_t w) const {
    const auto point = [&](std::size_t i) { return _points[std::size_t(outline[i])]; };
    const Vec2 a = point(u), b = point(v), c = point(w);
    // Rejects corners that bend inwards and those whose three points lie on a line.
    if (Cross(b - a, c - a) < std::numeric_limits<float>::denorm_min()) return false;
    for (std::size_t i = 0; i < outline.size(); ++i)
        if (i != u && i != v && i != w && IsInside(a, b, c, point(i))) return false;
    return true;
}

std::vector<int> Triangulator::Triangulate() const {
    std::vector<int> triangles;
    if (_points.size() < 3) return triangles;
    std::vector<int> outline(_points.size());
    std::iota(outline.begin(), outline.end(), 0);
    if (SignedArea(_points) <= 0) std::ranges::reverse(outline);

    // Gives up after going round the outline twice without finding an ear, a corner that can be cut off: the outline
    // then crosses itself.
    std::size_t triesLeft = 2 * outline.size();
    // With four points the first corner tried is 3, 0, 1. Once 0 is cut off, v points at the next
    // corner, and 1, 2, 3 follows.
    for (std::size_t v = outline.size() - 1; outline.size() > 2;) {
        if (triesLeft-- == 0) return triangles;
        const std::size_t count = outline.size();
        const std::size_t u = v < count ? v : 0;
        v = u + 1 < count ? u + 1 : 0;
        const std::size_t w = v + 1 < count ? v + 1 : 0;
        if (!IsEar(outline, u, v, w)) continue;
        triangles.insert(triangles.end(), {outline[u], outline[v], outline[w]});
        outline.erase(outline.begin() + std::ptrdiff_t(v));
        // Each cut changes the outline, so corners that failed before get two more rounds.
        triesLeft = 2 * outline.size();
    }
    // Turns the triples clockwise: 3 0 1, 1 2 3 becomes 3 2 1, 1 0 3.
    std::ranges::reverse(triangles);
    return triangles;
}
