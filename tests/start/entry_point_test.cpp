/*
 * Plays whole games and checks how EntryPoint loads, saves, travels and ends: a reload is started
 * as a routine, `Wait` steps the frames, and pauses, bad networks and slow answers are put in
 * between. What happened is read from the log, the open windows, the store and the announcement of
 * OnWorldLoaded. `HasSaved` deletes the record it looks for, so a call whose answer is dropped
 * clears the slate for the next.
 */
#include <gtest/gtest.h>

#include "economy/locale/locale_manager.h"
#include "engine/app/application.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/log_book.h"
#include "engine/core/text/strings.h"
#include "engine/device/device.h"
#include "engine/net/http.h"
#include "engine/store/store.h"
#include "foundation/scene/scene_navigator.h"
#include "localserver/local_server.h"
#include "progression/quest_manager.h"
#include "server/configuration/app_config_root.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/timer.h"
#include "start/entry_point.h"
#include "start/managers_keeper.h"
#include "support/game_test.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/errors/exceptions_handler_window.h"
#include "ui/main/loading/loading_v2_window.h"
#include "world/world_manager.h"

namespace {

class EntryPointTest : public GameTest {
protected:
    /// Whether the regular records were written since the last call.
    static bool HasSaved() {
        constexpr const char* Key = "AuthentificationManager_User";
        const bool has = Store::Get().Has(Key);
        Store::Get().Delete(Key);
        return has;
    }
    static bool IsInStore(SystemLanguage language) {
        return SaveSystem::ReadText("LocaleManager_User") == fmt::format(R"({{"currentLanguage":{}}})", int(language));
    }
};

// Each name begins behind the first `after` that follows a `before`, and ends at a closing bracket
// or the line's end: with "\t" as `after`, "[LoadManagerCallback]\tA\tB" gives B. The order is
// that of the log, and a repeated line gives its name twice.
std::vector<std::string> NamesBetween(const std::string& log, std::string_view before, std::string_view after) {
    std::vector<std::string> names;
    for (std::size_t at = 0; (at = log.find(before, at)) != log.npos;) {
        at = log.find(after, at + before.size()) + after.size();
        names.push_back(log.substr(at, log.find_first_of("]\n", at) - at));
    }
    return names;
}

}  // namespace

TEST_F(EntryPointTest, ANewSaveUnloadsInReverseAndLoadsInOrder) {
    AppConfigRoot::Get().BuildProfile.BuildPlayerPipelineParams.IsLogEnable = true;
    int announced = 0, played = 0;
    EntryPoint::OnWorldLoaded().Subscribe([&] {
        ++announced;
        EXPECT_FALSE(EntryPoint::IsWorldLoaded()) << "the player plays only when all is done";
        PlayState::WhenWorldLoaded([&] {
            ++played;
            EXPECT_TRUE(EntryPoint::IsWorldLoaded());
        });
    });
    LogBook::Get().IsVerbose = true;
    // Captured from here on, so that the lines of the first load, which the constructor played,
    // are not counted.
    testing::internal::CaptureStderr();
    SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
    // The old session may still count as playing right after the start, and then the next wait
    // would end at once.
    Wait(1);
    Wait(IsPlaying);
    const std::string log = testing::internal::GetCapturedStderr();

    std::vector<std::string> names = EntryPoint::ManagerNames();
    ASSERT_GT(names.size(), 1u);
    EXPECT_EQ(NamesBetween(log, "Reload manager", "["), names);
    EXPECT_EQ(NamesBetween(log, "[LoadManagerCallback]\t", "\t"), names);
    std::reverse(names.begin(), names.end());
    EXPECT_EQ(NamesBetween(log, "[UnloadManagerCallback]\t", "\t"), names);
    EXPECT_EQ(announced, 1);
    EXPECT_EQ(played, 1);
}

TEST_F(EntryPointTest, LeavingTheScreenWritesWhatIsQueued) {
    using enum SystemLanguage;
    HasSaved();
    LocaleManager::SetCurrentLanguage(German);
    App().Focus(false);
    EXPECT_TRUE(IsInStore(German));
    EXPECT_TRUE(HasSaved());

    // The language is queued anew and must be written, while the regular records are not saved a
    // second time.
    LocaleManager::SetCurrentLanguage(French);
    App().Pause();
    EXPECT_TRUE(IsInStore(French));
    EXPECT_FALSE(HasSaved()) << "the loss of focus has just saved";
    App().Resume(60);
    App().Focus(true);
    Wait(1);

    LocaleManager::SetCurrentLanguage(Polish);
    Quit();
    const AppConfigRoot config;
    // Opens the installation's file anew after the game's end, so what it finds has reached the
    // disk.
    const Store store(Installation() / "store.sqlite");
    EXPECT_TRUE(IsInStore(Polish));
    EXPECT_TRUE(store.Has("AuthentificationManager_User"));
}

TEST_F(EntryPointTest, AVersionThatIsTooOldLeadsToTheStoreAndEnds) {
    Quit();
    // Not Start, which would play on until the game is loaded or shows an error: the server has to
    // name its version before that.
    Launch();
    Play("server version 99.0.0 ; wait shown NeedUpdateWindow ; wait 1 ; tap NeedUpdateWindow/main");
    EXPECT_EQ(Device::Get().OpenedAddress(), AppConfigRoot::Get().GetMarketUrl());
    EXPECT_TRUE(App().Quits());
}

TEST_F(EntryPointTest, ReturnsAndSavesWithoutAnAnswerOfTheServer) {
    AllowError("Request timeout");
    AllowError("isNetworkError");
    int announced = 0;
    EntryPoint::OnWorldLoaded().Subscribe([&] { ++announced; });
    // No answer ever comes, so nothing but the request's timeout can let the return go on.
    Http::Get().AnswerDelay = std::numeric_limits<double>::infinity();
    App().Pause();
    App().Resume(600);
    Wait(1);
    EXPECT_TRUE(EntryPoint::IsWorldLoaded()) << "the player goes on meanwhile";
    HasSaved();
    App().Pause();
    EXPECT_TRUE(HasSaved());
    App().Resume(600);
    EXPECT_EQ(announced, 0);
    EXPECT_TRUE(Wait([&] { return announced > 0; }));
    // Two returns were begun; the extra minute gives a second announcement the time to show up.
    Wait(60);
    EXPECT_EQ(announced, 1);
}

TEST_F(EntryPointTest, AFailedReloadShowsOneWindowAndSavesNothing) {
    AllowError("was told to fail");
    PlayState::Get().FailingManager = TypeOfManager<QuestManager>().Name;
    SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
    Wait(10);
    EXPECT_TRUE(WindowManager::IsWindowOpen<ExceptionsHandlerWindow>());
    // IsWindowOpen cannot tell one window from two, so the requests are counted.
    const auto& open = WindowManager::OpenedWindows();
    const auto isOfFailure = [](const auto& request) { return request->template Is<ExceptionsHandlerWindow>(); };
    EXPECT_EQ(std::count_if(open.begin(), open.end(), isOfFailure), 1);
    EXPECT_FALSE(EntryPoint::IsWorldLoaded());

    // Cleared here, the record may be written neither by the direct call nor by the pause.
    HasSaved();
    EntryPoint::SaveManagerToPrefs();
    App().Pause();
    EXPECT_FALSE(HasSaved()) << "half of the managers hold the old save";
}

TEST_F(EntryPointTest, TravelsOnceTheServerHasTheCity) {
    // Without a network the journey ends in an error window, and the current world stays as it
    // was.
    Device::Get().SetNetwork(Network::None);
    SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(WorldName::ReraDed));
    EXPECT_TRUE(Wait(ExceptionHandlerSystem::IsWindowOpen));
    Wait(1);
    EXPECT_FALSE(UISystem::UiRaycastBlocker().IsActive()) << "the player can answer the window";
    EXPECT_EQ(WorldManager::CurrentWorldName(), WorldName::Brannock);

    Device::Get().SetNetwork(Network::Local);
    // The journey is not asked for again: the window's button has to resume it.
    WindowManager::Get<InternetExceptionsHandlerWindow>()->OnCallbackButtonClick();
    const auto hasArrived = [] { return WorldManager::CurrentWorldName() == WorldName::ReraDed && IsPlaying(); };
    EXPECT_TRUE(Wait(hasArrived));
    EXPECT_FALSE(UISystem::UiRaycastBlocker().IsActive());
}

TEST_F(EntryPointTest, APauseKeepsNobodyFromTravelling) {
    const auto arrivesIn = [this](WorldName world) {
        return Wait([world] { return WorldManager::CurrentWorldName() == world && IsPlaying(); });
    };
    Play("server delay 1 ; pause 60 ; do travel ReraDed ; server delay 0");
    Wait(0.2);
    EXPECT_TRUE(WindowManager::IsWindowOpen<LoadingV2Window>()) << "or they could visit a friend from there";
    EXPECT_TRUE(arrivesIn(WorldName::ReraDed)) << "they were just coming back";
    // An answer takes half a second, so 0.75 seconds into the journey the first can be there and
    // the second under way.
    Play("wait 1 ; server delay 0.5 ; do travel Brannock ; wait 0.75 ; pause 60 ; server delay 0");
    EXPECT_TRUE(arrivesIn(WorldName::Brannock)) << "the server was just getting their city";
    EXPECT_FALSE(UISystem::UiRaycastBlocker().IsActive());
}

TEST_F(EntryPointTest, TimeThatPassesInAPauseDuringALoadCounts) {
    SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
    // Long enough for the reload to begin and too short for it to end, which the assertion makes
    // sure of.
    Wait(0.5);
    ASSERT_FALSE(EntryPoint::IsWorldLoaded());
    bool isOver = false;
    // Started in the middle of the load; the pause that follows is twice as long as its 1800
    // seconds.
    Timer::StartIn([&] { isOver = true; }, 1800);
    App().Pause();
    App().Resume(3600);
    ASSERT_TRUE(Wait(IsPlaying));
    EXPECT_TRUE(isOver);
}

TEST_F(EntryPointTest, ALoadThatBeginsWhileTheServerStillGetsTheLastOnesCityHasItsScreen) {
    Quit();
    frameSeconds = 0.1;
    Launch();
    // The delay is set only after this request, so the world gets loaded while a later answer is
    // still awaited; the two assertions below hold the test to that moment.
    ASSERT_TRUE(Wait([this] { return std::ranges::count(Server().Requests(), "user/state") > 0; }));
    Play("server delay 1");
    ASSERT_TRUE(Wait(EntryPoint::IsWorldLoaded));
    ASSERT_FALSE(IsPlaying());
    SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
    // One frame lets the reload begin, as the last load's IsWorldLoaded could otherwise end the
    // wait below at once.
    App().Frame(frameSeconds);
    int uncovered = 0;
    const auto isLoaded = [&] {
        uncovered += !WindowManager::IsWindowOpen<LoadingV2Window>();
        return EntryPoint::IsWorldLoaded();
    };
    EXPECT_TRUE(Wait(isLoaded));
    EXPECT_LE(uncovered, 3) << "frames, while one screen follows the other";
}

TEST_F(EntryPointTest, ARestartKeepsWhatWasSavedAndLetsTimePass) {
    Play("do language German");
    const double left = Clock::Get().UnixTime();
    Restart(3600);
    EXPECT_EQ(Get("language")["language"], "German");
    // The hour away, with up to a minute for the start itself.
    EXPECT_NEAR(Clock::Get().UnixTime() - left, 3600, 60);

    LocaleManager::SetCurrentLanguage(SystemLanguage::French);
    // No frame follows the change, so it is still queued when the game dies.
    Kill();
    ASSERT_TRUE(Start());
    EXPECT_EQ(Get("language")["language"], "German") << "that frame never ended";
}
