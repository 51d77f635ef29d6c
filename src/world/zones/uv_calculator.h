#pragma once
#include <glm/vec3.hpp>
#include <span>
#include <vector>

#include "engine/core/geometry.h"

/// Lays a tiled picture over a surface in space: each triangle takes the picture from the axis that it faces most.
struct UvCalculator {
    enum class Facing { Up, Forward, Right };

    /// The place in the picture for each vertex; three vertices make a triangle. The picture covers a square of `scale`
    /// units.
    static std::vector<Vec2> CalculateUVs(std::span<const glm::vec3> vertices, float scale);
    static Facing FacingDirection(glm::vec3 normal);
};
