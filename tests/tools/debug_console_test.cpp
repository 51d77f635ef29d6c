#include <gtest/gtest-spi.h>

#include <nlohmann/json.hpp>

#include "engine/app/application.h"
#include "engine/console/debug_console.h"
#include "engine/core/log_book.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/store/store.h"
#include "foundation/debug/debug_options.h"
#include "localserver/local_server.h"
#include "server/configuration/tool_choice.h"
#include "server/identity/authentification_manager.h"
#include "social/social_data_manager.h"
#include "support/game_test.h"

namespace {

class DebugConsoleTest : public GameTest {
protected:
    DebugConsoleTest() = default;
    explicit DebugConsoleTest(NotStarted none) : GameTest(none) {}

    static DebugConsole& Console() { return *Scene::Get().FindComponent<DebugConsole>(); }
    void Set(const std::string& name, const std::string& text = {}) {
        const ConsoleOption* option = Console().Options.Find(name);
        ASSERT_TRUE(option) << name;
        Console().Apply(*option, text);
    }
    void Strike(Key key) {
        Input::Get().SetKey(key, true);
        App().Frame();
        Input::Get().SetKey(key, false);
        App().Frame();
    }
    /// What the console shows in red.
    static std::string Errors() {
        std::string all;
        for (const LogBook::Entry& entry : LogBook::Get().Recent())
            if (entry.Level == Log::Level::Error) all += entry.Text + "\n";
        return all;
    }
};

TEST_F(DebugConsoleTest, NoActionEndsTheGameOrSpoilsTheCity) {
    AllowError("");
    const auto pressAll = [this] {
        for (const ConsoleOption& option : Console().Options.All()) {
            if (option.Kind != ConsoleOption::Kinds::Action || option.Name == "WipeUser") continue;
            Console().Apply(option);
            Wait(0.2);
            ASSERT_TRUE(Wait([] { return IsPlaying(); })) << option.Name;
        }
    };
    pressAll();
    for (const char* id : {"ZoneSid", "QuestID", "DialogID", "InvaderID", "StoryIndex", "AddSid", "AddAmount"})
        Set(id, "987654");
    Set("WorldName", "Riruriviz");
    pressAll();
    const std::string errors = Errors();
    for (const char* error : {"OpenZone: there is no zone 987654", "SetQuestState: there is no quest 987654",
                              "ShowSmartInvaderWindow: there is no smart invader 987654", "SendTestCrash: Test Crash",
                              "The world Riruriviz has no map"})
        EXPECT_NE(errors.find(error), std::string::npos) << error << "\n" << errors;
    Restart();
}

TEST_F(DebugConsoleTest, AWipedPlayerBeginsAnewHereAndOnTheServer) {
    const std::string player = AuthentificationManager::ServerId();
    const Json bucks = Get("wallet")["5"];
    Set("AddBucksForAdmin");
    Play("focus off ; focus on");
    EXPECT_EQ(Get("wallet")["5"], bucks.get<int>() + 100000);
    Set("WipeUser");
    ASSERT_TRUE(App().Quits());
    Quit();
    ASSERT_TRUE(Start());
    EXPECT_EQ(Get("wallet")["5"], bucks);
    EXPECT_NE(AuthentificationManager::ServerId(), player);
    Server().Change([&](GameServer& game) { EXPECT_TRUE(game.Players().Records(player).empty()); });
}

TEST_F(DebugConsoleTest, MadeUpFriendsGetTheirProfilesAgain) {
    Set("PlayersToAddCount", "2");
    Set("AddEmptyRandomFriends");
    Restart();
    SocialDataManager::FriendListRequest().InitializeEmptyFriends();
    for (const std::string id : {"2", "3"}) {
        const PlayerProfile* profile = SocialDataManager::PlayerProfiles().GetById(id);
        ASSERT_TRUE(profile) << id;
        EXPECT_EQ(profile->Common.Name, "Empty Player " + id);
    }
}

class EarlyConsoleTest : public DebugConsoleTest {
protected:
    EarlyConsoleTest() : DebugConsoleTest(NotStarted()) {}
};

TEST_F(EarlyConsoleTest, OpensOverTheLoadingScreen) {
    Launch();
    App().Frame();
    Strike(Key::F1);
    ASSERT_TRUE(Console().IsOpen());
    for (const std::string& category : Console().Options.Categories()) Console().OpenCategory(category);
    Strike(Key::F1);
    EXPECT_FALSE(Console().IsOpen());
    EXPECT_TRUE(Wait([] { return IsPlaying(); }));
}

TEST_F(EarlyConsoleTest, TheCityLoadsWhateverIsPressedMeanwhile) {
    AllowError("");
    Launch();
    for (int round = 0; round < 60; ++round) {
        for (const ConsoleOption& option : Console().Options.All())
            if (option.Name != "WipeUser") Console().Apply(option, "1");
        for (int i = 0; i < 3; ++i) App().Frame();
    }
    EXPECT_TRUE(Wait([] { return IsPlaying(); }));
}

TEST_F(EarlyConsoleTest, BuildsForPlayersHaveNoTools) {
    ToolChoice choice;
    choice.IsShipped = true;
    ASSERT_TRUE(Start());
    EXPECT_FALSE(Scene::Get().FindComponent<DebugConsole>());
    EXPECT_FALSE(DebugOptions::Current().ShowSidsInTitles);
    EXPECT_TRUE(DebugOptions::Current().EnableInfrastructureRequirements);
    EXPECT_NONFATAL_FAILURE(Play("do give 5 100"), "this build is for players");
    Quit();
    choice.IsMapEditor = true;
    EXPECT_THROW(Launch(), std::runtime_error);
}

}  // namespace
