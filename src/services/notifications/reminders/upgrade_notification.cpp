/*
 * Keeps the running upgrades and schedules a notification for each one that has its texts. An
 * entry stays in the list after scheduling, with the planned time in AnnouncedAt. The next
 * Schedule uses that time to tell upgrades already announced during the player's absence from
 * those that still need a notification.
 */
#include "services/notifications/reminders/upgrade_notification.h"

#include <algorithm>

#include "engine/core/log.h"
#include "server/time/unix_time.h"
#include "services/notifications/notification_payloads.h"

namespace {
ParamsService::Param UpgradeAnnouncement(const UpgradeNotification::ActiveUpgradeParams& upgrade) {
    const auto kind = upgrade.IsZone ? NotificationEvent::ReadyUpgradeZone : NotificationEvent::ReadyUpgrade;
    const std::string subject =
        fmt::format("upgrade notification for unit ID {} in world {}", upgrade.UnitId, NameOf(upgrade.WorldName));
    auto param = ParamsService::GetContentParams(kind, upgrade.HeaderText, upgrade.NotificationText, subject);
    const NotificationUnitInfoData unit{upgrade.UnitId, upgrade.IsZone, upgrade.WorldName};
    // Without texts there is no content to which the unit's data could be attached. The caller
    // then gets the empty result and skips the upgrade.
    if (param) param->Content.UserInfo[NotificationUnitInfoData::Key] = ToJson(unit);
    return param;
}
}  // namespace

void UpgradeNotification::AddUpgradeNotification(ActiveUpgradeParams upgrade) {
    RemoveUpgradeNotification(upgrade.UnitId, upgrade.WorldName);
    _activeUpgrades.push_back(std::move(upgrade));
}

void UpgradeNotification::RemoveUpgradeNotification(int unitId, WorldName world) {
    std::erase_if(_activeUpgrades, [=](const ActiveUpgradeParams& upgrade) {
        return upgrade.UnitId == unitId && upgrade.WorldName == world;
    });
}

void UpgradeNotification::Schedule() {
    using std::chrono::seconds;
    // `back` is the moment the current session began. With a session of 600 seconds and the time
    // at 10,000, it is 9,400: an upgrade announced at 9,000 is dropped, while one planned for
    // 9,700 is scheduled anew.
    const WallTime::Moment now = WallTime::Now(), back = now - seconds(UnixTime::SessionDuration());
    // Must come before the loop, which would otherwise announce finished upgrades again after the
    // shortest delay.
    std::erase_if(_activeUpgrades, [=](const ActiveUpgradeParams& upgrade) {
        return upgrade.AnnouncedAt != WallTime::Moment() && upgrade.AnnouncedAt <= back;
    });
    for (ActiveUpgradeParams& upgrade : _activeUpgrades) {
        const auto param = UpgradeAnnouncement(upgrade);
        if (!param) continue;
        // An upgrade with 300 seconds left, or one already over, gets 1200. The remainder is
        // measured on the clock of UnixTime and then added to WallTime, so the two clocks need not
        // agree.
        const std::int64_t left = std::max<std::int64_t>(upgrade.UpgradeEndTime - UnixTime::NowTime(), ShortestDelay);
        upgrade.AnnouncedAt = WallTime::AfterNight(now + seconds(left));
        _schedule.LocalNotification(upgrade.AnnouncedAt, param, false);
        Log::Info("Schedule for world {} registered", NameOf(upgrade.WorldName));
    }
}

void UpgradeNotification::ScheduleTest(NotificationEvent kind) {
    // An upgrade's kind follows from IsZone, so the filter picks either buildings or zones.
    for (const ActiveUpgradeParams& upgrade : _activeUpgrades)
        if (const auto param = UpgradeAnnouncement(upgrade); param && param->Event == kind)
            _schedule.TestNotification(param);
}
