#pragma once

// What the details of walls share.

#include <array>
#include <vector>

#include "artkit/kit/walls.h"

namespace artkit {

/// A detail's own rectangle on the wall.
struct Spread {
    double Width, Height;
    std::vector<std::array<double, 2>> Places;  // share of the wall's width, height of the foot

    Spread(Members& members, double width, double height, double up);
    template <typename Draw>
    void Each(const Wall& wall, const Draw& draw) const {
        for (auto [share, up] : Places) draw(wall.Width * share - Width / 2, up);
    }
};

Detail Window(Members& m);
Detail Door(Members& m);

}  // namespace artkit
