/*
 * Gives the server tests an off-screen application, a local game server and the managers that talk
 * to it, loaded before a test body begins. Play steers the network and the passing of time by
 * script, Run drives one routine to its end, and Ask turns the callbacks of a request into a
 * string to compare. Members are built in the order of their declaration, so those that need the
 * application stand below it.
 */
#pragma once
#include <gtest/gtest.h>

#include <sstream>

#include "content/content_manager.h"
#include "engine/app/application.h"
#include "engine/app/drive.h"
#include "engine/core/log.h"
#include "engine/core/log_book.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/texts/lang_model.h"
#include "localserver/server_in_game.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "server/configuration/development_server.h"
#include "server/identity/authentification_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/requests/web_request_service.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "start/entry_point.h"
#include "support/temporary_folder.h"

/// The engine off-screen, the local server, and the managers that talk to it; without the game around them.
class ServerTest : public testing::Test {
protected:
    ServerTest() {
        Log::Get().IsEnabled = false;
        LogBook::Get().Allow("");  // these tests are about failures
        // The address points at the local server before a manager loads, so whatever a load might
        // send goes there.
        address.RootUrl = server.Server().Url();
        address.ConnectivityCheckUrl = server.Server().ConnectivityCheckUrl();
        config.Load();
        for (IManager* manager : std::initializer_list<IManager*>{&reachability, &identity, &time})
            Run(manager->Load(GameState::LoadingFromStart));
    }

    /// Steps of a drive.
    void Play(const std::string& steps) {
        std::istringstream script(steps);
        std::ostringstream out, errors;
        // A failing script does not stop the test, but its error text becomes the message.
        EXPECT_EQ(Drive(application, out, errors).Play(script), 0) << errors.str();
    }
    /// Until the routine has ended.
    void Run(Routine routine) {
        // Frames run here until the routine stops, so one that never ends hangs the test; any end
        // but Finished fails it.
        const RoutineHandle handle = SceneNavigator::StartCoroutine(std::move(routine));
        while (handle.IsRunning()) application.Frame();
        EXPECT_EQ(handle.End(), RoutineEnd::Finished);
    }
    /// Away for a while, as the entry point does it.
    void Leave(double seconds) {
        // The moment of leaving is noted before the pause and the timers are recalculated after
        // it, so what came due while away has rung when Leave returns.
        Timer::SetOnPauseEnterTime();
        application.Pause();
        application.Resume(seconds);
        Timer::RecalculateTimers();
    }
    std::int64_t ServerTime() {
        std::int64_t now = 0;
        server.Server().Change([&](GameServer& game) { now = game.Time; });
        return now;
    }

    /// Sends a request and tells which callback came, with what.
    std::string Ask(WWWPostData request) {
        // Callbacks append, so a second one would lengthen the string, and a request that ends
        // without a callback leaves it empty.
        std::string said;
        request.OnComplete = [&](const JsonText& data) { said += "complete " + data.Text; };
        request.OnTimeout = [&](const std::string& reason) { said += "timeout " + reason; };
        request.OnException = [&](std::exception_ptr failure) {
            try {
                std::rethrow_exception(failure);
            } catch (const WebRequestException& e) {
                // Error 12 reads "exception 12 12 - Undefined action/n": the code comes first,
                // then a message that repeats it.
                said += "exception " + std::to_string(e.ErrorCode) + " " + e.what();
            }
        };
        Run(WebRequestService::SendWebRequest(std::move(request)));
        return said;
    }
    std::string Ask(const char* ctr, const char* act, std::string data = {}) {
        WWWPostData request(ctr, act, std::move(data));
        // With the check on, version/get could go out first and spoil what the tests count.
        request.IsNeedCheckVersion = false;
        return Ask(std::move(request));
    }

    // Declared first and so destroyed last, after the application that keeps its data there.
    const TemporaryFolder folder;
    Application application{{.Title = "", .Version = "1", .Content = "content", .Data = folder.Path()}};
    ServerInGame server{application};
    DevelopmentServer address;
    // A member and not a line in the constructor, so that the models are registered before the
    // members below are built. The leading :: is needed because this struct hides the engine's
    // Assets.
    struct Assets {
        Assets() { RegisterGameDataModels(::Assets::Get()), RegisterLanguages(::Assets::Get()); }
    } assets;
    AppConfigRoot config;
    SaveSystem saves{application.FrameEnding};
    PlayState play;
    LoadedContent content;
    InternetReachabilityManager reachability;
    AuthentificationManager identity;
    UnixTime time;
};
