#pragma once
#include <array>
#include <cstddef>
#include <string_view>

#include "engine/core/geometry.h"

/// The four directions of the road net. On the screen Up leads to the upper right, Left to the upper left.
enum class Side { None, Up, Left, Right, Down };

constexpr Side AllSides[] = {Side::Up, Side::Left, Side::Right, Side::Down};

/// Holds one value for each side of a road tile.
template <class T>
struct SideMap {
    std::array<T, 4> Values{};  // in the order of `AllSides`

    /// The value for this side of the road tile. Throws for `Side::None`.
    T& operator[](Side side) { return Values.at(std::size_t(side) - 1); }
    const T& operator[](Side side) const { return Values.at(std::size_t(side) - 1); }
    friend bool operator==(const SideMap&, const SideMap&) = default;
};

struct SideFacts {
    std::string_view Name;
    char Letter;     // for this side in the names of pictures
    Int2 Step;       // to the next cell
    Vec2 Direction;  // in the world, two cells long: the unit of all distances along roads
    Side Opposite;
    Side Turn;  // after a quarter turn to the left
};

inline const SideFacts& FactsOf(Side side) {
    constexpr float X = 0.459f, Y = 0.2280677f;
    static const SideFacts facts[] = {
        {"None", '-', {0, 0}, {X, Y}, Side::None, Side::None},    {"Up", 'u', {0, -1}, {X, Y}, Side::Down, Side::Left},
        {"Left", 'l', {-1, 0}, {-X, Y}, Side::Right, Side::Down}, {"Right", 'r', {1, 0}, {X, -Y}, Side::Left, Side::Up},
        {"Down", 'd', {0, 1}, {-X, -Y}, Side::Up, Side::Right},
    };
    return facts[std::size_t(side)];
}
