/*
 * Tests the link to the social network: friends' pictures, the repeated invitation to sign in, and
 * the present for a login.
 */
#include "social/facebook_manager.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"

namespace {

class SocialNetworkTest : public GameTest {};

TEST_F(SocialNetworkTest, PicturesComeOnlyForWhoIsLoggedInAndAreKept) {
    int pictures = 0;
    const auto count = [&](const Sprite* picture) { pictures += picture != nullptr; };
    FacebookManager::LoadFbProfilePicture(count, "500004");
    Play("do network-switches on ; do social-network succeed ; do sign-in social-network ; wait 1");
    // Of these ids only the first gives a picture. The call before the login gave none either, so
    // the count is 1.
    for (const char* id : {"500004", "", "me/friends?"}) FacebookManager::LoadFbProfilePicture(count, id);
    Wait(0.1);
    EXPECT_EQ(pictures, 1);
    // No wait follows, so the picture must come from what was kept.
    FacebookManager::LoadFbProfilePicture(count, "500004");
    EXPECT_EQ(pictures, 2);
}

TEST_F(SocialNetworkTest, TheInvitationReturnsAfterItsPause) {
    constexpr int Pause = 3 * 86400;
    const auto isInvitedAfter = [this](int seconds) {
        Restart(seconds);
        return WindowManager::IsWindowOpen<PopupWindow>() || WindowManager::IsWindowInQueue<PopupWindow>();
    };
    EXPECT_FALSE(isInvitedAfter(0)) << "below its level";
    Play("do gifts quiet ; do give 2 100000 ; do recalculate-levels ; wait 1 ; do gifts shown ; do quests quiet");
    EXPECT_TRUE(isInvitedAfter(0));
    Play("do gifts quiet");  // players who come back after days would get another pop-up
    // The time away stops a minute short of three days; 60 seconds more then bring the invitation
    // back.
    Restart(Pause - 60);
    Play("do gifts shown");
    EXPECT_FALSE(isInvitedAfter(0));
    EXPECT_TRUE(isInvitedAfter(60));
}

TEST_F(SocialNetworkTest, WhoeverTravelsBeforeTheNetworkAsksStillGetsThePresentForHisLogin) {
    // The delay holds the network's question back until the player is in another world; the login
    // there must still bring 5 of item 5 to a stock of 0.
    Play("do gifts quiet ; do have 5 0 ; do invitation sign-in ; wait 1 ; server delay 3 ; tap PopupWindow/accept");
    Play("do close PopupWindow ; server delay 0 ; do travel ReraDed ; wait 1 ; wait loaded");
    Play("wait 0.5 ; tap AccountSheet/account2 ; wait 2 ; do check-stock 5 5");
}

}  // namespace
