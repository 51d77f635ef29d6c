#pragma once
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/store/store.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "support/temporary_folder.h"

/// A store in a folder of its own, and the save system over it. What is logged is kept.
class SaveTest : public testing::Test {
protected:
    void EndFrame() {
        FrameEnding.Raise();
        ASSERT_TRUE(store.Commit());
    }

    std::vector<std::string> logged;
    Log log{[this](Log::Level, std::string_view line) { logged.emplace_back(line); }};
    const TemporaryFolder folder;
    Store store{folder / "store"};
    AppConfigRoot config;
    Event<> FrameEnding;
    SaveSystem saves{FrameEnding};
};
