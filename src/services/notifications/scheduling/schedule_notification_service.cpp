/*
 * Hands notifications to the device and enters them in the save record, by which they can be
 * cancelled later. The overloads form a chain: Unix seconds become a delay, a delay becomes a
 * moment moved by AfterNight, and the overload for a moment does the scheduling. An empty id means
 * that nothing was scheduled.
 */
#include "services/notifications/scheduling/schedule_notification_service.h"

#include "engine/core/log.h"
#include "foundation/debug/debug_options.h"
#include "save/save_system.h"
#include "server/time/unix_time.h"
#include "services/notifications/notification_payloads.h"

// Takes the moment as it is, without AfterNight, so callers of this overload choose a suitable
// hour themselves.
auto ScheduleNotificationService::LocalNotification(WallTime::Moment dateTime, ParamsService::Param param,
                                                    bool isUncanceled) -> Id {
    if (!param) {
        Log::Error("Notifications params is null");
        return std::nullopt;
    }
    const std::chrono::milliseconds delay = dateTime - WallTime::Now();
    Log::Info("Schedule local notification {} with delay: {} s", NameOf(param->Event), delay.count() / 1000);
    // A time that is past or too near is dropped. So is everything while there is no record, since
    // SaveNotification needs one.
    if (delay < AntiCrashTime || !_saveData) return std::nullopt;

    param->Content.UserInfo[NotificationEventInfoData::Key] = ToJson(NotificationEventInfoData{param->Event});
    // Moves the content alone, so the kind can still be read for the record below.
    std::string id = NotificationPlatform::Notifications().Schedule(delay, std::move(param->Content));
    SaveNotification({id, WallTime::Seconds(dateTime), param->Event}, isUncanceled);
    return id;
}

auto ScheduleNotificationService::LocalNotification(std::chrono::milliseconds delay, ParamsService::Param param,
                                                    bool isUncanceled) -> Id {
    return LocalNotification(WallTime::AfterNight(WallTime::Now() + delay), std::move(param), isUncanceled);
}

auto ScheduleNotificationService::LocalNotification(std::int64_t timeStart, ParamsService::Param param,
                                                    bool isUncanceled) -> Id {
    // With a start at 5000 and UnixTime at 4400, the delay is 600 seconds. Passing on the
    // difference keeps a device clock that runs wrong from shifting the notification.
    return LocalNotification(std::chrono::seconds(timeStart - UnixTime::NowTime()), std::move(param), isUncanceled);
}

auto ScheduleNotificationService::TestNotification(ParamsService::Param param) -> Id {
    const std::chrono::seconds delay(DebugOptions::Current().TestNotificationDelay);
    // Filed as uncanceled, so AllSimpleNotifications leaves a test in place.
    return LocalNotification(delay, std::move(param), true);
}

// Relies on the caller to have checked that `_saveData` is set.
void ScheduleNotificationService::SaveNotification(NotificationData notificationData, bool isUncanceled) {
    auto& list = isUncanceled ? _saveData->uncanceledNotifications : _saveData->simpleNotifications;
    list.push_back(std::move(notificationData));
    SaveSystem::SaveObject(*_saveData);
}
