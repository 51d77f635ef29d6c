/*
 * Checks the search for players and the messages between friends, all through GameServer::Answer
 * as a game would ask. Send leaves a message with the server, Poll fetches what waits for a player
 * and keeps the ids in heard, and Sync stores the player's save. The server compares messages with
 * that save: HeardMessages names those that have arrived, while the friends, the open requests and
 * the shared link decide which others are still handed out.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "localserver/game_server.h"
#include "support/temporary_folder.h"

namespace {

class FriendRequestsTest : public testing::Test {
protected:
    // Puts the word "secret" into the fields and records that no other player may get, so a test
    // can simply search an answer for it.
    std::string Join(const char* name, int level) {
        const std::string id = server.Players().Create();
        const Json common{{"Name", name}, {"Level", level}, {"DeviceId", "secret"}, {"FacebookId", "f" + id}};
        server.Players().Write(id, "UserManager_User", Json{{"Profile", {{"Common", common}}}, {"x", "secret"}}.dump());
        for (const char* key : {"AuthentificationManager_User", "StockManager_Brannock", "UnitsManager_Brannock"})
            server.Players().Write(id, key, R"({"x":"secret"})");
        return id;
    }
    Json Ask(const std::string& player, const char* controller, const char* action, const std::string& data = {}) {
        return Json::parse(server.Answer({player, controller, action, data}));
    }
    // Asks as Anna and returns the names in the order of the answer. The ids are pasted in as JSON
    // members, so a test can pass several kinds at once or none.
    std::string Found(const std::string& ids, int minLevel, int most) {
        const Json answer = Ask(anna, "friend", "list",
                                fmt::format(R"({{"Ids":{{{}}},"Params":{{"MinLevel":{},"MaxUserCountToReceive":{}}},)"
                                            R"("UserData":{{"UserManager_User.Profile":1}}}})",
                                            ids, minLevel, most));
        std::string names;
        for (const auto& [id, entry] : answer["data"].items()) {
            const Json& profile = entry["UserData"]["UserManager_User"]["Profile"];
            EXPECT_EQ(profile["Id"], id);
            names += profile["Common"]["Name"].get<std::string>() + ",";
        }
        return names;
    }
    // Returns the error code of the answer; 0 means that the server took the message.
    int Send(const std::string& from, const std::string& action, const std::string& to) {
        return Ask(from, "firebase", "send", Json{{"action", action}, {"fID", to}, {"uID", "1"}}.dump())["error"];
    }
    std::string Poll(const std::string& player) {
        std::string messages;
        const Json answer = Ask(player, "firebase", "getMessages");
        // It starts anew with each poll, so a later Sync confirms the messages of the last poll
        // and no earlier ones.
        heard = Json::array();
        for (const Json& message : answer["data"]["Messages"]) {
            messages += message["action"].get<std::string>() + " " + message["uID"].get<std::string>() + ",";
            heard.push_back(message["id"]);
        }
        return messages;
    }
    void Sync(const std::string& player, const Json& social) {
        const Json save{{"SocialDataManager_User", social}};
        const Json change{{"change", {{"UserSave", save}, {"WorldSave", Json::object()}}}, {"delete", Json::object()}};
        EXPECT_EQ(Ask(player, "user", "sync", change.dump())["error"], 0);
    }

    // The order of these members matters. The database lies in the folder, and Join needs the
    // running server. They are destroyed in reverse, so the server is gone before its folder.
    const TemporaryFolder folder;
    GameServer server{folder / "players.sqlite"};
    // Ids are given in the order of joining: Anna is 1000000, Ben 1000001 and Cleo 1000002. The
    // tests write these numbers out.
    const std::string anna = Join("Anna", 9), ben = Join("Bennö", 8), cleo = Join("Joanna", 6);
    Json heard;  // the ids of the last poll
};

TEST_F(FriendRequestsTest, FindsAndProposesPlayers) {
    // 77 belongs to nobody and is left out without an error.
    EXPECT_EQ(Found(R"("ServerId":["1000001","77","2000004"])", 0, 3), "Bennö,Pip,");
    EXPECT_EQ(Found(R"("FbProfileId":["f1000002",""])", 0, 2), "Joanna,");
    // Capitals find the small letters in "Bennö", the umlaut included.
    EXPECT_EQ(Found(R"("ServerId":["NNÖ"],"Name":"NNÖ")", 0, 50), "Bennö,");
    EXPECT_EQ(Found(R"("Name":"anna")", 0, 50), "Joanna,") << "never the asker";
    // In an SQL pattern a percent sign would match every name. Here it is an ordinary character
    // that no name contains.
    EXPECT_EQ(Found(R"("Name":"%")", 0, 50), "");
    // Without ids the server proposes players. Level 7 leaves out Joanna, who has 6, and the list
    // ends after three.
    EXPECT_EQ(Found("", 7, 3), "Bennö,Marigold,Tobias,");
    EXPECT_EQ(Found("", 19, 10), "Wilhelmina,");
}

TEST_F(FriendRequestsTest, GivesNothingButProfilesAndBuildings) {
    const std::string keys = R"({"UserManager_User":1,"UserManager_User.Profile":1,"AuthentificationManager_User":1,)"
                             R"("StockManager_Brannock":1,"UnitsManager":1,"UnitsManager_Brannock":1})";
    const std::string query =
        fmt::format(R"({{"Ids":{{"ServerId":["{0}"]}},"UserData":{1},"WorldData":{1}}})", ben, keys);
    const std::string answer = Ask(anna, "friend", "list", query).dump();
    // Without this check an empty answer would pass the search for "secret" too.
    EXPECT_NE(answer.find("Bennö"), std::string::npos);
    EXPECT_EQ(answer.find("secret"), std::string::npos) << answer;
}

TEST_F(FriendRequestsTest, AMessageWaitsUntilTheReceiversSaveNamesIt) {
    Sync(anna, {{"HeardMessages", Json::array()}});
    Send(cleo, "invite", anna);
    EXPECT_EQ(Poll(anna), "invite 1000002,");
    EXPECT_EQ(Poll(anna), "invite 1000002,") << "the answer was lost, or her phone has died before she told";
    Send(ben, "invite", anna);
    // This names the invitation from Cleo, which the last poll brought. Ben's was sent after that
    // poll and so still waits.
    Sync(anna, {{"HeardMessages", heard}});
    EXPECT_EQ(Poll(anna), "invite 1000001,");
}

TEST_F(FriendRequestsTest, AnAnswerComesBackToItsSenderWhileHisSaveDoesNotAgree) {
    // The state before her answers: Ben is a friend, Cleo and 2000003 have asked.
    const Json older{
        {"HeardMessages", Json::array()}, {"FriendsIds", {"1", ben}}, {"ReceivedFriendsRequestIds", {cleo, "2000003"}}};
    Sync(anna, older);
    Send(cleo, "invite", anna);
    Send(anna, "delete", ben);
    Send(anna, "accept", cleo);
    Send(anna, "decline", "2000003");
    // Her own answers come back as if the others had sent them, and the declined request arrives
    // as a delete.
    EXPECT_EQ(Poll(anna), "delete 1000001,accept 1000002,delete 2000003,") << "her phone has died, a tablet goes on";
    EXPECT_EQ(Poll(cleo), "accept 1000000,");
    // This save agrees with all three answers: Ben is gone, Cleo is a friend and no request is
    // open. From then on they count as told, even if the older save is synced once more.
    Sync(anna, {{"HeardMessages", Json::array()}, {"FriendsIds", {"1", cleo}}});
    EXPECT_EQ(Poll(anna), "") << "it was her phone, and has told since";
    Sync(anna, older);
    EXPECT_EQ(Poll(anna), "");
}

TEST_F(FriendRequestsTest, OnlyWhoWasAskedOrMayHaveALinkCanAccept) {
    const std::string accepted = "accept " + ben + ",";
    const auto hears = [this] {
        EXPECT_EQ(Send(ben, "accept", anna), 0);
        return Poll(anna);
    };
    EXPECT_EQ(hears(), accepted) << "her save does not tell yet whether she has shared a link";
    // Now the save says that there is no link, and she has not invited Ben. His accept gets no
    // error but is held back.
    Sync(anna, {{"HasSharedLink", false}});
    EXPECT_EQ(hears(), "");
    // Her invitation entitles Ben to accept, so the message held back is delivered without his
    // sending it again.
    Send(anna, "invite", ben);
    EXPECT_EQ(Poll(anna), accepted);
    EXPECT_EQ(hears(), accepted) << "the answer was lost";
    // Parting takes that right away again, and his next accept waits until a link is known.
    Send(anna, "delete", ben);
    EXPECT_EQ(hears(), "");
    Sync(anna, {{"HasSharedLink", true}});
    EXPECT_EQ(Poll(anna), accepted) << "he need not accept again when her save comes late";
}

TEST_F(FriendRequestsTest, WhoHasPartedIsNoFriendAgainByWhatHeSaidBefore) {
    Sync(anna, {{"HasSharedLink", false}, {"FriendsIds", {"1"}}});
    Send(ben, "accept", anna);
    Send(ben, "delete", anna);
    // Of Ben's two messages only the later one is left; the delete has taken the place of the
    // accept.
    EXPECT_EQ(Poll(anna), "delete 1000001,");
    Sync(anna, {{"HasSharedLink", false}, {"FriendsIds", {"1"}}, {"HeardMessages", heard}});
    // In the test before, an invitation released an accept that was held back. Here Ben's own
    // delete came after his accept, so there is nothing to release.
    Send(anna, "invite", ben);
    EXPECT_EQ(Poll(anna), "") << "he has not answered that";
}

TEST_F(FriendRequestsTest, TwoWhoAnswerEachOtherAtOnceAgreeInTheEnd) {
    Send(anna, "invite", ben);
    Send(ben, "invite", anna);
    Send(ben, "accept", anna);
    Send(anna, "decline", ben);  // she has not heard of it yet
    // Ben has already accepted, so her decline reaches him as a delete. His accept is dropped on
    // her side, and both end without the other.
    EXPECT_EQ(Poll(ben), "delete 1000000,");
    EXPECT_EQ(Poll(anna), "") << "nor will she";
}

TEST_F(FriendRequestsTest, WhoDeletesHisCityLeavesItsFriends) {
    Sync(anna, {{"FriendsIds", {"1", ben}}, {"HeardMessages", Json::array()}});
    Send(ben, "invite", cleo);
    // Cleo's friendship is known from this message alone, while Anna's stands in her save. The
    // wipe has to find both.
    Send(cleo, "accept", ben);  // her save does not tell yet
    EXPECT_EQ(Ask(ben, "user", "wipe")["error"], 0);
    EXPECT_EQ(Send(cleo, "decline", ben), 0) << "there is nobody who could object";
    for (const std::string& friendId : {anna, cleo}) EXPECT_EQ(Poll(friendId), "delete 1000001,");
}

TEST_F(FriendRequestsTest, HandsMessagesOutInOrderAndNoneThatWasAnswered) {
    // An invitation to an unknown player or to oneself is refused with 14.
    for (const std::string& nobody : {std::string("77"), anna}) EXPECT_EQ(Send(anna, "invite", nobody), 14);
    EXPECT_EQ(Send("77", "invite", anna), 14);
    EXPECT_EQ(Send(anna, "delete", "77"), 0) << "a friend who has gone can be taken off the list";
    Send(cleo, "invite", anna);
    Send(ben, "delete", anna);
    // This player accepts at once without anyone acting for him, so his answer is third in the
    // order of sending.
    Send(anna, "invite", "2000000");
    EXPECT_EQ(Poll(anna), "invite 1000002,delete 1000001,accept 2000000,");
    Sync(anna, {{"HeardMessages", heard}});

    Send(ben, "invite", anna);
    Send(cleo, "invite", anna);
    // Her answer removes Ben's invitation from what waits for her and leaves Cleo's alone.
    Send(anna, "decline", ben);
    EXPECT_EQ(Poll(anna), "invite 1000002,") << "what she has answered does not return";
    EXPECT_EQ(Poll(ben), "decline 1000000,");
}

}  // namespace
