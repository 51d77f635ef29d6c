/*
 * Gives each triangle flat picture coordinates by dropping the axis that its normal follows most.
 * Vertices are taken in threes, and the three share one direction, so a triangle is never split
 * between two projections.
 */
#include "world/zones/uv_calculator.h"

#include <cmath>
#include <glm/geometric.hpp>

UvCalculator::Facing UvCalculator::FacingDirection(glm::vec3 normal) {
    // Signs are dropped, so opposite sides of a surface are treated alike.
    const glm::vec3 along(std::abs(normal.x), std::abs(normal.y), std::abs(normal.z));
    // Chooses the direction that the surface faces most; among equals, Right before Forward, and Forward before Up.
    if (along.x >= along.z && along.x >= along.y) return Facing::Right;
    return along.z >= along.y ? Facing::Forward : Facing::Up;
}

std::vector<Vec2> UvCalculator::CalculateUVs(std::span<const glm::vec3> vertices, float scale) {
    std::vector<Vec2> uvs(vertices.size());
    for (std::size_t i = 0; i + 2 < vertices.size(); i += 3) {
        // The normal is not scaled to length 1, since only the proportions of its parts matter.
        const glm::vec3 normal = glm::cross(vertices[i + 1] - vertices[i], vertices[i + 2] - vertices[i]);
        const Facing facing = FacingDirection(normal);
        for (std::size_t k = i; k < i + 3; ++k) {
            const glm::vec3 v = vertices[k];
            uvs[k] = facing == Facing::Right     ? Vec2(v.y, v.z)
                     : facing == Facing::Forward ? Vec2(v.x, v.y)
                                                 : Vec2(v.x, v.z);
            // With a scale of 4, a vertex at 6 gets 1.5, half way into the second repeat. The
            // scale must not be 0.
            uvs[k] /= scale;
        }
    }
    return uvs;
}
