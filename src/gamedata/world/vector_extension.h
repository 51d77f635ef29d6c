#pragma once
#include "engine/core/geometry.h"

/// The city stands on a grid of cells (x, y) and is drawn flat: x leads down to the right, y down to the left.
namespace VectorExtension {

constexpr float CellWidth = 0.459f, CellHeight = 0.2280677f;

/// Turns a point of the grid into one of the flat world that is drawn. The corner (x, y) of a cell is its upper one on
/// the screen.
inline Vec2 worldDimension(Vec2 cell) {
    return {(cell.y - cell.x) * CellWidth * -0.5f, (cell.y + cell.x) * CellHeight * -0.5f};
}
/// Turns a point of the flat world that is drawn into one of the grid.
inline Vec2 gridDimension(Vec2 world) {
    const float x = world.x / CellWidth, y = world.y / CellHeight;
    return {x - y, -(x + y)};
}

inline Vec2 toWorldDimension(Vec2 cell) {
    return worldDimension(cell);
}
inline Vec2 toWorldDimension(Int2 cell) {
    return worldDimension(Vec2(cell));
}
inline Vec2 toGridDimension(Vec2 world) {
    return gridDimension(world);
}

/// Whether a point of the viewport, which goes from (0, 0) to (1, 1), is more than `margin` away from every edge.
inline bool IsWithin(Vec2 point, float margin) {
    return point.x > margin && point.x < 1 - margin && point.y > margin && point.y < 1 - margin;
}
template <class Record>
Vec2 GetUnitDataPosition(const Record& record) {
    return Vec2(record.Position());
}

}  // namespace VectorExtension
