/*
 * Runs the game beside a GameServer in the same process and compares the records of both. Ask
 * hands a request straight to the server, and Sync sends the changed data, the deletions and the
 * journal of transactions in one message. The fixture first gives the game the id of a player whom
 * the server knows, since the server looks up its records by that id.
 */
#include "economy/fixture.h"
#include "localserver/game_server.h"

class SyncTest : public EconomyTest {
protected:
    SyncTest() {
        // The members below are ready before this body runs, so the id exists; Start then reads
        // the record that was just written.
        SaveSystem::WriteText("AuthentificationManager_User", fmt::format(R"({{"ServerId":"{}"}})", player));
        Frame();
        Start();
    }
    std::string Ask(const char* controller, const char* action, const std::string& data, const std::string& who) {
        GameRequest request;
        request.uID = who, request.ctr = controller, request.act = action, request.data = data;
        return server.Answer(request);
    }
    /// As the game brings its server up to date.
    void Sync() {
        Frame();
        auto& journal = TransactionVerificationManager::Service();
        const std::string data =
            fmt::format(R"({{"change":{},"delete":{},"transactions":{}}})", ToJson(SaveSystem::GetChangedDataForSync()),
                        ToJson(SaveSystem::GetDeletedUnitsForSync()), ToJson(journal.GetTransactions()));
        // The journal's entries are registered before the request and dropped after a good answer.
        // A failed ASSERT leaves Sync at once, so the journal and the changed data then stay as
        // they are.
        journal.RegisterAllCurrentTransactionForDrop();
        ASSERT_NE(Ask("user", "sync", data, player).find("\"error\":0"), std::string::npos);
        journal.DropAllTransactions();
        SaveSystem::ClearChangedAndDeleteData();
    }
    std::string OnServer(std::string_view key) {
        for (const auto& record : server.Players().Records(player))
            if (record.Key == key) return record.Json;
        return "";
    }

    // Must stand before player, because members are initialized in this order and Create needs the
    // server.
    GameServer server{folder / "players"};
    const std::string player = server.Players().Create();
};

TEST_F(SyncTest, GameStoreAndServerHaveTheSameFigures) {
    Add(Wood, 50);
    ASSERT_TRUE(Remove(Wood, 15));
    Add(Bucks, 7);
    Sync();
    Add(Experience, 150);
    StockManager::Levels().Experience().RecalculateLevel();
    // A refused removal must leave no trace in what the second sync sends.
    ASSERT_FALSE(Remove(Stone, 1));
    Sync();
    EXPECT_EQ(Journal(), "");
    Start();

    // Wood is 80 and the 20 that found room, less 15; Bucks are 10, the 7 added and 1 for reaching
    // level 2.
    EXPECT_EQ(ToJson(StockManager::Data().All()), R"({"101":85,"708":100,"5":18,"2":150})");
    EXPECT_EQ(UserManager::UserLevel(), 2);
    for (const char* key : {"StockManager_Brannock", "StockManager_User"})
        EXPECT_EQ(OnServer(key), SaveSystem::ReadText(key));
    EXPECT_NE(OnServer("UserManager_User").find(R"("UserLevel":2,)"), std::string::npos);
}

TEST_F(SyncTest, OthersDoNotLearnOfThePlayersDevice) {
    UserManager::MyProfile().SetName("Anna");
    Sync();
    const std::string query =
        fmt::format(R"({{"Ids":{{"ServerId":["{}"]}},"UserData":{{"UserManager_User.Profile":1}}}})", player);
    const std::string& device = AuthentificationManager::DeviceSystemId();
    const std::string others = Ask("friend", "list", query, "1");
    // Shows that the server does hold the device, without which its absence from the answer to
    // another player would prove nothing; the name shows likewise that the profile was sent.
    EXPECT_NE(OnServer("UserManager_User").find(device), std::string::npos);
    EXPECT_EQ(others.find(device), std::string::npos);
    EXPECT_NE(others.find("Anna"), std::string::npos);
}
