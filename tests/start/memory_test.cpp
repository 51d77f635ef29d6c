#include <unistd.h>

#include <fstream>

#include "engine/render/renderer.h"
#include "support/game_test.h"

namespace {

class MemoryTest : public GameTest {
protected:
    /// Plays the steps, draws what the player then sees, and answers the megabytes that the process holds.
    double MegabytesAfter(const std::string& steps) {
        Play(steps);
        Renderer::Get().Frame();
        Renderer::Get().ReadPixels();  // waits for the device
        double all = 0, resident = 0;
        std::ifstream("/proc/self/statm") >> all >> resident;
        return resident * double(getpagesize()) / (1 << 20);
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
        EXPECT_LT(there, 1.1 * atHome) << world;
        EXPECT_LT(there, 600) << world;
#endif
    }
}

}  // namespace
