#include "artkit/picture.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace artkit {

Picture Trimmed(const Picture& picture) {
    int left = picture.Width, top = picture.Height, right = -1, bottom = -1;
    for (int y = 0; y < picture.Height; ++y) {
        for (int x = 0; x < picture.Width; ++x) {
            if (picture.At(x, y).A < 3) continue;  // too faint to be seen: the far ends of blurred shadows
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = y;
        }
    }
    if (right < 0) left = top = right = bottom = 0;
    Picture result(right - left + 1, bottom - top + 1);
    for (int y = 0; y < result.Height; ++y) {
        std::copy_n(&picture.At(left, top + y), result.Width, &result.At(0, y));
    }
    result.PivotX = picture.PivotX - left;
    result.PivotY = picture.PivotY - top;
    result.Footprint = picture.Footprint;
    return result;
}

std::vector<std::array<int, 2>> TapOutline(const Picture& picture) {
    using Corner = std::array<int, 2>;
    std::vector<Corner> corners, back;  // down the left side of the picture, and down its right side
    for (int y = 0; y < picture.Height; ++y) {
        int left = 0, right = picture.Width - 1;
        while (left <= right && picture.At(left, y).A < 128) ++left;
        if (left > right) continue;
        while (picture.At(right, y).A < 128) --right;
        for (int bottom : {0, 1}) {
            corners.push_back({left, y + bottom});
            back.push_back({right + 1, y + bottom});
        }
    }
    corners.insert(corners.end(), back.rbegin(), back.rend());
    // Weighs how much the outline would change without a corner. Cutting off part of the drawing counts ten times as
    // much as filling a dent.
    const auto areaAt = [&](std::size_t i) {
        const std::size_t count = corners.size();
        const Corner &a = corners[(i + count - 1) % count], &b = corners[i], &c = corners[(i + 1) % count];
        const std::int64_t turn = std::int64_t(b[0] - a[0]) * (c[1] - a[1]) - std::int64_t(b[1] - a[1]) * (c[0] - a[0]);
        return turn < 0 ? turn * -10 : turn;
    };
    while (corners.size() > 24) {  // leaves out the corner that is missed least
        std::size_t least = 0;
        std::int64_t smallest = INT64_MAX;
        for (std::size_t i = 0; i < corners.size() && smallest > 0; ++i)
            if (const std::int64_t area = areaAt(i); area < smallest) smallest = area, least = i;
        corners.erase(corners.begin() + std::ptrdiff_t(least));
    }
    return corners;
}

void PlaceOnPage(const Picture& picture, Picture& page, int x, int y, int bleed, bool tile) {
    for (int row = 0; row < picture.Height; ++row) {
        std::copy_n(&picture.At(0, row), picture.Width, &page.At(x, y + row));
    }
    const int left = std::max(0, x - bleed), right = std::min(page.Width, x + picture.Width + bleed);
    const int top = std::max(0, y - bleed), bottom = std::min(page.Height, y + picture.Height + bleed);
    if (tile) {
        for (int py = top; py < bottom; ++py) {
            for (int px = left; px < right; ++px) {
                page.At(px, py) =
                    picture.At(std::clamp(px - x, 0, picture.Width - 1), std::clamp(py - y, 0, picture.Height - 1));
            }
        }
        return;
    }
    // Fills the transparent pixels round the drawing with its colours, ring by ring. Their alpha stays 0.
    std::vector<std::pair<int, int>> ring, next;
    std::vector<char> filled(std::size_t(right - left) * std::size_t(bottom - top));
    auto isFilled = [&](int px, int py) -> char& {
        return filled[std::size_t(py - top) * std::size_t(right - left) + std::size_t(px - left)];
    };
    for (int py = y; py < y + picture.Height; ++py) {
        for (int px = x; px < x + picture.Width; ++px) {
            if (page.At(px, py).A == 0) continue;
            isFilled(px, py) = 1;
            ring.emplace_back(px, py);
        }
    }
    for (int step = 0; step < 2 * bleed && !ring.empty(); ++step) {
        next.clear();
        for (auto [px, py] : ring) {
            for (auto [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
                int nx = px + dx, ny = py + dy;
                if (nx < left || nx >= right || ny < top || ny >= bottom || isFilled(nx, ny)) continue;
                isFilled(nx, ny) = 1;
                Pixel colour = page.At(px, py);
                colour.A = 0;
                page.At(nx, ny) = colour;
                next.emplace_back(nx, ny);
            }
        }
        std::swap(ring, next);
    }
}

}  // namespace artkit
