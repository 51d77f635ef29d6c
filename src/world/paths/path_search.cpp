/*
 * Searches a way over a board of cells, either at once with Find or in pieces with Begin, Step and
 * Way. Begin first floods the land from the target and leaves the heap empty when the start can't
 * be reached, so that Step ends at once and Way returns nothing. Otherwise Step takes the cheapest
 * open cell from the heap and expands it, until that cell is the target. The flood and the search
 * share the same tiles.
 */
#include "world/paths/path_search.h"

#include <algorithm>

namespace {
// Tiles store an index into this table as their parent, and Way subtracts the same step to walk
// back.
constexpr Int2 NeighbourSteps[] = {{1, -1}, {-1, -1}, {1, 1}, {-1, 1}, {0, -1}, {1, 0}, {0, 1}, {-1, 0}};
}

PathSearch::PathSearch(Int2 size) : _size(size), _tiles(std::size_t(size.x) * std::size_t(size.y)) {}

GridPath PathSearch::Find(Int2 from, Int2 to, IsUsable isUsable) {
    Begin(from, to, std::move(isUsable));
    while (Step()) {
    }
    return Way();
}

void PathSearch::Begin(Int2 from, Int2 to, IsUsable isUsable) {
    _from = from;
    _to = to;
    _isUsable = std::move(isUsable);
    _isFound = false;
    _open.clear();
    if (!IsInside(from) || !IsInside(to) || !_isUsable(to) || !IsReachable()) return;
    // Wipes the marks of the flood, which would make the search take the land around the target
    // for closed.
    std::ranges::fill(_tiles, Tile());
    Open(from);
}

/// True when any way leads to the target. Floods the land around the target to find out: the search itself would have
/// to sort every cell to learn that there is no way.
bool PathSearch::IsReachable() {
    std::ranges::fill(_tiles, Tile());
    _flooded.assign(1, _to);
    for (std::size_t i = 0; i < _flooded.size(); ++i)
        for (const Int2 step : NeighbourSteps) {
            const Int2 next = _flooded[i] + step;
            if (next == _from) return true;
            if (!IsInside(next) || _tiles[Index(next)].State == Visit::Closed) continue;
            _tiles[Index(next)].State = Visit::Closed;
            if (_isUsable(next)) _flooded.push_back(next);
        }
    return false;
}

bool PathSearch::Step() {
    if (_isFound || _open.empty()) return false;
    std::pop_heap(_open.begin(), _open.end(), std::greater());
    // Undoes Index: with 8 cells to a column, cell (2, 3) has index 19, and 19 / 8 = 2, 19 % 8 =
    // 3.
    const int index = int(_open.back() & 0xffffffff);
    _open.pop_back();
    const Int2 cell(index / _size.y, index % _size.y);
    _isFound = cell == _to;
    if (!_isFound) Expand(cell);
    return !_isFound;
}

void PathSearch::Open(Int2 cell) {
    Tile& tile = _tiles[Index(cell)];
    tile.State = Visit::Open;
    // The estimate is squared: a target 3 cells off in a straight line counts 9, though three
    // steps cost 3. Equal priorities are settled by the lower index.
    _open.push_back(std::uint64_t(tile.GCost + GetDistance(cell, _to)) << 32 | Index(cell));
    std::push_heap(_open.begin(), _open.end(), std::greater());
}

void PathSearch::Expand(Int2 cell) {
    Tile& current = _tiles[Index(cell)];
    if (current.State == Visit::Closed) return;  // a cell to which a better way was found is in the heap twice
    current.State = Visit::Closed;
    for (std::uint8_t step = 0; step < std::size(NeighbourSteps); ++step) {
        const Int2 next = cell + NeighbourSteps[step];
        if (!IsInside(next)) continue;
        Tile& tile = _tiles[Index(next)];
        // Closing an unusable cell here spares asking about it again from its other neighbours.
        if (tile.State == Visit::Never && !_isUsable(next)) tile.State = Visit::Closed;
        const int cost = current.GCost + GetDistance(cell, next);
        if (tile.State == Visit::Closed || (tile.State == Visit::Open && cost >= tile.GCost)) continue;
        tile.GCost = cost;
        tile.Parent = step;
        Open(next);
    }
}

GridPath PathSearch::Way() const {
    GridPath way;
    if (!_isFound) return way;
    // Stops before the start, so a search from a cell to itself gives an empty way.
    for (Int2 cell = _to; cell != _from; cell -= NeighbourSteps[_tiles[Index(cell)].Parent]) way.push_back(cell);
    std::ranges::reverse(way);
    return way;
}
