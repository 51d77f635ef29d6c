/*
 * Pushes SDL finger events into an off-screen window and checks the small numbers under which
 * Input lists the fingers, one event and one input step at a time.
 */
#include "engine/app/drawing_surface.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/input/input.h"

/// The system's numbers for fingers are large, and may be new with every touch.
TEST(DrawingSurface, NumbersFingersByTheFirstFreePlace) {
    Clock clock;
    Input input;
    DrawingSurface window(DrawingSurface::Kind::OffScreen, "", {100, 100});
    const auto feed = [&](Uint32 type, SDL_FingerID id) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = id;
        SDL_PushEvent(&event);
        window.Poll(input);
        input.Step();
        std::vector<int> fingers;
        for (const Touch& touch : input.Touches()) fingers.push_back(touch.Finger);
        return fingers;
    };
    using Fingers = std::vector<int>;
    // The three ids differ only above their lower 32 bits, which are 1 in each, so cutting them
    // down to an int would take them for one finger.
    constexpr SDL_FingerID Thumb = 0x700000001, Index = 0x900000001, Other = 0xa00000001;
    EXPECT_EQ(feed(SDL_FINGERDOWN, Thumb), Fingers{1});
    EXPECT_EQ(feed(SDL_FINGERDOWN, Index), (Fingers{1, 2}));
    EXPECT_EQ(feed(SDL_FINGERMOTION, Index), (Fingers{1, 2}));
    feed(SDL_FINGERUP, Thumb);
    // The thumb has left place 1 free and the new finger takes it, while Index keeps its 2.
    EXPECT_EQ(feed(SDL_FINGERDOWN, Other), (Fingers{2, 1}));
}
