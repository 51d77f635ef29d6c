// The save between the game and its server, with both as they are.
#include <filesystem>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/app/application.h"
#include "localserver/local_server.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/identity/authentification_manager.h"
#include "start/entry_point.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/errors/no_internet_window.h"
#include "ui/main/saves/select_save_window.h"
#include "ui/progression/popups/popup_window.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

class SaveExchangeOfGame : public GameTest {
protected:
    // Nothing is started here, so each test can first arrange the phone, the server and the
    // trouble that the start is to meet.
    SaveExchangeOfGame() : GameTest(NotStarted()) { frameSeconds = 0.1; }

    // The server answers below name it "5" in their JSON: after {"StockMaterials":{"5":81}} Has()
    // is 81.
    static constexpr int Bucks = StockManager::Bucks;
    static int Has() { return StockManager::Data().Count(Bucks); }
    static void Earn(int amount) {
        StockManager::Transaction().Add({.Materials = {{Bucks, amount}}, .IsUnlimited = true});
    }

    // Gives an empty text for a record that the server does not have, which some tests expect.
    std::string OnServer(std::string_view key) {
        std::string json;
        Server().Change([&](GameServer& server) {
            for (const auto& record : server.Players().Records(AuthentificationManager::ServerId()))
                if (record.Key == key) json = record.Json;
        });
        return json;
    }
    static bool IsAsked() { return WindowManager::IsWindowOpen<SelectSaveWindow>(); }
    // Takes about 2.5 seconds of play once the question is open, one of them after the confirming
    // tap. Tests that measure time have to count these in.
    void Choose(const std::string& card) {
        ASSERT_TRUE(Wait(IsAsked, 5));
        Play("wait 1 ; tap SelectSaveWindow/" + card +
             "/button ; wait 0.5 ; tap SelectSaveWindow/submit/sure ; wait 1");
    }
    /// A city that the server has, and 40 more bucks that it has not heard of.
    void BeginCity() {
        ASSERT_TRUE(Start());
        // Brings the amount to 60 whatever a new city begins with. In the end the server has 60
        // and the device 100, so the number alone tells whose save a later start has taken.
        Earn(60 - Has());
        Play("pause 60");
        Wait(2);
        Earn(40);
        // Two frames of 0.1 seconds, so that the 40 are stored before the kill.
        Wait(0.2);
        Kill();
    }
};

TEST_F(SaveExchangeOfGame, ASyncCarriesWhatHasChangedAndTheNextOneWhatChangedMeanwhile) {
    ASSERT_TRUE(Start());
    Wait(80);
    // What it forgets by itself, it hears of again only when that changes.
    constexpr const char* Unchanged = "LocaleManager_User";
    // Must be there first, or its absence at the end would prove nothing. Deleted behind the
    // game's back, it serves as a probe: it would come back if a sync sent unchanged records too.
    ASSERT_NE(OnServer(Unchanged), "");
    Server().Change(
        [&](GameServer& server) { server.Players().Delete(AuthentificationManager::ServerId(), Unchanged); });
    Earn(5);
    // Keeps the request open for three seconds, in which the 7 bucks are earned.
    Play("server delay 3");
    ASSERT_TRUE(Wait(TransactionVerificationManager::IsRequestSent, 60));
    const std::string sent = SaveSystem::ReadText("StockManager_User");
    Earn(7);
    Wait(5);
    EXPECT_FALSE(TransactionVerificationManager::IsRequestSent());
    // The server has the record as it was when the request left, without the 7. These must still
    // count as changed and go with the next sync.
    EXPECT_EQ(OnServer("StockManager_User"), sent);
    Wait(100);
    EXPECT_EQ(OnServer("StockManager_User"), SaveSystem::ReadText("StockManager_User"));
    EXPECT_EQ(OnServer(Unchanged), "");

    // A sync that waits for the network keeps nobody from saving here.
    Play("network none");
    // Long enough for a sync to begin and get stuck. The account record is then read twice, 25
    // seconds apart, to see that it is still being written.
    Wait(100);
    const std::string account = SaveSystem::ReadText("UserManager_User");
    Wait(25);
    EXPECT_NE(SaveSystem::ReadText("UserManager_User"), account);
    Play("network local");
}

TEST_F(SaveExchangeOfGame, ASyncAlsoCarriesWhatManagersHaveStoredByThemselves) {
    ASSERT_TRUE(Start());
    const std::string key = "PushNotificationManager_User", before = SaveSystem::ReadText(key);
    Play("wait 2 ; do test-notification OrderTable 600 ; wait 0.2");
    EntryPoint::ForceSyncToServer();
    Wait(1);
    // Without this check two equal but untouched records would pass the next line.
    EXPECT_NE(SaveSystem::ReadText(key), before);
    EXPECT_EQ(OnServer(key), SaveSystem::ReadText(key));
}

TEST_F(SaveExchangeOfGame, EachVerdictDoesWhatItSaysAndNothingIsReplacedByNothing) {
    for (const char* error : {"save is empty", "says nothing of the save", "is damaged"}) AllowError(error);
    BeginCity();
    // Returns a function that Start runs while the game is starting. It holds its values by copy,
    // as it is called after this lambda has returned.
    const auto verdict = [this](int state) {
        return [=, this] { Server().Change([=](GameServer& game) { game.Saves.Verdict = state; }); };
    };
    // Puts the given data into an otherwise sound reply to "user/state", so that the data alone
    // decides the outcome.
    const auto answer = [this](std::string data) {
        return [=, this] {
            Server().Add({Trouble::Kind::Body, 0, R"({"error":0,"Time":0,"data":)" + data + "}", "user/state", true});
        };
    };
    // The order matters, as all cases share one installation. The refused answers come first and
    // must leave the device's 100, which the unknown verdict then finds. The merge comes last
    // because it turns them into 81. The number of bucks is read only where the game starts.
    const struct {
        const char* what;
        std::function<void()> trouble;
        bool starts;
        int bucks = 0;
    } cases[] = {
        {"no records", answer(R"({"userData":[],"worldData":[],"banStatus":1,"state":2})"), false},
        {"no default save", answer(R"({"userData":{},"worldData":"[]","state":0})"), false},
        {"no data", answer("null"), false},
        {"no verdict", answer(R"({"userData":{"StockManager_User":{}}})"), false},
        {"a damaged record", answer(R"({"userData":{"StockManager_User":"{\"Sto"},"state":2})"), false},
        {"an unknown verdict", verdict(9), true, 100},
        {"a ban leaves everything", verdict(4), true, 100},
        {"one record is merged in",
         answer(R"({"userData":{"StockManager_User":"{\"StockMaterials\":{\"5\":81}}"},"state":3})"), true, 81},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        EXPECT_EQ(Start(one.trouble), one.starts);
        if (one.starts) {
            EXPECT_EQ(Has(), one.bucks);
            Wait(20);  // what managers hold must not write itself over it
        }
        // Killed after each case, so that the next one begins with what is already stored.
        Kill();
    }
    // The 60 show that neither the 40 earned on the device nor the 81 of the merged answer has
    // reached the server.
    ASSERT_TRUE(Start(verdict(2)));
    EXPECT_EQ(Has(), 60) << "the server has heard of nothing else";
}

TEST_F(SaveExchangeOfGame, SendsAllRecordsButThoseOfTheDevice) {
    BeginCity();
    ASSERT_TRUE(Start());
    for (const char* key : {"ContentManager_User", "AudioManagerSave_Device"}) {
        // The record must exist here, or its absence on the server would say nothing.
        EXPECT_TRUE(SaveSystem::Has(key));
        EXPECT_EQ(OnServer(key), "") << key;
    }
    for (const char* key : {"LocaleManager_User", "StockManager_User", "StockManager_Brannock", "WorldManager_User"})
        EXPECT_EQ(OnServer(key), SaveSystem::ReadText(key)) << key;
}

TEST_F(SaveExchangeOfGame, BothVerdictsOfAnotherSaveLetThePlayerChooseAtTheStartAndAfterALogin) {
    BeginCity();
    const auto findOther = [this] { Server().Change([](GameServer& game) { game.Saves.Verdict = 7; }); };
    // The start does not get to the game by itself, since it waits for the player's choice.
    EXPECT_FALSE(Start(findOther));
    findOther();  // the server is asked once more when the player has chosen
    Choose("social");
    ASSERT_TRUE(Wait(IsPlaying));
    EXPECT_EQ(Has(), 60);

    // The other verdict that asks, state 1, this time in the reply to a login during play.
    Server().Add({Trouble::Kind::Body, 0,
                  R"({"error":0,"Time":0,"data":{"userData":{"UserManager_User":{}},"state":1}})", "user/login", true});
    Play("do login Fb 77");
    EXPECT_TRUE(Wait(IsAsked, 5));
}

TEST_F(SaveExchangeOfGame, ALoginThatEndsWhileTheStartAsksWaitsWithItsOwnQuestion) {
    BeginCity();
    const auto findOther = [this] { Server().Change([](GameServer& game) { game.Saves.Verdict = 7; }); };
    EXPECT_FALSE(Start(findOther));
    // The login is to be answered by its own state 1 and not by the 7 that the start was given.
    // The 7 is set again before the choice, for the request that follows it.
    Server().Change([](GameServer& game) { game.Saves.Verdict.reset(); });
    Server().Add({Trouble::Kind::Body, 0,
                  R"({"error":0,"Time":0,"data":{"userData":{"UserManager_User":{}},"state":1}})", "user/login", true});
    Play("do login Fb 77 ; wait 1");
    findOther();
    Choose("social");
    // Waits until the second question, that of the login, is the one at hand. The next tap would
    // otherwise be meant for the first.
    ASSERT_TRUE(Wait([] { return RequestSavedDataManager::LoadedSocialType() == ShouldSerializeSocial::Fb; }));
    Choose("server");
    ASSERT_TRUE(Wait(IsPlaying));
    EXPECT_EQ(Has(), 60) << "the city of the first question, and not that of the login";
}

TEST_F(SaveExchangeOfGame, ANewPlayerWhoseNetworkGoesDuringTheStartBeginsWhenItIsBack) {
    for (const char* error : {"VerifyServer", "isNetworkError", "Reachability"}) AllowError(error);
    // Launch instead of Start, because the network has to go while the start is under way. The
    // first request shows that it is.
    Launch();
    ASSERT_TRUE(Wait([this] { return !Server().Requests().empty(); }));
    Play("server offline");
    EXPECT_FALSE(Wait(IsPlaying, 20));
    Play("server online ; tap InternetExceptionsHandlerWindow/main");
    ASSERT_TRUE(Wait(IsPlaying));
    EntryPoint::ForceSyncToServer();
    Wait(1);
    EXPECT_EQ(DifferencesFromServer(), std::vector<std::string>{});
}

TEST_F(SaveExchangeOfGame, ANewGameIsGivenUpAfterFifteenSeconds) {
    BeginCity();
    AllowError("");
    // The device forgets its city while the server still knows it, so the start has to ask.
    std::filesystem::remove(Installation() / "store.sqlite");
    ASSERT_FALSE(Start());
    // Longer than the fifteen seconds, so the answer cannot come before the game gives up.
    Play("server delay 20");
    Choose("new");
    // Choose has already spent one second after its confirming tap, so this looks until about
    // second 13. The next line looks until about second 18, which is still before the delayed
    // answer.
    EXPECT_FALSE(Wait(WindowManager::IsWindowOpen<NoInternetWindow>, 12));
    EXPECT_TRUE(Wait(WindowManager::IsWindowOpen<NoInternetWindow>, 5));
}

TEST_F(SaveExchangeOfGame, TheAccountsSaveCanBeTakenInTheSecondWorld) {
    ASSERT_TRUE(Start());
    Earn(60 - Has());
    Play("do login Fb 77 ; wait 2 ; pause 60 ; wait 2");
    Quit();
    UsePhone("other");
    ASSERT_TRUE(Start());
    // The second phone is restarted in ReraDed, while the city to be taken was left in Brannock.
    // The current world has to change together with the save.
    Play("wait 1 ; do travel ReraDed ; wait 1 ; wait loaded");
    Restart();
    Play("do login Fb 77");
    Choose("social");
    ASSERT_TRUE(Wait(IsPlaying));
    EXPECT_FALSE(ExceptionHandlerSystem::IsWindowOpen());
    EXPECT_EQ(WorldManager::CurrentWorldName(), WorldName::Brannock);
    EXPECT_EQ(Has(), 60);

    // What is there as in the old city is still new to the server.
    Play("do travel ReraDed ; wait 1 ; wait loaded ; wait 2");
    EntryPoint::ForceSyncToServer();
    Wait(1);
    EXPECT_EQ(DifferencesFromServer(), std::vector<std::string>{});
}

TEST_F(SaveExchangeOfGame, TheAccountsSaveCanBeTakenWhileTheNextMapLoads) {
    ASSERT_TRUE(Start());
    Earn(60 - Has());
    Play("do login Fb 77 ; wait 2 ; pause 60 ; wait 2");
    int bucks = Has();
    for (const std::string departure : {"travel ReraDed", "visit-mayor"}) {
        SCOPED_TRACE(departure);
        Quit();
        // The first five letters, "trave" and "visit", name two different phones, so each round
        // begins with an installation of its own.
        UsePhone(departure.substr(0, 5));
        ASSERT_TRUE(Start());
        // The login is answered 0.2 seconds late, by when the departure has begun. The question
        // thus comes up while no world is loaded, which the next line insists on.
        Play("wait 1 ; server delay 0.2 ; do login Fb 77 ; server delay 0 ; do " + departure);
        ASSERT_TRUE(Wait([] { return IsAsked() && !EntryPoint::IsWorldLoaded(); }, 5));
        // Answers the question directly. The taps of Choose take seconds, in which the map could
        // finish loading.
        RequestSavedDataManager::SetIsNeedStartNewGame(false);
        ASSERT_TRUE(Wait(EntryPoint::IsWorldLoaded));
        Wait(1);
        ASSERT_TRUE(Wait(IsPlaying));
        EXPECT_EQ(Has(), bucks);
        // The city that was taken must also go on being saved. The next round then expects these 5
        // as well, because the account's city has them by now.
        Earn(5);
        Restart();
        EXPECT_EQ(Has(), bucks += 5);
    }
}

TEST_F(SaveExchangeOfGame, WhoeverChoosesASaveAndLeavesDuringOneReturnFromAPauseGetsItWhole) {
    ASSERT_TRUE(Start());
    Play("do login Fb 77 ; wait 2 ; pause 60 ; wait 2");
    for (const std::string isFirst : {"visit", "choice"}) {
        SCOPED_TRACE(isFirst);
        Quit();
        UsePhone(isFirst);
        ASSERT_TRUE(Start());
        Play("wait 1 ; do login Fb 77 ; wait 1 ; server delay 1 ; pause 60");
        // The number changes when another save takes the place of the present one, which is how
        // the wait below notices it.
        const int before = SaveSystem::SaveNumber();
        RequestSavedDataManager::SetIsNeedStartNewGame(false);
        // One frame lets the choice be handled before the visit begins. Without it both fall into
        // the same frame.
        if (isFirst == "choice") App().Frame(frameSeconds);
        Play("do visit-mayor ; server delay 0");
        ASSERT_TRUE(Wait([before] { return SaveSystem::SaveNumber() != before; }));
        EXPECT_EQ(EntryPoint::CurrentGameState(), GameState::ReloadWithNewSave);
        ASSERT_TRUE(Wait(IsPlaying));
    }
}

TEST_F(SaveExchangeOfGame, LoginsAskOneAfterTheOtherAndOnlyWhoeverIsStillSignedIn) {
    ASSERT_TRUE(Start());
    Earn(60 - Has());
    Play("do login Fb 77 ; do game-service succeed 7 ; do sign-in game-service ; wait 2 ; pause 60 ; wait 2");
    Quit();
    UsePhone("other");
    ASSERT_TRUE(Start());
    // The answer takes 0.5 seconds and the player signs out after about 0.2, so it arrives for
    // somebody who is no longer signed in and must not raise a question.
    Play("server delay 0.5 ; do game-service succeed 7 ; do sign-in game-service ; wait 0.2");
    Play("do sign-out game-service ; wait 1");
    EXPECT_FALSE(IsAsked());
    // Here the sign-out comes when the question may already be open, and choosing the own city
    // must still work without an error.
    Play("server delay 0 ; do sign-in game-service ; wait 1 ; do sign-out game-service");
    Choose("server");
    EXPECT_FALSE(ExceptionHandlerSystem::IsWindowOpen());

    // Both accounts lead to the same city. Taken twice, it would replace itself.
    Play("server delay 0.5 ; do sign-in game-service ; wait 0.2 ; do login Fb 77 ; wait 1 ; server delay 5");
    Choose("social");
    EXPECT_FALSE(EntryPoint::IsWorldLoaded()) << "what they do in the old city would be lost";
    Play("server delay 0");
    ASSERT_TRUE(Wait(IsPlaying));
    // Ten seconds are left for a second question about the same city to turn up.
    EXPECT_FALSE(Wait(IsAsked, 10));
    EXPECT_EQ(Has(), 60);
    EXPECT_NE(OnServer("StockManager_User"), "");
}

TEST_F(SaveExchangeOfGame, TheServerHasBothWorldsAfterAJourney) {
    ASSERT_TRUE(Start());
    for (const char* world : {"ReraDed", "Brannock"}) {
        Play(std::string("wait 1 ; do travel ") + world + " ; wait 1 ; wait loaded ; wait 80");
        EXPECT_EQ(DifferencesFromServer(), std::vector<std::string>{}) << world;
    }
}

TEST_F(SaveExchangeOfGame, WhatIsPaidForGetsToTheServerAtOnce) {
    ASSERT_TRUE(Start());
    // Three seconds are far less than the 80 that other tests leave for a regular sync, so the
    // purchase itself must have caused this one.
    Play("do app-store pay ; do buy-offer 2 ; wait 3");
    for (const char* key : {"StockManager_User", "IapManager_User"})
        EXPECT_EQ(OnServer(key), SaveSystem::ReadText(key)) << key;
}

TEST_F(SaveExchangeOfGame, WhoeverClosesTheGameFindsTheLastMinuteOnHisOtherDevice) {
    ASSERT_TRUE(Start());
    Quit();
    // Copied while the game is closed. This older state serves as the other device further down.
    std::filesystem::copy(Installation(), folder / "backup", std::filesystem::copy_options::recursive);
    ASSERT_TRUE(Start());
    Play("wait 1 ; server delay 0.5");  // the server counts seconds of play
    EntryPoint::ForceSyncToServer();
    // A request is already on its way when the last 7 are earned, so it cannot contain them.
    // Closing has to send them nevertheless.
    ASSERT_TRUE(Wait(TransactionVerificationManager::IsRequestSent, 2));
    Play("server delay 0");
    Earn(7);
    const int last = Has();
    App().Close();
    EXPECT_TRUE(App().Quits()) << "nobody waits for the server";
    Quit();

    UsePhone("backup");  // the same one, put back to the visit before
    ASSERT_TRUE(Start());
    // The copy was made before the 7 were earned, so this amount can only have come from the
    // server.
    EXPECT_EQ(Has(), last);
}

TEST_F(SaveExchangeOfGame, ShortVisitsGetToTheServerHoweverTheyEndAndDisturbNobody) {
    ASSERT_TRUE(Start());
    for (int visit = 0; visit < 10; ++visit) {
        Play(visit % 2 ? "server delay 2" : "server delay 0");
        Earn(1);
        App().Pause();
        // Checked right after Pause with no frame in between, since a paused game may get no other
        // chance to send.
        ASSERT_EQ(OnServer("StockManager_User"), SaveSystem::ReadText("StockManager_User")) << visit;
        App().Resume(60);
        // The waits grow from 0 to 2.7 seconds and so lie on both sides of the 2-second delay. The
        // next pause meets the exchange at different stages.
        Wait(visit * 0.3);
    }
    Play("server delay 0");
    Wait(3);
    EXPECT_FALSE(ExceptionHandlerSystem::IsWindowOpen());
    // Nothing may still be under way or be left marked as changed once the last visit has settled.
    EXPECT_FALSE(TransactionVerificationManager::IsRequestSent());
    EXPECT_FALSE(SaveSystem::IsChanged("StockManager_User"));
}

TEST_F(SaveExchangeOfGame, WhoReturnsToACityThatHasGoneOnElsewhereIsToldAtOnce) {
    ASSERT_TRUE(Start());
    App().Pause();
    Server().Change([](GameServer& game) {
        const std::string player = AuthentificationManager::ServerId();
        // The server now knows another copy of this player as the valid one, so what this phone
        // sends next is refused.
        game.Players().RemoveOtherCopies(player, game.Players().AddCopy(player, "another phone"));
    });
    AllowError("User sync fail");
    AllowError("Request error 4");
    App().Resume(3600);
    EXPECT_TRUE(Wait(ExceptionHandlerSystem::IsWindowOpen, 1));
}

TEST_F(SaveExchangeOfGame, TheQuestionForTheCityCanBePutOffAndTheAnswerBringsItAsItIsByThen) {
    ASSERT_TRUE(Start());
    Earn(60 - Has());
    const std::string signIn = "do game-service succeed 7 ; do sign-in game-service ; wait 2 ; ";
    Play(signIn + "pause 60 ; wait 2");
    Quit();
    UsePhone("other");
    ASSERT_TRUE(Start());
    // Remembered to show that a question that was put off leaves the phone with its own player,
    // even after a restart.
    const std::string own = AuthentificationManager::ServerId();
    Play(signIn + "wait shown SelectSaveWindow ; wait 1 ; tap SelectSaveWindow/close ; wait 1");
    EXPECT_FALSE(IsAsked());
    EXPECT_TRUE(IsPlaying());
    Quit();
    // The result is not asserted, because the open question holds the start up.
    Start();
    ASSERT_TRUE(Wait(IsAsked, 5)) << "they still have to choose";
    EXPECT_EQ(AuthentificationManager::ServerId(), own);
    Server().Change([](GameServer& game) {  // the first phone plays on while the player thinks about it
        const std::string player = *game.Players().FindByIdentity("Gs G:7");
        game.Players().RemoveOtherCopies(player, game.Players().AddCopy(player, "phone"));
        // The question was first asked when the city had 60. Getting 81 later shows that the
        // choice fetches the save anew instead of using the one that came with the question.
        game.Players().Write(player, "StockManager_User", R"({"StockMaterials":{"5":81}})");
    });
    Choose("social");
    ASSERT_TRUE(Wait(IsPlaying));
    EXPECT_EQ(Has(), 81);
    EXPECT_EQ(OnServer("StockManager_User"), SaveSystem::ReadText("StockManager_User")) << "the server takes it";
}

TEST_F(SaveExchangeOfGame, WhoIsAskedAfterANewInstallationAlsoGetsTheCityAsItIsByThen) {
    BeginCity();
    ASSERT_TRUE(Start());
    const std::string player = AuthentificationManager::ServerId();
    Play("do install-anew");
    Kill();
    Start();
    ASSERT_TRUE(Wait(IsAsked, 5));
    Server().Change([&](GameServer& game) {  // another phone plays on while the player thinks about it
        // The other phone takes over the player before it writes, so this one must be accepted
        // again when its player chooses the city.
        game.Players().RemoveOtherCopies(player, game.Players().AddCopy(player, "phone"));
        game.Players().Write(player, "StockManager_User", R"({"StockMaterials":{"5":81}})");
    });
    Choose("server");
    ASSERT_TRUE(Wait(IsPlaying));
    EXPECT_EQ(Has(), 81);
    // Time for further syncs, which must neither be refused nor bring the old amount back.
    Wait(5);
    EXPECT_EQ(OnServer("StockManager_User"), SaveSystem::ReadText("StockManager_User")) << "the server takes it";
}

TEST_F(SaveExchangeOfGame, APhoneThatWasSetUpFromAnothersBackupGoesOnWithTheCity) {
    ASSERT_TRUE(Start());
    Quit();
    std::filesystem::copy(Installation(), folder / "bought", std::filesystem::copy_options::recursive);
    // The copied save arrives on a phone that has no id of its own yet, so the server meets the
    // same player on an unknown device.
    std::filesystem::remove(folder / "bought/device_id");
    UsePhone("bought");
    ASSERT_TRUE(Start());
    Earn(7);
    const int last = Has();
    EntryPoint::ForceSyncToServer();
    Wait(2);  // a refusal would be logged as an error
    Quit();
    // The first phone still holds the older save and has to get the 7 from the server.
    UsePhone("phone");
    ASSERT_TRUE(Start());
    EXPECT_EQ(Has(), last);
}

TEST_F(SaveExchangeOfGame, WhoIsOutrunWhileTheGameLoadsIsToldInsteadOfPlayingInVain) {
    ASSERT_TRUE(Start());
    const std::string player = AuthentificationManager::ServerId();
    Quit();
    Launch();
    // With this verdict the start takes the server's save, as the last step of the verdict test
    // shows.
    Server().Change([](GameServer& game) { game.Saves.Verdict = 2; });
    // The state has been asked for before the other copy takes over, so the refusal can only come
    // later, while the game loads or after that.
    ASSERT_TRUE(Wait([this] { return std::ranges::count(Server().Requests(), "user/state") > 0; }));
    Server().Change([&](GameServer& game) {
        game.Players().RemoveOtherCopies(player, game.Players().AddCopy(player, "another phone"));
    });
    AllowError("User sync fail");
    AllowError("Request error 4");
    EXPECT_TRUE(Wait(ExceptionHandlerSystem::IsWindowOpen));
}

TEST_F(SaveExchangeOfGame, WhatWasBuiltRightBeforeAVisitGetsToTheServerDuringTheVisit) {
    ASSERT_TRUE(Start());
    // Puts one into the stock for the build command below to take.
    UnitsManager::PushToStock(UnitData(605));
    Play("do build 605 ; do visit-mayor ; wait 1 ; wait loaded ; wait 80");
    // Both records belong to the player's own city, although another one is on the screen while
    // they are sent.
    for (const char* key : {"UnitsManager_Brannock", "UnitsManager_Brannock_WorldUnit"})
        EXPECT_EQ(OnServer(key), SaveSystem::ReadText(key)) << key;
}

TEST_F(SaveExchangeOfGame, TheServersLastSaveReplacesOneThatItDoesNotTrust) {
    BeginCity();
    EXPECT_FALSE(Start([this] {
        Server().Change([](GameServer& game) {
            game.Saves.Verdict = 3;
            game.Saves.BanStatus = 2;
            game.Saves.Changed = R"({"userData":{"give":{"StockManager_Brannock":{"x":{"101":4,"5":0}}}}})";
        });
    }));
    ASSERT_TRUE(Wait(IsPlaying)) << "they may play on alone, behind the window of their ban";
    EXPECT_EQ(Has(), 60);
    EXPECT_EQ(UserManager::BanStatus(), BanStatus::PartBanned);
    Wait(1);
    // Counts waiting windows as well as opened ones, so that a second popup queued behind the
    // first is noticed.
    const auto popups = [] {
        // The word template is needed because the type of request is known only when the lambda is
        // instantiated. Without it the "<" would be read as a comparison.
        const auto isPopup = [](const auto& request) { return request->template Is<PopupWindow>(); };
        return std::ranges::count_if(WindowManager::WaitingWindows(), isPopup) +
               std::ranges::count_if(WindowManager::OpenedWindows(), isPopup);
    };
    EXPECT_EQ(popups(), 1) << "that tells of the present";
    Play("pause 60");  // announces the world once more
    Wait(2);
    EXPECT_EQ(popups(), 1);
}

}  // namespace
