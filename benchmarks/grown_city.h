#pragma once
#include <cstddef>
#include <vector>

class UnitBase;

/// What fills the city of a `MeasuredGame`, on closed land too.
namespace GrownCity {

/// The first roads grow into a close net of so many tiles.
void LayRoads(std::size_t tiles);
/// Cottages that earn their rent.
std::vector<UnitBase*> BuildCottages(std::size_t count);

}  // namespace GrownCity
