#pragma once
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "engine/core/geometry.h"

/// The way of a flying reward: on an arc round the origin, from one point to the other.
inline Vec2 Slerp(Vec2 from, Vec2 to, float t) {
    const float start = std::atan2(from.y, from.x);
    const float turn = std::remainder(std::atan2(to.y, to.x) - start, 2 * std::numbers::pi_v<float>);
    return std::lerp(glm::length(from), glm::length(to), t) *
           Vec2(std::cos(start + turn * t), std::sin(start + turn * t));
}
