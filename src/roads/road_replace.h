#pragma once
#include "units/unit_replace.h"

/// A road tile on the grid. Its picture shows where the road goes on.
class RoadReplace final : public BaseReplaceComponent {
public:
    static constexpr int TileSize = 6;

    explicit RoadReplace(UnitBase& unit) : BaseReplaceComponent(unit, {TileSize, TileSize}) {}

    /// Cars and citizens move on it; workers do not.
    MoveRules GetRules() const override { return {true, true, false, true}; }
    /// Joins the road tiles that touch it on the grid.
    void CheckNeighbors();
};
