/*
 * Tests the reminders which the game hands to the device: when one may be scheduled, how a due
 * time is moved or cancelled, and what becomes of it across worlds, restarts and starts from a
 * notification. Keep schedules through PushNotificationManager, and Pending then looks the id up
 * among the entries of the simulated platform.
 */
#include "economy/account/user_manager.h"
#include "engine/core/log_book.h"
#include "save/save_system.h"
#include "services/notifications/push_notification_manager.h"
#include "services/notifications/simulated/simulated_notifications.h"
#include "support/game_test.h"

namespace {

using namespace std::chrono_literals;

TEST(WallTimeTest, TheNightEndsAtEight) {
    const WallTime::Moment midnight = std::chrono::local_days(std::chrono::year(2026) / 1 / 5);
    // Each pair holds a due time and the one expected, counted from midnight: 23:00 until just
    // before 8:00 becomes 8:00, which after 23:00 is hour 32, that of the next day.
    const std::pair<std::chrono::seconds, std::chrono::seconds> cases[] = {
        {0s, 8h}, {2h + 15min, 8h}, {8h - 1s, 8h}, {8h, 8h}, {23h - 1s, 23h - 1s}, {23h, 32h}, {23h + 30min, 32h}};
    for (const auto& [due, announced] : cases)
        EXPECT_TRUE(WallTime::AfterNight(midnight + due) == midnight + announced) << due.count();
}

class NotificationsTest : public GameTest {
protected:
    // `due` is either a delay or a moment in Unix seconds. The id tests as false when nothing was
    // scheduled.
    static ScheduleNotificationService::Id Keep(auto due, NotificationEvent kind = NotificationEvent::ReadyReward) {
        return PushNotificationManager::Local().Schedule().LocalNotification(due, kind,
                                                                             NotificationCategory::GameReminders, true);
    }
    static const SimulatedNotifications::Entry* Pending(const ScheduleNotificationService::Id& id) {
        for (const auto& entry : SimulatedNotifications::Instance().Pending())
            if (entry.Id == id) return &entry;
        return nullptr;
    }
};

TEST_F(NotificationsTest, WhatIsTooNearOrHasNoRowIsNotScheduled) {
    EXPECT_FALSE(Keep(24900ms));
    // 25 seconds is the shortest delay taken. The pair at 3599 and 3600 marks the limit of the
    // cancelling below, which spares what is an hour off.
    const auto soon = Keep(25s), withinTheHour = Keep(3599s), inAnHour = Keep(3600s);
    EXPECT_TRUE(Pending(soon));

    PushNotificationManager::Local().Cancel().AllLocalNotifications();
    EXPECT_FALSE(Pending(soon) || Pending(withinTheHour));
    EXPECT_TRUE(Pending(inAnHour));

    const std::size_t before = SimulatedNotifications::Instance().Pending().size();
    EXPECT_FALSE(Keep(60s, NotificationEvent::TrainCome));
    EXPECT_EQ(LogBook::Get().TakeErrors().size(), 1u);
    EXPECT_EQ(SimulatedNotifications::Instance().Pending().size(), before);
}

TEST_F(NotificationsTest, AWrongDeviceClockShiftsNoDelay) {
    // Given as a moment, not as a delay: by the device's clock, set two hours ahead, it has
    // already passed, so the wait must not be reckoned by that clock.
    const std::int64_t inAnHour = Clock::SteppedStart + 3600;
    Clock::Get().SetWall(Clock::Get().UnixTime() + 7200, 0);
    const auto* entry = Pending(Keep(inAnHour));
    ASSERT_TRUE(entry);
    EXPECT_NEAR(entry->DueAt - Clock::Get().UnixTime(), 3600, 30);
}

TEST_F(NotificationsTest, ABuildingDoesNotTakeTheReminderOfItsNamesakeInAnotherWorld) {
    UpgradeNotification& upgrades = PushNotificationManager::Local().Notification().Unit().Upgrade();
    // A reminder is known by its id and its world together: the repeated ReraDed one adds nothing,
    // and the removal leaves Brannock's.
    for (const WorldName world : {WorldName::Brannock, WorldName::ReraDed, WorldName::ReraDed})
        upgrades.AddUpgradeNotification({7, 0, "", "", false, world});
    EXPECT_EQ(upgrades.ActiveUpgrades().size(), 2u);
    upgrades.RemoveUpgradeNotification(7, WorldName::ReraDed);
    ASSERT_EQ(upgrades.ActiveUpgrades().size(), 1u);
    EXPECT_EQ(upgrades.ActiveUpgrades()[0].WorldName, WorldName::Brannock);
}

TEST_F(NotificationsTest, AnotherCityIsNotRemindedOfTheLastOne) {
    UpgradeNotification& upgrades = PushNotificationManager::Local().Notification().Unit().Upgrade();
    upgrades.AddUpgradeNotification({7, 0, "", "", false, WorldName::Brannock});
    Play("do new-save ; wait 1 ; wait loaded");
    EXPECT_TRUE(upgrades.ActiveUpgrades().empty());
}

TEST_F(NotificationsTest, TheAcceptedPolicyGivesNoConsentWhileTheSwitchIsOff) {
    UserManager::SetPrivacyPoliceAccept(true);
    Restart();
    EXPECT_FALSE(NotificationPlatform::Notifications().HasConsent());
    Play("do notifications on");
    Restart();
    EXPECT_TRUE(NotificationPlatform::Notifications().HasConsent());
}

TEST_F(NotificationsTest, AStartOpensNoWorldThatThePlayerLacks) {
    Play("do notifications on");
    PushNotificationManager::Local().Notification().Unit().Upgrade().AddUpgradeNotification(
        {7, 0, "units:upgradeDone:text", "units:upgradeDone:header", false, WorldName::ReraDed});
    Quit();
    // The notification is opened while the game is still starting. Its world, ReraDed, must be
    // passed over, since the player does not have it.
    ASSERT_TRUE(Start([this] {
        Clock::Get().Sleep(1300);
        Play("do open-notification ReadyUpgrade");
    }));
    EXPECT_EQ(SaveSystem::CurrentWorld(), WorldName::Brannock);
}

}  // namespace
