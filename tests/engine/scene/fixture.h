#pragma once
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/scene/scene.h"

/// A scene with its clock and routines, without a screen. `Frame` runs one frame in the application's order.
class SceneTest : public testing::Test {
protected:
    void Frame(double seconds = 1.0 / 60) {
        clock.Advance(seconds);
        scene->Update();
        routines.Step();
        scene->LateUpdate();
        routines.EndOfFrame();
        scene->Sweep();
    }

    std::vector<std::string> logged;
    Log log{[this](Log::Level, std::string_view line) { logged.emplace_back(line); }};
    Clock clock;
    ComponentTypes types;
    Routines routines;
    std::unique_ptr<Scene> scene = std::make_unique<Scene>();
};
