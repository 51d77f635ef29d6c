// What the server gives comes once, whatever is lost on the way and whichever phone dies.
#include <functional>
#include <nlohmann/json.hpp>

#include "economy/stock/stock_manager.h"
#include "engine/device/device.h"
#include "engine/store/store.h"
#include "localserver/local_server.h"
#include "save/save_system.h"
#include "server/identity/authentification_manager.h"
#include "services/notifications/simulated/simulated_notifications.h"
#include "services/settings/promo_codes.h"
#include "social/social_data_manager.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"

namespace {

// Each test begins with the phone running and signed in, after phone and tablet have both told the
// server and quit. EndTold and Go hand the city from one device to the other.
class GiftsOfServer : public GameTest {
protected:
    /// A phone and a tablet with the same city, of which the server has everything.
    GiftsOfServer() {
        const std::string signIn =
            "do gifts quiet ; do no-quests ; do notifications on ; do game-service succeed 7 ;"
            " do sign-in game-service ; wait 2";
        Play(signIn);
        EndTold();
        UsePhone("tablet");
        EXPECT_TRUE(Start());
        // The tablet has begun a city of its own, so signing in raises the question which one to
        // keep. The account's is taken.
        Play(signIn + " ; tap SelectSaveWindow/social/button ; wait 0.5");
        Play("tap SelectSaveWindow/submit/sure ; wait 1 ; wait loaded ; wait 2");
        EndTold();
        Go("phone");
    }
    // The pause and the wait come before Quit, so that the server hears of everything before the
    // game ends.
    void EndTold() {
        Play("pause 60 ; wait 2");
        Quit();
    }
    void Go(const std::string& phone) {
        UsePhone(phone);
        ASSERT_TRUE(Start());
        Play("do gifts quiet");
    }
    /// All that a player can do to get it.
    static void Redeem() {
        // The answer is ignored, since only the stock tells whether the code was paid.
        PromoCodes::Redeem("TIMBER", [](PromoCodes::Answer) {});
    }
    // Does nothing when no push is there and no popup comes, so it can be called again to look for
    // a second payment.
    void OpenPushes() {
        while (!SimulatedNotifications::Instance().Delivered().empty()) Play("do open-notification push ; wait loaded");
        while (Wait(WindowManager::IsWindowOpen<PopupWindow>, 2)) Play("wait 1 ; tap PopupWindow/take ; wait 2");
    }
};

TEST_F(GiftsOfServer, ComeOnceThoughThePhoneDiesBeforeItHasToldAndATabletPlaysOn) {
    AllowError("");  // the phone cannot tell what it has
    // Gives back a function, so that the stock is counted anew at each check and not once when the
    // table is built.
    const auto amount = [](int sid) { return [sid] { return StockManager::Data().Count(sid); }; };
    const struct {
        const char* what;
        std::function<void()> give, take;
        std::function<int()> has;
        int gain;
    } scenes[] = {
        {"a pushed gift", [this] { Play("server gift 5 10"); }, [this] { OpenPushes(); }, amount(5), 10},
        {"a promo code", [] {}, Redeem, amount(101), 200},
        {"a friend's answer", [this] { Play("server message 2000003 accept"); }, [this] { Play("do poll-friends"); },
         [] { return SocialDataManager::PlayerProfiles().AllFriendsCount(); }, 1},
    };
    for (const auto& scene : scenes) {
        SCOPED_TRACE(scene.what);
        // Taken before the gift is given. With 100 in stock and a gain of 10, all four checks
        // below expect 110.
        const int once = scene.has() + scene.gain;
        const auto take = [&] {
            scene.take();
            Wait(1);
            EXPECT_EQ(scene.has(), once);
        };
        // The phone's syncs fail from here on, so the server does not learn from them what the
        // phone has taken.
        Play("server offline user/sync ; pause 60 ; wait loaded");
        scene.give();
        Play("pause 60 ; wait loaded");
        take();
        take();
        Kill();
        // The tablet takes the same gift from the server, and the phone must not add it again when
        // it comes back.
        Go("tablet");
        take();
        EndTold();
        Go("phone");
        take();
    }
}

TEST_F(GiftsOfServer, ComeOnceThoughTheirListBreaksBeforeTheServerHasHeardOfThem) {
    AllowError("cannot be read and is kept aside");
    int bucks = StockManager::Data().Count(5);
    // The first text is no JSON at all, the second a valid list that has forgotten the gift. From
    // 100, the rounds end at 110 and 120.
    for (const char* damaged : {"x", "[]"}) {
        Play("server gift 5 10 ; pause 60 ; wait loaded");
        OpenPushes();
        EXPECT_EQ(StockManager::Data().Count(5), bucks += 10);
        SaveSystem::WriteText("ReceivedGifts_User", damaged);
        // The damaged list has to be in the store before the game is killed, or the next start
        // would read the good one.
        Store::Get().Flush();
        Kill();
        Go("phone");
        OpenPushes();
        EXPECT_EQ(StockManager::Data().Count(5), bucks) << damaged;
    }
}

TEST_F(GiftsOfServer, APushIsPaidOnceThoughAllDevicesGetItAndComesWithTheCityWhenItIsLost) {
    const int once = StockManager::Data().Count(5) + 10;
    Play("server gift 5 10 ; pause 60 ; wait loaded");
    OpenPushes();
    EXPECT_EQ(StockManager::Data().Count(5), once);
    // The list holds the ids of gifts as texts. The first one goes into the push for the tablet,
    // which is thus the same gift and not a second one.
    const Json gifts = Json::parse(SaveSystem::ReadText("ReceivedGifts_User"));
    EndTold();
    Go("tablet");
    Play("do push late remotePushData {'reward':[{'Key':5,'Value':10}],'Id':'" + gifts.at(0).get<std::string>() +
         "'} ; pause 1 ; wait loaded");
    OpenPushes();
    EXPECT_EQ(StockManager::Data().Count(5), once);

    // The gift is taken from the queue of this device without the game seeing it. No push can
    // bring it any more, so the restart has to.
    Server().Change([](GameServer& game) {
        game.Pushes().SendGift(AuthentificationManager::ServerId(), 5, 10);
        game.Pushes().Take("push-" + Device::Get().Id());  // the answer is lost
    });
    Restart();
    OpenPushes();
    EXPECT_EQ(StockManager::Data().Count(5), once + 10);
}

}  // namespace
