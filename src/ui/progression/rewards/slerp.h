#pragma once
#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec3.hpp>

#include "engine/core/geometry.h"

/// The way of a flying reward between two points: a flat arc round a point far behind the screen. An arc round a point
/// on the screen would swing out over the edges.
inline Vec2 Slerp(Vec2 from, Vec2 to, float t) {
    constexpr float Depth = 1500;
    const glm::vec3 start(from, Depth), end(to, Depth), startsTo = glm::normalize(start), endsTo = glm::normalize(end);
    const float turn = std::acos(std::min(glm::dot(startsTo, endsTo), 1.0f));
    if (turn < 0.001f) return glm::mix(from, to, t);
    const glm::vec3 direction = (std::sin((1 - t) * turn) * startsTo + std::sin(t * turn) * endsTo) / std::sin(turn);
    return Vec2(direction * std::lerp(glm::length(start), glm::length(end), t));
}
