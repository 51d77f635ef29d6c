#pragma once
#include <vector>

#include "gamedata/world/linear_matrix.h"

/// Turns the cells of a territory into its outline, a polygon in the flat world that is drawn.
namespace TerritoryOutline {

/// Keeps only a territory's border cells: those next to another territory. The world's own edge is no border.
std::vector<Int2> removeInternalElements(const std::vector<Int2>& cells, const LinearMatrix& state, Int2 size);
/// Sorts border cells into a chain, in which each cell is followed by a neighbour.
std::vector<Int2> sequentialSorting(const std::vector<Int2>& cells);
/// Keeps only the corners of a chain of border cells.
std::vector<Int2> removeIntermediateElements(const std::vector<Int2>& points);
/// Returns the outermost points of the cells at a territory's corners, in the flat world that is drawn.
std::vector<Vec2> toWorldSpace(const std::vector<Int2>& corners);

std::vector<Vec2> Of(const std::vector<Int2>& cells, const LinearMatrix& state, Int2 size);

}  // namespace TerritoryOutline
