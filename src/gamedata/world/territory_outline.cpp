#include "gamedata/world/territory_outline.h"

#include <algorithm>
#include <set>

#include "gamedata/world/vector_extension.h"

namespace TerritoryOutline {

std::vector<Int2> removeInternalElements(const std::vector<Int2>& cells, const LinearMatrix& state, Int2 size) {
    const auto isBorder = [&](Int2 cell) {
        const int territory = state[cell].TerritoryId;
        if (!territory) return false;
        for (int x = std::max(cell.x - 1, 0); x <= std::min(cell.x + 1, size.x - 1); ++x)
            for (int y = std::max(cell.y - 1, 0); y <= std::min(cell.y + 1, size.y - 1); ++y)
                if (state[{x, y}].TerritoryId != territory) return true;
        return false;
    };
    std::vector<Int2> border;
    std::ranges::copy_if(cells, std::back_inserter(border), isBorder);
    return border;
}

std::vector<Int2> sequentialSorting(const std::vector<Int2>& cells) {
    constexpr Int2 steps[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, -1}, {-1, 1}, {1, -1}};
    std::set<std::pair<int, int>> left;
    for (const Int2 cell : cells) left.emplace(cell.x, cell.y);
    std::vector<Int2> chain;
    const auto take = [&](Int2 cell) {
        if (!left.erase({cell.x, cell.y})) return false;
        chain.push_back(cell);
        return true;
    };
    if (!cells.empty()) take(cells[0]);
    for (std::size_t i = 0; i < chain.size(); ++i) {
        const Int2 cell = chain[i];
        std::ranges::any_of(steps, [&](Int2 step) { return take(cell + step); });
    }
    return chain;
}

std::vector<Int2> removeIntermediateElements(const std::vector<Int2>& points) {
    if (points.empty()) return {};
    std::vector<Int2> corners{points[0]};
    for (std::size_t i = 1; i < points.size(); ++i)
        if (points[i].x != corners.back().x && points[i].y != corners.back().y) corners.push_back(points[i - 1]);
    return corners;
}

std::vector<Vec2> toWorldSpace(const std::vector<Int2>& corners) {
    std::vector<Vec2> outline;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Int2 c = corners[i], p = corners[(i + corners.size() - 1) % corners.size()],
                   n = corners[(i + 1) % corners.size()];
        Int2 vertex{0, 0};  // where several rules hold, the last one counts
        if ((p.x < c.x && c.y < n.y) || (c.x < n.x && p.y < c.y)) vertex = c + Int2(1, 0);
        if ((n.x < c.x && p.y < c.y) || (c.x < p.x && c.y < n.y)) vertex = c + Int2(1, 1);
        if ((c.x < p.x && n.y < c.y) || (n.x < c.x && c.y < p.y)) vertex = c + Int2(0, 1);
        if ((c.x < n.x && c.y < p.y) || (p.x < c.x && n.y < c.y)) vertex = c;
        outline.push_back(VectorExtension::toWorldDimension(vertex));
    }
    return outline;
}

std::vector<Vec2> Of(const std::vector<Int2>& cells, const LinearMatrix& state, Int2 size) {
    return toWorldSpace(removeIntermediateElements(sequentialSorting(removeInternalElements(cells, state, size))));
}

}  // namespace TerritoryOutline
