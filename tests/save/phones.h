#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <optional>
#include <sstream>

#include "engine/app/application.h"
#include "engine/app/drive.h"
#include "engine/core/log.h"
#include "engine/core/log_book.h"
#include "foundation/failures/exception_handler_system.h"
#include "localserver/server_in_game.h"
#include "server/configuration/development_server.h"
#include "start/entry_point.h"
#include "start/start_game.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"
#include "ui/main/saves/select_save_window.h"

/// The whole game on several phones, of which one is played at a time, with one server that knows them all.
class PhonesTest : public testing::Test {
protected:
    PhonesTest() { std::filesystem::create_directories(folder.path / "server"); }
    ~PhonesTest() override { game.reset(); }

    /// Answers whether the city came on the screen. Otherwise there is an error window, or a question. The server hears
    /// of `trouble` before the first request.
    bool Start(const std::string& phone, const std::function<void(LocalServer&)>& trouble = {}) {
        EXPECT_FALSE(game);
        // Wherever the player goes, time goes on.
        const auto clock = [&](const std::string& of) { return folder.path / of / "clock"; };
        std::filesystem::create_directories(folder.path / phone);
        if (!phoneInHand.empty() && phoneInHand != phone)
            std::filesystem::copy_file(clock(phoneInHand), clock(phone),
                                       std::filesystem::copy_options::overwrite_existing);
        std::ofstream(folder.path / phone / "device_id") << std::string(32, phone.front());
        phoneInHand = phone;
        game.emplace(folder.path / phone, folder.path / "server");
        if (trouble) trouble(game->server.Server());
        Wait([] {
            return IsPlaying() || ExceptionHandlerSystem::IsWindowOpen() ||
                   WindowManager::IsWindowOpen<SelectSaveWindow>();
        });
        return IsPlaying() && !ExceptionHandlerSystem::IsWindowOpen();
    }
    void Quit() { game.reset(); }
    /// It dies without a last word: what it would still have written is taken away from it.
    void Kill() {
        const auto data = folder.path / phoneInHand, kept = folder.path / "kept";
        std::filesystem::copy(data, kept, std::filesystem::copy_options::recursive);
        game.reset();
        std::filesystem::copy_file(data / "clock", kept / "clock", std::filesystem::copy_options::overwrite_existing);
        std::filesystem::remove_all(data);
        std::filesystem::rename(kept, data);
    }

    static bool IsPlaying() { return EntryPoint::IsWorldLoaded() && !WindowManager::IsWindowOpen<LoadingV2Window>(); }
    /// In long frames: years have to pass.
    bool Wait(const std::function<bool()>& condition, double seconds = 120) {
        constexpr double FrameTime = 0.1;
        for (double time = 0; time < seconds && !condition(); time += FrameTime) game->application.Frame(FrameTime);
        return condition();
    }
    void Wait(double seconds) {
        Wait([] { return false; }, seconds);
    }
    /// Steps of a drive.
    void Play(const std::string& steps) {
        std::istringstream script(steps);
        std::ostringstream errors;
        EXPECT_EQ(Drive(game->application, said, errors).Play(script), 0) << errors.str();
    }

    struct Game {
        Game(const std::filesystem::path& data, const std::filesystem::path& players)
            : application({.Title = "", .Version = "16.0.0", .Content = "build/content", .Data = data}),
              server(application, players) {
            address.RootUrl = server.Server().Url();
            address.ConnectivityCheckUrl = server.Server().ConnectivityCheckUrl();
            LogBook::Get().Allow("");  // these tests are about failures
            StartGame(application);
        }
        DevelopmentServer address;
        Application application;
        ServerInGame server;
    };
    struct Folder {
        std::filesystem::path path = std::filesystem::temp_directory_path() / ("phones-" + std::to_string(getpid()));
        ~Folder() { std::filesystem::remove_all(path); }
    };
    Folder folder;
    std::string phoneInHand;
    std::optional<Game> game;
    std::ostringstream said;
};
