#pragma once
#include <vector>

#include "engine/core/geometry.h"

/// Cuts a polygon without holes into triangles, ear by ear.
class Triangulator {
public:
    explicit Triangulator(std::vector<Vec2> points) : _points(std::move(points)) {}

    /// The indices of three points for each triangle, clockwise. For an outline that crosses itself, only the triangles
    /// that were cut off before that was noticed.
    std::vector<int> Triangulate() const;

private:
    bool IsEar(const std::vector<int>& outline, std::size_t u, std::size_t v, std::size_t w) const;

    std::vector<Vec2> _points;
};
