#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "services/notifications/push_notification_save_data.h"
#include "services/notifications/scheduling/params_service.h"
#include "services/notifications/scheduling/wall_time.h"

/// The way of every notification to the device and into the record. Each call answers the notification's id, or nothing
/// when it has no texts or is due too soon. `isUncanceled` chooses the record's list.
class ScheduleNotificationService {
public:
    using Id = std::optional<std::string>;
    /// Nothing is scheduled that would come sooner.
    static constexpr std::chrono::seconds AntiCrashTime{25};

    void SetDependency(PushNotificationSaveData& saveData) { _saveData = &saveData; }

    /// At that very moment, even at night.
    Id LocalNotification(WallTime::Moment dateTime, ParamsService::Param param, bool isUncanceled);
    /// These two wait for the morning. `timeStart` is in Unix seconds by the server's clock, whatever the device's
    /// says.
    Id LocalNotification(std::chrono::milliseconds delay, ParamsService::Param param, bool isUncanceled);
    Id LocalNotification(std::int64_t timeStart, ParamsService::Param param, bool isUncanceled);
    /// Any of the three, with the texts of the kind's design row.
    Id LocalNotification(auto due, NotificationEvent eventNotification, const char* categoryId, bool isUncanceled) {
        return LocalNotification(due, ParamsService::GetContentParams(eventNotification, categoryId), isUncanceled);
    }
    /// For developers: after the debug options' `TestNotificationDelay`.
    Id TestNotification(ParamsService::Param param);

private:
    void SaveNotification(NotificationData notificationData, bool isUncanceled);

    Ref<PushNotificationSaveData> _saveData;
};
