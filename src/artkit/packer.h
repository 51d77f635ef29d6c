#pragma once

// Finds room for rectangles on as few pages as possible.

#include <vector>

namespace artkit {

struct Packed {
    int Page = 0, X = 0, Y = 0;
};

struct Packing {
    std::vector<Packed> Places;    // in the order of the sizes given
    std::vector<int> PageHeights;  // how much of every page is used
};

struct Size {
    int Width = 0, Height = 0;
};

/// Every rectangle begins at a multiple of `grid`, and at least `grid` px stay free round it and at the page's edges: a
/// copy of the page made smaller by up to `grid` times then never mixes two neighbours. Throws std::length_error for a
/// rectangle that no page can hold.
Packing Pack(const std::vector<Size>& sizes, int pageSize, int grid);

}  // namespace artkit
