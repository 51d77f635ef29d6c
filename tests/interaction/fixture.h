/*
 * Drives touch input for the interaction tests. The finger helpers hand an event to the shared
 * Input and then run a frame, so the game has seen the event when the helper returns. Events that
 * must land in the same frame go to Fingers() directly, with one Frame() after the last of them.
 */
#pragma once
#include "economy/fixture.h"
#include "engine/input/input.h"
#include "engine/scene/picking.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"

/// Fingers over an empty map that reaches from -15 to 15. The camera stands in its middle and sees 5 up and down.
class InteractionTest : public EconomyTest {
protected:
    InteractionTest() {
        Camera().Initialize();
        Frame();
    }
    static CameraControlBase& Camera() { return InteractionSystem::CameraControl(); }
    static Input& Fingers() { return Input::Get(); }
    void Wait(double seconds) {
        // Adding 0.5 before the cut rounds to the nearest whole frame: 0.19 s is 11.4 frames and
        // runs 11.
        for (int frames = int(seconds * 60 + 0.5); frames > 0; --frames) Frame();
    }
    void Press(Vec2 at, int finger = 0) {
        Fingers().Press(finger, at);
        Frame();
    }
    void Move(Vec2 to, int finger = 0) {
        Fingers().Move(finger, to);
        Frame();
    }
    void Release(Vec2 at, int finger = 0) {
        Fingers().Release(finger, at);
        Frame();
    }
    /// Two fingers, on both sides of a point.
    void Pinch(Vec2 middle, float from, float to) {
        const auto side = [&](int finger, float distance) {
            // The factor is -0.5 for finger 0 and 0.5 for finger 1, so a distance of 100 puts them
            // 50 to the left and right.
            return middle + Vec2(distance * (float(finger) - 0.5f), 0);
        };
        for (int finger : {0, 1}) Fingers().Press(finger, side(finger, from));
        Frame();
        for (int finger : {0, 1}) Fingers().Move(finger, side(finger, to));
        Frame();
        for (int finger : {0, 1}) Fingers().Release(finger, side(finger, to));
        Frame();
    }
    static constexpr Vec2 Middle{640, 360};
};

inline void ExpectAt(Vec2 point, float x, float y) {
    EXPECT_NEAR(point.x, x, 1e-3f);
    EXPECT_NEAR(point.y, y, 1e-3f);
}
