/*
 * Checks the player's account services, reached through UserManager, on the small economy that the
 * EconomyTest fixture builds. Several tests follow one path: change something, let a Frame write
 * the save, then read the saved record or start the game again over the same folder. Start
 * replaces the managers and has them read the design data afresh, while Load only passes a state
 * to those that exist, so new design files have to be written before Start. The graphic tier test
 * needs no game, as it calls a static function on plain strings.
 */
#include <nlohmann/json.hpp>

#include "economy/fixture.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/progression/limit_level_window.h"

using Heard = std::vector<std::string>;

TEST_F(EconomyTest, TheCalendarIsMarkedOnceADayInEveryZone) {
    // Ten in the evening and one in the morning in New York, Berlin and Kiritimati.
    constexpr std::int64_t Noon = 1767614400;  // 2026-01-05 12:00 UTC
    for (const int zone : {-5, 1, 14})
        for (const int hour : {22, 1}) {
            SCOPED_TRACE(fmt::format("UTC{:+} at {}", zone, hour));
            // Turns a local hour into UTC. In zone -5 at 22 o'clock the offset from noon is 22 -
            // 12 + 5 = 15 hours, so it is 03:00 UTC on 6 January while the local date is still the
            // 5th; a count by UTC days would fail here.
            const std::int64_t now = Noon + (hour - 12 - zone) * 3600;
            Clock::Get().SetWall(double(now), zone * 3600);
            UnixTime::SetServerTimeAsNowTime(now);
            UserManager::IncrementCalendarCountdown();
            EXPECT_FALSE(UserManager::CheckCalendarCountdown());
            // Seconds to the next local midnight: 7200 at 22:00 and 82800 at 01:00. One second
            // before it the day still counts as marked, one second after it the next mark is due.
            const int left = (24 - hour) * 3600;
            UnixTime::SetServerTimeAsNowTime(now + left - 1);
            EXPECT_FALSE(UserManager::CheckCalendarCountdown());
            UnixTime::SetServerTimeAsNowTime(now + left + 1);
            EXPECT_TRUE(UserManager::CheckCalendarCountdown());
        }
    // The loops make 3 x 2 = 6 marks and bring the countdown to 7, where a further mark leaves it.
    EXPECT_EQ(UserManager::CalendarCountdown(), 7);
    EXPECT_EQ(UserManager::IncrementCalendarCountdown(), 7);
}

TEST_F(EconomyTest, PartsOfTheScreenAppearOnce) {
    folder.Write("GameData/MainInterfaceDataModel.json", R"({"Items": [
        {"_id": 4, "IsActive": true, "UnlockedUserLevel": 1}, {"_id": 6, "IsActive": false, "UnlockedUserLevel": 3}]})");
    Start();
    using enum MainInterfaceElement;
    MainInterfaceService& ui = UserManager::MainUi();
    EXPECT_TRUE(ui.IsEnabled(ShopButton));
    EXPECT_FALSE(ui.IsEnabled(MapButton));
    ui.SetEnabled(MapButton, true);
    // ShopButton is on already, so switching it on again must not count as an appearance;
    // MapButton goes from off to on and is owed one animation.
    ui.SetEnabled(ShopButton, true);
    ui.SetEnabled(Promo, true);
    EXPECT_TRUE(ui.IsEnabledAndPlayAnim(MapButton));
    EXPECT_FALSE(ui.IsEnabledAndPlayAnim(MapButton));
    EXPECT_FALSE(ui.IsEnabledAndPlayAnim(ShopButton)) << "it was there";
    EXPECT_FALSE(ui.IsEnabled(Promo)) << "the game has no such part";
    // Gives the store its chance to write the new state before the managers are replaced.
    Frame();
    Start();
    EXPECT_TRUE(UserManager::MainUi().IsEnabled(MapButton));

    EXPECT_TRUE(ui.CheckForValidOnLevel(ShopButton, false));
    EXPECT_FALSE(ui.CheckForValidOnLevel(MapButton, false));
    EXPECT_FALSE(ui.CheckForValidOnLevel(Promo, true));
}

TEST_F(EconomyTest, SwitchesFollowTheDesignData) {
    using enum PermissionService::PermissionType;
    folder.Write("GameData/OfflineDataModel.json",
                 R"({"Permissions": [{"ID": 1, "state": true}, {"ID": 3, "state": true}]})");
    Start();
    UserManager::Permission().OnPermissionChanged(Sound, false);
    UserManager::Permission().OnPermissionChanged(UnlockFps, true);
    Frame();
    folder.Write("GameData/OfflineDataModel.json",
                 R"({"Permissions": [{"ID": 1, "state": true}, {"ID": 5, "state": true}]})");
    Start();
    Heard switches;
    // Subscribing after Start leaves out what the start itself reports. Each reload then reports
    // the two switches of the new data: 1 keeps the player's false against the design's true, and
    // 5 is true.
    UserManager::Permission().PermissionChanged().Subscribe([&](PermissionService::PermissionType type, bool value) {
        switches.push_back(fmt::format("{} {}", int(type), value));
    });
    Load(GameState::ReloadWithNewSave);
    Load(GameState::ReloadWithNewSave);
    EXPECT_EQ(switches, (Heard{"1 false", "5 true", "1 false", "5 true"}));
    EXPECT_FALSE(UserManager::Permission().GetPermission(Animation)) << "no longer there";
}

TEST_F(EconomyTest, TheProfileCountsAndIsEdited) {
    const PlayerProfile& profile = UserManager::MyProfile().Data();
    EXPECT_EQ(profile.Common.Name, "Player ");
    EXPECT_EQ(profile.View.AvatarId, 5407);
    Add(Coins, 30);
    Add(Food, 4);
    EventListener::OnDataUpdate(EventData(EventType::FinishQuest));
    EXPECT_EQ(ToJson(profile.Statistics),
              R"({"TimeInGame":0,"FoodProfit":4,"CoinsProfit":30,"QuestCompleted":1,"AchievementComplete":0,)"
              R"("WorkersAmountAcrossAllMaps":0})");

    // A copy, taken while TimeInGame is 0; `profile` itself is a reference and follows the
    // service, so the ticks below make the copy out of date.
    PlayerProfile edited = profile;
    Load(GameState::TransitToNewWorld);  // nothing may count twice after another load
    Listen();
    // Two minute events from 120 ticks make a tick one second. Had the load above subscribed the
    // handler a second time, more minutes would be heard.
    for (int i = 0; i < 120; ++i) Timer::OnTick().Raise();
    edited.Common.Name = "Anna";
    edited.View.FrameId = 3;
    // Takes the name and frame from the copy but not its statistics: the copy says 0 seconds, and
    // the count stays at 120.
    UserManager::MyProfile().ApplyChanges(edited);
    EXPECT_EQ(heard, (Heard{"MinutesInGame 1", "MinutesInGame 2", "SelectNickname Anna", "EditProfile"}));
    EXPECT_EQ(UserManager::MyProfile().Name(), "Anna");
    EXPECT_EQ(profile.Statistics.TimeInGame, 120) << "the time that they edited counts";
}

TEST_F(EconomyTest, AskingForARatingHasItsLimits) {
    RateUsService& rateUs = UserManager::RateUs();
    // Looks at the saved record and not at the service, so a Frame has to run between an answer
    // and the look at it.
    const auto record = [] { return nlohmann::json::parse(SaveSystem::ReadText("UserManager_User")); };
    EXPECT_FALSE(rateUs.IsDontShowAgain());
    for (int i = 0; i < 6; ++i) rateUs.SetStars(2);
    Frame();
    EXPECT_TRUE(rateUs.IsDontShowAgain()) << "they have answered, whoever opened the window";
    EXPECT_EQ(record()["NotificationsDayInterval"], 5);
    EXPECT_EQ(record()["LastRateUsNotificationTime"], UnixTime::NowTime());
    // Moves the stored time back by 90000 seconds, which is 25 hours. The next answer replaces the
    // rate with 5 but leaves that time alone.
    rateUs.SetLastDayBack();
    rateUs.SetStars(5);
    Frame();
    EXPECT_EQ(record()["CurrentUserGameRate"], 5);
    EXPECT_EQ(record()["LastRateUsNotificationTime"], UnixTime::NowTime() - 90000);
}

TEST(GraphicTier, ComesFromTheDriversVersion) {
    const auto tier = UserGraphicTierService::EstimateTier;
    // The version after "OpenGL ES" decides, not the driver's own numbers such as 22.3.6. Text
    // without a version falls to Low.
    EXPECT_EQ(tier("OpenGL ES 3.2 Mesa 22.3.6"), GraphicUserTier::High);
    EXPECT_EQ(tier("OpenGL ES 3.1"), GraphicUserTier::Medium);
    EXPECT_EQ(tier("OpenGL ES 3.0 V@0415.0"), GraphicUserTier::Low);
    EXPECT_EQ(tier("unknown"), GraphicUserTier::Low);
}

TEST_F(EconomyTest, BearsARecordWithAnEmptyArrayForAMapAndACounterAtItsEnd) {
    // Two edge cases in one record: an empty array where the element states are a map, and a
    // counter at the largest signed 32-bit value. The load must get past the first, and the tick
    // must leave the second as it is, since one more would overflow.
    SaveSystem::WriteText(
        "UserManager_User",
        R"({"MainInterfaceElementsState":[],"Profile":{"Id":"1","Statistics":{"TimeInGame":2147483647}}})");
    Load(GameState::ReloadWithNewSave);
    Timer::OnTick().Raise();
    EXPECT_EQ(UserManager::MyProfile().TimeInGame(), 2147483647);
}
