/*
 * Packs 202 pictures of mixed sizes onto pages 256 px wide, then paints each one into a map of its
 * page to find any that come too close. A picture that cannot fit has to be refused with an
 * exception.
 */
#include "artkit/packer.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "artkit/kit/chance.h"

using namespace artkit;

// Smaller copies of a page mix blocks of `grid` x `grid` px; so no two pictures may touch the same or adjoining blocks.
TEST(Packer, KeepsPicturesApartOnAsFewPagesAsCanBe) {
    for (int grid : {4, 8}) {
        Chance chance(1);
        std::vector<Size> sizes = {{1, 1}, {256 - 2 * grid, 256 - 2 * grid}};  // the smallest and the largest that fit
        int area = 0;
        for (int i = 0; i < 200; ++i) {
            sizes.push_back({1 + chance.Below(60), 1 + chance.Below(40)});
            area += (sizes.back().Width + 2 * grid) * (sizes.back().Height + 2 * grid);
        }
        const Packing packing = Pack(sizes, 256, grid);
        ASSERT_EQ(packing.Places.size(), sizes.size());
        // The two first sizes are not in area. The largest nearly fills a page by itself and the
        // division rounds down, hence the two extra pages.
        EXPECT_LE(packing.PageHeights.size(), std::size_t(2 + area / (256 * 256)));
        std::vector<std::vector<int>> owner(packing.PageHeights.size(), std::vector<int>(256 * 256, -1));
        for (int i = 0; i < int(sizes.size()); ++i) {
            const Packed& place = packing.Places[std::size_t(i)];
            const Size& size = sizes[std::size_t(i)];
            ASSERT_EQ(place.X % grid + place.Y % grid, 0);
            ASSERT_GE(std::min(place.X, place.Y), grid);
            ASSERT_LE(place.X + size.Width, 256 - grid);
            ASSERT_LE(place.Y + size.Height, packing.PageHeights[std::size_t(place.Page)] - grid);
            ASSERT_LE(packing.PageHeights[std::size_t(place.Page)], 256);
            // Each picture claims its own pixels and one block to the left and above. With a grid
            // of 8, a picture at X 8 and 10 wide ends at 17; its right neighbour's strip can start
            // at 24 at the earliest, so that one lies at 32 or beyond and block 24 to 31 stays
            // empty.
            for (int y = place.Y - grid; y < place.Y + size.Height; ++y) {
                for (int x = place.X - grid; x < place.X + size.Width; ++x) {
                    int& field = owner[std::size_t(place.Page)][std::size_t(y * 256 + x)];
                    ASSERT_EQ(field, -1) << i << " lies too close to " << field;
                    field = i;
                }
            }
        }
    }
    // With its borders the width would be 256 + 2 * 8 = 272.
    EXPECT_THROW(Pack({{256, 10}}, 256, 8), std::length_error);
}
