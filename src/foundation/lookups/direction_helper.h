#pragma once
#include <string_view>

#include "engine/core/geometry.h"

/// The directions in which one can walk over the grid, as the map shows them: N is up.
enum class WorldDirection { N, NE, E, SE, S, SW, W, NW };

/// Finds the walking animation for a direction. Five serve all eight directions: those to the right are mirrored.
namespace DirectionHelper {

struct Way {
    WorldDirection Direction;
    Int2 Step;                          // from a cell of the grid to the next one
    std::string_view AnimationPostfix;  // how the animation's name ends: "Top" in "baker_WalkTop"
    bool IsFlipX;
};
inline constexpr Way Directions[] = {
    {WorldDirection::W, {-1, 1}, "Side", false},       {WorldDirection::S, {1, 1}, "Bottom", false},
    {WorldDirection::N, {-1, -1}, "Top", false},       {WorldDirection::E, {1, -1}, "Side", true},
    {WorldDirection::SW, {0, 1}, "SideBottom", false}, {WorldDirection::NE, {0, -1}, "SideTop", true},
    {WorldDirection::NW, {-1, 0}, "SideTop", false},   {WorldDirection::SE, {1, 0}, "SideBottom", true}};

constexpr const Way* Find(WorldDirection direction) {
    for (const Way& way : Directions)
        if (way.Direction == direction) return &way;
    return nullptr;
}
/// How the names of the walking animations for a direction end; empty for an invalid direction.
constexpr std::string_view AnimationPostfix(WorldDirection direction) {
    const Way* way = Find(direction);
    return way ? way->AnimationPostfix : std::string_view();
}
constexpr bool IsFlipX(WorldDirection direction) {
    const Way* way = Find(direction);
    return way && way->IsFlipX;
}

}  // namespace DirectionHelper
