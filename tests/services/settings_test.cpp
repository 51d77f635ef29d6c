/*
 * Tests what the settings window sets off: a new game, promo codes, letters to support, the
 * profile's avatar and a switch that asks first. The steps are played through the interface, and
 * the results are read from the wallet, the store, the reports and the local server. NewGameTest
 * runs in two halves, as WipeAfter ends the game and ExpectNewPlayer starts it again.
 */
#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "engine/app/application.h"
#include "engine/store/store.h"
#include "engine/ui/graphic.h"
#include "foundation/lookups/pictures.h"
#include "localserver/local_server.h"
#include "server/identity/authentification_manager.h"
#include "services/settings/panels/confirm_dialog.h"
#include "services/settings/tabs/permission_item.h"
#include "support/game_test.h"

namespace {

class NewGameTest : public GameTest {
protected:
    /// Gives the city something to be known by, and confirms the new game after `trouble`.
    void WipeAfter(const std::string& trouble) {
        Play("do give 101 7 ; focus off ; focus on ; tap settingsButton ; wait 0.6");
        // `trouble` strikes while the question is open, so the server may already be out of reach
        // when the answer is given.
        Play("tap newGame ; wait 1 ; " + trouble + " ; tap lastQuestion/yes");
        ASSERT_TRUE(Wait([this] { return App().Quits(); }, 1));
        // The mark outlives the game, so that the next start knows of the wipe; ExpectNewPlayer
        // checks that it is gone by then.
        EXPECT_TRUE(Store::Get().Has("IsUserWipe"));
        Quit();
    }
    void ExpectNewPlayer() {
        ASSERT_TRUE(Start());
        EXPECT_EQ(Get("wallet")["101"], _woodAtFirst);
        EXPECT_NE(AuthentificationManager::ServerId(), _player);
        EXPECT_FALSE(Store::Get().Has("IsUserWipe"));
        Server().Change([this](GameServer& game) { EXPECT_TRUE(game.Players().Records(_player).empty()); });
    }

private:
    // Both are read while the fixture is built, before the wipe; afterwards the old id could no
    // longer be asked for.
    const std::string _player = AuthentificationManager::ServerId();
    const Json _woodAtFirst = Get("wallet")["101"];
};

TEST_F(NewGameTest, CityAndServerAreWiped) {
    WipeAfter("server online");
    ExpectNewPlayer();
}

TEST_F(NewGameTest, TheNextStartWipesWhatTheServerHasMissed) {
    AllowError("www.isNetworkError");
    WipeAfter("server offline");
    ExpectNewPlayer();
}

class SettingsRequestsTest : public GameTest {};

TEST_F(SettingsRequestsTest, AnUnreadableAnswerToACodePaysNothing) {
    AllowError("the answer to a promo code cannot be read");
    // The first reward is sound and only the 7 after it is not, yet the answer is refused as a
    // whole: no part of the 5 is paid.
    const std::string answer = R"({"error":0,"data":{"Id":1,"State":true,"Reward":[{"Key":101,"Value":5},7]}})";
    Server().Add({.What = Trouble::Kind::Body, .Body = answer, .Request = "blink/take"});
    const Json wood = Get("wallet")["101"];
    Play(
        "tap settingsButton ; wait 0.6 ; tap promoCode ; wait 0.6 ; type TIMBER ; enter ; wait shown promo/unanswered");
    EXPECT_EQ(Get("wallet")["101"], wood);
}

TEST_F(SettingsRequestsTest, ACodesRewardMayComeAsAnObject) {
    const std::string answer = R"({"error":0,"data":{"Id":1,"State":true,"Reward":{"1":{"Key":101,"Value":5}}}})";
    Server().Add({.What = Trouble::Kind::Body, .Body = answer, .Request = "blink/take"});
    const int wood = Get("wallet")["101"];
    Play("tap settingsButton ; wait 0.6 ; tap promoCode ; wait 0.6 ; type TIMBER ; enter ; wait shown promo/accepted");
    EXPECT_EQ(Get("wallet")["101"], wood + 5);
}

TEST_F(SettingsRequestsTest, ALetterNamesPlayerAndSubjectAndKeepsItsLines) {
    Play("do open SupportWindow ; wait 0.6 ; tap email ; type anna@bay.example ; tap subject ; tap option[2]");
    // The `enter` inside the message is a line break that has to reach the letter.
    Play("tap message ; type No bread today ; enter ; type Why? ; tap SupportWindow/send ; wait 0.5");
    EXPECT_EQ(Get("reports")["letter"],
              "anna@bay.example\n" + AuthentificationManager::ServerId() +
                  " |\n\n Message subject: Something else |\n\n Description: No bread today\nWhy?");
}

TEST_F(SettingsRequestsTest, TheProfileShowsAnAvatarThatWasChosenElsewhere) {
    // Opened once before the change, so that the window has already shown the old avatar.
    Play("tap settingsButton ; wait 0.6 ; tap profileTab ; tap SettingsWindow/close ; wait gone SettingsWindow");
    PlayerProfile profile = UserManager::MyProfile().Data();
    profile.View.AvatarId = 3638;
    UserManager::MyProfile().ApplyChanges(profile);
    Play("tap settingsButton ; wait 0.6");
    EXPECT_EQ(Scene::Get().Find("largeFace")->Get<Image>()->Sprite(), IconHelper::LoadIcon(3638));
}

/// Of the design data's switches none is that one at present.
TEST_F(SettingsRequestsTest, TheStreetsAreOnlyEmptiedAfterAQuestion) {
    Play("tap settingsButton ; wait 0.6");
    const Object& window = *Scene::Get().Find("SettingsWindow");
    PermissionData streets;
    streets.Id = int(PermissionService::PermissionType::Animation);
    window.GetBelow<PermissionItem>()->Init(streets, *window.GetBelow<ConfirmDialog>(true),
                                            *window.GetBelow<PermissionDescriptionTips>(true));
    int changes = 0;
    const auto count = [&](PermissionService::PermissionType type, bool) {
        changes += type == PermissionService::PermissionType::Animation;
    };
    const Subscription heard = UserManager::Permission().PermissionChanged().Subscribe(count);
    Play("tap permission[0] ; wait 1");
    // The tap only raises the question; the change is announced after the yes.
    EXPECT_EQ(changes, 0);
    Play("tap question/yes ; wait gone question");
    EXPECT_EQ(changes, 1);
    // The handler writes to a local variable, so it must not outlive the test.
    UserManager::Permission().PermissionChanged().Unsubscribe(heard);
}

}  // namespace
