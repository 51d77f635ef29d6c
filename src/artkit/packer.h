#pragma once

// Finds room for rectangles on as few pages as possible.

#include <vector>

namespace artkit {

struct Packed {
    int Page = 0, X = 0, Y = 0;
};

struct Packing {
    std::vector<Packed> Places;    // in the order of the given sizes
    std::vector<int> PageHeights;  // how much of every page is used, in pixels
};

struct Size {
    int Width = 0, Height = 0;
};

/// Packs rectangles into pages. Every rectangle begins at a multiple of `grid`, with at least `grid` free pixels round
/// it and at the page's edges, so that copies of the page up to `grid` times smaller never mix two neighbours. Throws
/// std::length_error for a rectangle that no page can hold.
Packing Pack(const std::vector<Size>& sizes, int pageSize, int grid);

}  // namespace artkit
