/*
 * Tests messages between friends: the texts sent as pushes, the polls, and invitations whose
 * answers come late or not at all. The local server is delayed, made to fail or given a handler of
 * its own, and most results are read from SocialDataManager.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "localserver/local_server.h"
#include "social/social_data_manager.h"
#include "support/game_test.h"

namespace {

class FriendMessagesTest : public GameTest {};

TEST_F(FriendMessagesTest, PushTextsNameTheSenderInTheReceiversLanguage) {
    std::vector<std::string> sent;
    Server().Change([&](GameServer& server) {
        // Stands in for the server's own handler and keeps each request's raw data, so that the
        // exact text can be compared.
        server.On("firebase/send", [&](GameServer&, const GameRequest& request) {
            sent.push_back(request.data);
            return std::string("[]");
        });
    });
    PlayerProfile receiver;
    receiver.Common.Language = SystemLanguage::French;
    SocialDataManager::PlayerProfiles().RegisterUploadedProfile("7", receiver);
    // A name that looks like a format pattern has to come through unchanged.
    Play("do rename {0}%d ; do friend invite 7 ; do friend delete 7 ; wait 0.2");
    Play("do friend invite 8 ; do friend decline 7 ; do friend accept 1 ; wait 0.2");  // nothing to send
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0], R"({"action":"invite","data":"","fID":"7","type":"add_friends","content":{"contents":{)"
                       R"("en":"{0}%d would like to be your friend.","fr":"{0}%d aimerait devenir ton ami."},)"
                       R"("headings":{"en":"A new friend?","fr":"Un nouvel ami)"
                       "\u00a0?\"}}}");
    EXPECT_EQ(sent[1], R"({"action":"delete","data":"","fID":"7","type":null})");
}

TEST_F(FriendMessagesTest, FriendsLearnOfANewLanguageAtOnce) {
    Play("do language Polish");
    EXPECT_EQ(UserManager::MyProfile().Data().Common.Language, SystemLanguage::Polish);
}

TEST_F(FriendMessagesTest, APollCountsThoughWhoeverBeganItIsGone) {
    Play("server message 2000003 invite ; server delay 1");
    RoutineHost tab;
    tab.Start(SocialDataManager::SyncMessages().Sync());
    Wait(0.5);
    // Whoever began the poll stops after half a second, before the answer, which takes one; the
    // request must be counted all the same.
    tab.StopAll();
    Wait(1);
    EXPECT_EQ(SocialDataManager::PlayerProfiles().ReceivedRequestsCount(), 1);
}

TEST_F(FriendMessagesTest, WhoeverAcceptsBeforeTheServerHasAnsweredIsNoLongerAsked) {
    // The delay applies to the invitation alone: the poll reports the friend first, and the late
    // answer must not put that friend back among those asked.
    Play("server delay 1 ; do friend invite 2000001 ; server delay 0 ; wait 0.5 ; do poll-friends ; wait 1");
    EXPECT_TRUE(SocialDataManager::PlayerProfiles().IsQxFriend("2000001"));
    EXPECT_FALSE(SocialDataManager::PlayerProfiles().IsSentInviteFriend("2000001"));
}

TEST_F(FriendMessagesTest, WhatIsOnItsWayIsNotSentAgainAndAnswersAllWhoHaveSentIt) {
    AllowError("Request error");
    const auto sent = [this] { return std::ranges::count(Get("requests")["requests"], Json("firebase/send")); };
    int answers = 0;
    const auto ask = [&] { SocialDataManager::Friendship().InviteRequest("2000002", [&] { ++answers; }); };
    Play("server error 30 firebase/send next");
    ask();
    Wait(0.5);
    EXPECT_EQ(answers, 0);

    Play("server delay 1");
    // Two calls in a row share one request, yet both callbacks run. With the refused one that
    // makes two requests, and one saved id.
    ask(), ask();
    Wait(1.5);
    EXPECT_EQ(sent(), 2) << "one was refused";
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(SocialDataManager::Save().SentFriendsRequestIds.size(), 1u);
}

}  // namespace
