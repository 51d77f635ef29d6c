#pragma once

// What the sources of wall details, such as windows and awnings, share.

#include <array>
#include <vector>

#include "artkit/kit/walls.h"

namespace artkit {

/// The size of a wall detail, and all places where it stands on the wall.
struct Spread {
    double Width, Height;
    std::vector<std::array<double, 2>> Places;  // as share of the wall's width, and height of the detail's foot

    Spread(Members& members, double width, double height, double up);
    template <typename Draw>
    void Each(const Wall& wall, const Draw& draw) const {
        for (auto [share, up] : Places) draw(wall.Width * share - Width / 2, up);
    }
};

Detail Window(Members& m);
Detail Door(Members& m);

}  // namespace artkit
