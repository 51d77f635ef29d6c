#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/store/store.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"

/// A store in a folder of its own, and the save system over it. What is logged is kept.
class SaveTest : public testing::Test {
protected:
    struct Folder {
        std::filesystem::path path;
        Folder() : path(std::filesystem::temp_directory_path() / ("saves-" + std::to_string(getpid()))) {
            std::filesystem::create_directories(path);
        }
        ~Folder() { std::filesystem::remove_all(path); }
    };

    void EndFrame() {
        FrameEnding.Raise();
        ASSERT_TRUE(store.Commit());
    }

    std::vector<std::string> logged;
    Log log{[this](Log::Level, std::string_view line) { logged.emplace_back(line); }};
    Folder folder;
    Store store{folder.path / "store"};
    AppConfigRoot config;
    Event<> FrameEnding;
    SaveSystem saves{FrameEnding};
};
