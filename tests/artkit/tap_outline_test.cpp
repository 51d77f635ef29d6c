/*
 * Checks the outlines by which the game decides whether a building is tapped against the pixels of
 * the building's picture. The atlases come from a finished content build, found relative to the
 * working directory. For each sprite MissesOf lays a coarse grid over the picture, asks Contains
 * at each point and returns two shares, which must stay small.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "artkit/png_file.h"
#include "artkit/source_file.h"

using namespace artkit;

namespace {

using Outline = std::vector<std::array<int, 2>>;

/// As the game asks it.
bool Contains(const Outline& outline, double x, double y) {
    // Follows a ray to the right and flips the answer at each edge it crosses; an odd number of
    // crossings means inside. For the square from (0, 0) to (10, 10) and the point (4, 5), only
    // the right edge is crossed.
    bool isInside = false;
    // Starting with the last point as before includes the closing edge. For an empty outline the
    // subtraction wraps, but the loop does not run.
    for (std::size_t i = 0, before = outline.size() - 1; i < outline.size(); before = i++) {
        const auto [ax, ay] = outline[before];
        const auto [bx, by] = outline[i];
        // The first condition holds only if the ends lie on different sides of y, so a level edge
        // is skipped and by - ay is not 0. Comparing with > on both ends counts a corner shared by
        // two edges once.
        if ((ay > y) != (by > y) && x < ax + (bx - ax) * (y - ay) / (by - ay)) isInside = !isInside;
    }
    return isInside;
}

/// Shares of what is seen that no tap reaches, and of the outline that lies beside what is seen. Between the legs of a
/// tower one means the tower.
struct Misses {
    double Seen, Beside;
};
Misses MissesOf(const Outline& outline, const Picture& page, const std::array<int, 4>& rect) {
    constexpr int Step = 4;
    const auto [left, top, width, height] = rect;
    int seen = 0, unreached = 0, inside = 0, beside = 0;
    for (int y = Step / 2; y < height; y += Step) {
        const auto isSeen = [&](int x) { return page.At(left + x, top + y).A >= 128; };
        // The outermost visible pixels of the row: gaps between them do not count as beside. In a
        // row without any, first ends at width, so each point inside the outline counts as beside.
        int first = 0, last = width - 1;
        while (first < width && !isSeen(first)) ++first;
        while (last > first && !isSeen(last)) --last;
        for (int x = Step / 2; x < width; x += Step) {
            const bool isInside = Contains(outline, x + 0.5, y + 0.5);
            seen += isSeen(x), unreached += isSeen(x) && !isInside;
            inside += isInside, beside += isInside && (x < first || x > last);
        }
    }
    // The 1 avoids a division by zero for an empty picture or outline.
    return {double(unreached) / std::max(seen, 1), double(beside) / std::max(inside, 1)};
}

TEST(TapOutlineTest, WhatOneSeesOfABuildingIsWhatOneTaps) {
    const std::filesystem::path pictures = "build/content/files/pictures";
    int buildings = 0;
    for (const char* atlas : {"1_buildings_(IM).json", "2_buildings_(IM).json"}) {
        const Json list = Json::parse(ReadFile(pictures / atlas));
        std::vector<Picture> pages;
        for (const Json& page : list["pages"]) pages.push_back(DecodePng(pictures / page.get<std::string>()));
        for (const Json& sprite : list["sprites"]) {
            // The points of an outline count from the sprite's corner, not the page's.
            const Misses misses = MissesOf(sprite["outline"], pages[sprite["page"]], sprite["rect"]);
            EXPECT_LT(misses.Seen, 0.02) << sprite["name"] << " is dead in places";
            EXPECT_LT(misses.Beside, 0.17) << sprite["name"] << " takes the taps of what stands behind it";
            ++buildings;
        }
    }
    // Without this, empty lists would pass.
    EXPECT_GT(buildings, 100);
}

}  // namespace
