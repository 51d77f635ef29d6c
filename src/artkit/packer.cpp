#include "artkit/packer.h"

#include <algorithm>
#include <cstdint>
#include <numeric>
#include <stdexcept>
#include <tuple>

namespace artkit {

namespace {

/// The free part of a page while it fills from the top: its upper edge, as steps from left to right. Numbers count
/// fields of the grid, not pixels.
class Skyline {
public:
    explicit Skyline(int size) : _size(size), _heights(std::size_t(size), 0) {}

    /// Finds room for a rectangle where its lower edge is highest on the page, and leftmost among equals. False when
    /// there is no room.
    bool Add(int width, int height, int& x, int& y) {
        int best = _size + 1;
        for (int left = 0; left + width <= _size; ++left) {
            int top = *std::max_element(_heights.begin() + left, _heights.begin() + left + width);
            if (top + height < best) best = top + height, x = left, y = top;
        }
        if (best > _size) return false;
        std::fill_n(_heights.begin() + x, width, best);
        return true;
    }
    int Used() const { return *std::max_element(_heights.begin(), _heights.end()); }

private:
    int _size;
    std::vector<int> _heights;
};

}  // namespace

Packing Pack(const std::vector<Size>& sizes, int pageSize, int grid) {
    std::vector<std::size_t> order(sizes.size());
    std::iota(order.begin(), order.end(), 0);
    std::sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
        return std::tuple(-sizes[a].Height, -sizes[a].Width, a) < std::tuple(-sizes[b].Height, -sizes[b].Width, b);
    });
    Packing result;
    result.Places.resize(sizes.size());
    std::vector<Skyline> pages;
    const int fields = pageSize / grid - 1;  // one field stays free along the left and upper edge
    for (std::size_t i : order) {
        int width = (sizes[i].Width + grid - 1) / grid + 1, height = (sizes[i].Height + grid - 1) / grid + 1;
        if (width > fields || height > fields) throw std::length_error("larger than a page");
        Packed& place = result.Places[i];
        while (true) {
            if (place.Page == int(pages.size())) pages.emplace_back(fields);
            if (pages[std::size_t(place.Page)].Add(width, height, place.X, place.Y)) break;
            ++place.Page;
        }
        place.X = (place.X + 1) * grid;
        place.Y = (place.Y + 1) * grid;
    }
    for (const Skyline& page : pages) result.PageHeights.push_back((page.Used() + 1) * grid);
    return result;
}

}  // namespace artkit
