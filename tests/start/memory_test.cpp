/*
 * Travels to another world and back, and compares each stay with the first city's memory and
 * PageArray layers, so that what a journey fails to release shows.
 */
#include "engine/render/gl/page_array.h"
#include "support/game_test.h"
#include "support/running_game.h"

namespace {

class MemoryTest : public GameTest {
protected:
    double MegabytesAfter(const std::string& steps) {
        Play(steps);
        return RunningGame::Megabytes();
    }
};

TEST_F(MemoryTest, JourneysFitIntoAPhone) {
    const int layers = PageArray::Get().Layers();
    [[maybe_unused]] const double atHome = MegabytesAfter("wait 1");
    for (const std::string world : {"ReraDed", "Brannock"}) {
        MegabytesAfter("do travel " + world);  // the screen of the journey
        [[maybe_unused]] const double there = MegabytesAfter("wait 10 ; wait loaded");
        EXPECT_EQ(PageArray::Get().Layers(), layers) << world;
#if !defined(__SANITIZE_ADDRESS__)  // which keeps freed memory
        // A share of the first reading: 400 MB at home allow just under 440 there.
        EXPECT_LT(there, 1.1 * atHome) << world;
        EXPECT_LT(there, 600) << world;
#endif
    }
}

}  // namespace
