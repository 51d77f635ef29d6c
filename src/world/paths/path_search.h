#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/geometry.h"

/// The cells of a way, in walking order; empty when there is no way.
using GridPath = std::vector<Int2>;

/// An A* search over cells that knows nothing of the city; `Pathfinder` runs it on the grid. Costs are squared
/// distances, so the search heads straight for its target. Its memory serves one search after the other.
class PathSearch {
public:
    using IsUsable = std::function<bool(Int2 cell)>;

    explicit PathSearch(Int2 size = Int2(0));

    static int GetDistance(Int2 a, Int2 b) { return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y); }

    /// Finds the way to `to`, from the first step after `from`. Diagonal steps may lead past the corners of blocked
    /// cells.
    GridPath Find(Int2 from, Int2 to, IsUsable isUsable);

    // ---- a search in pieces
    void Begin(Int2 from, Int2 to, IsUsable isUsable);
    /// Takes the search on by one more cell. False when it is over.
    bool Step();
    GridPath Way() const;

private:
    enum class Visit : std::uint8_t { Never, Open, Closed };
    struct Tile {
        int GCost = 0;
        std::uint8_t Parent = 0;  // the step that led here
        Visit State = Visit::Never;
    };

    bool IsInside(Int2 cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < _size.x && cell.y < _size.y; }
    unsigned Index(Int2 cell) const { return unsigned(cell.x * _size.y + cell.y); }
    bool IsReachable();
    void Open(Int2 cell);
    void Expand(Int2 cell);

    Int2 _size, _from{0}, _to{0};
    IsUsable _isUsable;
    bool _isFound = false;
    std::vector<Int2> _flooded;
    std::vector<Tile> _tiles;          // column by column
    std::vector<std::uint64_t> _open;  // a heap: the priority in the upper half of each, the index in the lower
};
