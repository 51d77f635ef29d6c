/*
 * Checks that synced data survives a restart of the server, and that damaged or forged requests
 * are refused with the fitting code. The first test compares whole answers as text, so a change in
 * the order or format of their fields fails it. The second needs no server and calls the functions
 * that read a request directly.
 */
#include "localserver/game_server.h"

#include <gtest/gtest.h>

#include "engine/core/codec.h"
#include "support/temporary_folder.h"

namespace {

class GameServerTest : public testing::Test {
protected:
    std::string Ask(GameServer& server, std::string player, std::string ctr, std::string act, std::string data = {}) {
        return server.Answer({std::move(player), std::move(ctr), std::move(act), std::move(data)});
    }
    static std::string Good(const std::string& data) {
        // Holds only after the test has set the server's Time to 90000. Midnight is the start of
        // that day: 90000 less the 3600 seconds since then is 86400.
        return R"({"error":0,"Time":90000,"Midnight":86400,"__took":0.0,"data":)" + data + "}";
    }

    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "players.sqlite";
};

TEST_F(GameServerTest, KeepsWhatPlayersSync) {
    std::string player;
    {
        // The block closes this server before the next one opens the same file, so what the second
        // one knows was read from disk.
        GameServer server(file);
        server.Time = 90000;
        player = server.Players().Create();
        const char* sync = R"({"change":{"WorldSave":{"UnitsManager_Brannock_WorldUnit":["7"],
                                 "UnitsManager_Brannock_WorldUnit_7":{"sId":1,"lvl":2},"StockManager_Brannock":{"c":1}},
                               "UserSave":{"VipManager_User":{"p":5}}},
                     "delete":{"WorldSave":["StockManager_Brannock"],"UserSave":[]},"transactions":{}})";
        // A game may send the same sync again when an answer is lost, and must get the same
        // result.
        for (int time : {1, 2}) EXPECT_EQ(Ask(server, player, "user", "sync", sync), Good("[]")) << time;
        EXPECT_NE(Ask(server, "99", "user", "sync", sync).find("\"error\":14"), std::string::npos);
    }
    GameServer server(file);
    server.Time = 90000;
    // Only the list of units is asked for, yet its entry "_7" must come along. UserData is an
    // empty array here instead of an object, which the server has to accept.
    const std::string query =
        R"({"Ids":{"ServerId":[")" + player + R"("]},"WorldData":{"UnitsManager_Brannock_WorldUnit":1},"UserData":[]})";
    EXPECT_EQ(Ask(server, "0", "friend", "list", query),
              Good("{\"" + player +
                   R"(":{"WorldData":{"UnitsManager_Brannock_WorldUnit":["7"],)"
                   R"("UnitsManager_Brannock_WorldUnit_7":{"sId":1,"lvl":2}}}})"));
    EXPECT_EQ(Ask(server, player, "user", "wipe"), Good("[]"));
    EXPECT_EQ(Ask(server, "0", "friend", "list", query), Good("[]"));
}

TEST_F(GameServerTest, RefusesWhatItCannotTrustOrRead) {
    const auto refusal = [](const FormFields& form) {
        try {
            ReadEnvelope(form, "salt");
        } catch (const RefusedRequest& e) {
            return e.Code;
        }
        // A value-initialised Refusal stands for "not refused" in the checks below.
        return Refusal();
    };
    // The checksum covers the salt, then uID, ctr, act, the empty data and the pid, joined without
    // separators.
    const std::string json = R"({"uID":"0","ctr":"user","act":"time","data":""})", crc = Md5("salt0usertime5");
    EXPECT_EQ(refusal({{"data", json}, {"crc", crc}, {"pid", "5"}}), Refusal());
    // The checksum was made with pid 5, so another pid no longer fits it.
    EXPECT_EQ(refusal({{"data", json}, {"crc", crc}, {"pid", "6"}}), Refusal::HackerDetected);
    EXPECT_EQ(refusal({{"data", json}, {"crc", crc}}), Refusal::UndefinedPid);
    EXPECT_EQ(refusal({{"data", "{"}, {"crc", crc}, {"pid", "5"}}), Refusal::UnreadableJson);
    EXPECT_EQ(refusal({{"compressedData", "Zm9vYmFy"}, {"crc", crc}, {"pid", "5"}}), Refusal::CorruptedRequest);
    EXPECT_EQ(refusal({}), Refusal::EmptyRequest);
    // "%2B" is a plus sign and a bare "+" is a blank. A field without a value or without "=" is
    // kept as empty.
    EXPECT_EQ(ReadForm("a=1%2B1+x&b=&c"), (FormFields{{"a", "1+1 x"}, {"b", ""}, {"c", ""}}));
    EXPECT_THROW(ReadForm(std::string(1000, '&')), RefusedRequest);
    // The brackets match, so this is proper JSON. It has to be refused for its depth, since a
    // parser that calls itself for each level could exhaust the stack.
    const std::string deep = R"({"x":)" + std::string(200'000, '[') + std::string(200'000, ']') + "}";
    EXPECT_EQ(refusal({{"data", deep}, {"crc", crc}, {"pid", "5"}}), Refusal::UnreadableJson);
    // The length 4 is given because the literal begins with a zero byte and would otherwise count
    // as empty. The few packed bytes behind it would unpack to 1 << 24 = 16,777,216 blanks.
    const std::string bomb = std::string("\0\0\0\1", 4) + Deflate(std::string(1 << 24, ' '));
    EXPECT_EQ(refusal({{"compressedData", ToBase64(bomb)}, {"pid", "5"}}), Refusal::CorruptedRequest);
}

}  // namespace
