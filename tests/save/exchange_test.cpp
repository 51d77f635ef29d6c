// The save between the game and its server, with both as they are.
#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "localserver/local_server.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/identity/authentification_manager.h"
#include "start/entry_point.h"
#include "support/game_test.h"

namespace {

class SaveExchangeOfGame : public GameTest {
protected:
    SaveExchangeOfGame() : GameTest(NotStarted()) { frameSeconds = 0.1; }

    static constexpr int Bucks = StockManager::Bucks;
    static int Has() { return StockManager::Data().Count(Bucks); }
    static void Earn(int amount) {
        StockManager::Transaction().Add({.Materials = {{Bucks, amount}}, .IsUnlimited = true});
    }

    std::string OnServer(std::string_view key) {
        std::string json;
        Server().Change([&](GameServer& server) {
            for (const auto& record : server.Players().Records(AuthentificationManager::ServerId()))
                if (record.Key == key) json = record.Json;
        });
        return json;
    }
    /// A city that the server has, and 40 more bucks that it has not heard of.
    void BeginCity() {
        ASSERT_TRUE(Start());
        Earn(60 - Has());
        Play("pause 60");
        Wait(2);
        Earn(40);
        Wait(0.2);
        Quit();
    }
};

TEST_F(SaveExchangeOfGame, ASyncCarriesWhatHasChangedAndTheNextOneWhatChangedMeanwhile) {
    ASSERT_TRUE(Start());
    Wait(80);
    // What it forgets by itself, it hears of again only when that changes.
    constexpr const char* Unchanged = "LocaleManager_User";
    ASSERT_NE(OnServer(Unchanged), "");
    Server().Change(
        [&](GameServer& server) { server.Players().Delete(AuthentificationManager::ServerId(), Unchanged); });
    Earn(5);
    Play("server delay 3");
    ASSERT_TRUE(Wait(TransactionVerificationManager::IsRequestSent, 60));
    const std::string sent = SaveSystem::ReadText("StockManager_User");
    Earn(7);
    Wait(5);
    EXPECT_FALSE(TransactionVerificationManager::IsRequestSent());
    EXPECT_EQ(OnServer("StockManager_User"), sent);
    Wait(100);
    EXPECT_EQ(OnServer("StockManager_User"), SaveSystem::ReadText("StockManager_User"));
    EXPECT_EQ(OnServer(Unchanged), "");

    // A sync that waits for the network keeps nobody from saving here.
    Play("network none");
    Wait(100);
    const std::string account = SaveSystem::ReadText("UserManager_User");
    Wait(25);
    EXPECT_NE(SaveSystem::ReadText("UserManager_User"), account);
    Play("network local");
}

TEST_F(SaveExchangeOfGame, EachVerdictDoesWhatItSaysAndNothingIsReplacedByNothing) {
    BeginCity();
    const auto verdict = [this](int state) {
        return [=, this] { Server().Change([=](GameServer& game) { game.Saves.Verdict = state; }); };
    };
    const auto answer = [this](std::string data) {
        return [=, this] {
            Server().Add({Trouble::Kind::Body, 0, R"({"error":0,"Time":0,"data":)" + data + "}", "user/state", true});
        };
    };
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
        Quit();
    }
    ASSERT_TRUE(Start(verdict(2)));
    EXPECT_EQ(Has(), 60) << "the server has heard of nothing else";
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
    ASSERT_TRUE(Wait(IsPlaying)) << "he may play on alone, behind the window of his ban";
    EXPECT_EQ(Has(), 60);
    EXPECT_EQ(UserManager::BanStatus(), BanStatus::PartBanned);
    const std::string news = R"({"RewardsData":[{"worldName":1,"rewards":[{"Key":101,"Value":4}]}]})";
    Wait(1);
    EXPECT_EQ(SaveSystem::ReadText("AdminRewardManager_User"), news);
    Play("pause 60");  // announces the world once more
    Wait(2);
    EXPECT_EQ(SaveSystem::ReadText("AdminRewardManager_User"), news);
}

}  // namespace
