#pragma once
#include <vector>

#include "gamedata/world/linear_matrix.h"

/// Turns the cells of a territory into its outline, a polygon in the flat world.
namespace TerritoryOutline {

/// Keeps the cells on the border: those with a neighbour of another territory. The world's own edge is no border.
std::vector<Int2> removeInternalElements(const std::vector<Int2>& cells, const LinearMatrix& state, Int2 size);
/// Chains them, each cell with a neighbour that is not in the chain yet.
std::vector<Int2> sequentialSorting(const std::vector<Int2>& cells);
/// Keeps the corners of the chain.
std::vector<Int2> removeIntermediateElements(const std::vector<Int2>& points);
/// The corners' outer points.
std::vector<Vec2> toWorldSpace(const std::vector<Int2>& corners);

std::vector<Vec2> Of(const std::vector<Int2>& cells, const LinearMatrix& state, Int2 size);

}  // namespace TerritoryOutline
