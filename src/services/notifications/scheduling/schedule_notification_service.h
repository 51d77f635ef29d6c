#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "services/notifications/push_notification_save_data.h"
#include "services/notifications/scheduling/params_service.h"
#include "services/notifications/scheduling/wall_time.h"

/// Schedules every notification on the device, and enters it in the record. Each call returns the notification's id, or
/// nothing when it has no texts or is due too soon. With `isUncanceled` the notification stays when the game leaves the
/// screen.
class ScheduleNotificationService {
public:
    using Id = std::optional<std::string>;
    /// The shortest delay with which a notification is scheduled.
    static constexpr std::chrono::seconds AntiCrashTime{25};

    void SetDependency(PushNotificationSaveData& saveData) { _saveData = &saveData; }

    /// Schedules a notification for exactly `dateTime`, even at night.
    Id LocalNotification(WallTime::Moment dateTime, ParamsService::Param param, bool isUncanceled);
    /// Schedules a notification after a delay or for a given time; one that falls into the night waits for the morning.
    /// `timeStart` is in Unix seconds by the server's clock, whatever the device's clock says.
    Id LocalNotification(std::chrono::milliseconds delay, ParamsService::Param param, bool isUncanceled);
    Id LocalNotification(std::int64_t timeStart, ParamsService::Param param, bool isUncanceled);
    /// Schedules a notification with the design data's texts for its kind. `due` is a delay or a time.
    Id LocalNotification(auto due, NotificationEvent eventNotification, const char* categoryId, bool isUncanceled) {
        return LocalNotification(due, ParamsService::GetContentParams(eventNotification, categoryId), isUncanceled);
    }
    /// For developers: schedules a notification after the debug options' `TestNotificationDelay`.
    Id TestNotification(ParamsService::Param param);

private:
    void SaveNotification(NotificationData notificationData, bool isUncanceled);

    Ref<PushNotificationSaveData> _saveData;
};
