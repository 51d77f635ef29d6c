#include "artkit/kit/geometry.h"

#include <algorithm>
#include <cstddef>
#include <tuple>

namespace artkit {

Points Hull(Points points) {
    if (points.size() < 3) return points;
    auto turn = [](Point a, Point b, Point c) { return (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X); };
    std::sort(points.begin(), points.end(),
              [](Point a, Point b) { return std::tuple(a.X, a.Y) < std::tuple(b.X, b.Y); });
    Points hull;
    for (int half = 0; half < 2; ++half) {
        std::size_t start = hull.size();
        for (Point p : points) {
            while (hull.size() >= start + 2 && turn(hull[hull.size() - 2], hull.back(), p) <= 0) hull.pop_back();
            hull.push_back(p);
        }
        hull.pop_back();
        std::reverse(points.begin(), points.end());
    }
    return hull;
}

void Room::Include(const Room& other) {
    From = {std::min(From.X, other.From.X), std::min(From.Y, other.From.Y), std::min(From.Z, other.From.Z)};
    To = {std::max(To.X, other.To.X), std::max(To.Y, other.To.Y), std::max(To.Z, other.To.Z)};
}

std::vector<std::size_t> BackToFront(const std::vector<Room>& rooms) {
    // Whether `a` lies wholly behind `b` along x or y, or wholly below it: then `b` may hide `a`. When the reverse
    // holds along another axis, no line of sight meets both, and their order does not matter.
    auto parted = [](const Room& a, const Room& b) {
        constexpr double Touch = 0.02;
        return a.To.X <= b.From.X + Touch || a.To.Y <= b.From.Y + Touch || a.To.Z <= b.From.Z + Touch;
    };
    std::vector<std::size_t> order, waiting(rooms.size());
    for (std::size_t i = 0; i < rooms.size(); ++i) waiting[i] = i;
    while (!waiting.empty()) {
        auto free = std::find_if(waiting.begin(), waiting.end(), [&](std::size_t i) {
            return std::none_of(waiting.begin(), waiting.end(), [&](std::size_t other) {
                return other != i && parted(rooms[other], rooms[i]) && !parted(rooms[i], rooms[other]);
            });
        });
        // Parts that hide each other in a circle have no right order: they keep the one in which they were given.
        if (free == waiting.end()) free = waiting.begin();
        order.push_back(*free);
        waiting.erase(free);
    }
    return order;
}

}  // namespace artkit
