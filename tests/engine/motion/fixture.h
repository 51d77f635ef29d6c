/*
 * Steps a scene by hand, routines before motion and both between Update and LateUpdate, so that
 * tests can check exact moments.
 */
#pragma once
#include "engine/motion/motion.h"
#include "engine/scene/fixture.h"

/// A scene in which things move.
class MotionTest : public SceneTest {
protected:
    void Frame(double seconds = 1.0 / 60) {
        clock.Advance(seconds);
        scene->Update();
        routines.Step();
        motion.Step();
        scene->LateUpdate();
        routines.EndOfFrame();
        scene->Sweep();
    }
    Motion motion;
    Object& thing = scene->Create("thing");
};
