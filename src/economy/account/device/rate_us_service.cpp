#include "economy/account/device/rate_us_service.h"

#include <algorithm>

#include "server/time/unix_time.h"
#include "services/settings/rate_us_window.h"
#include "ui/framework/windows/window_manager.h"

void RateUsService::CheckAndShow() {
    if (IsDontShowAgain()) return;
    // Checks that the player's record still exists: the rating window may outlive the account's manager, which owns it.
    const auto never = [save = Ref<UserSaveData>(&_save)] {
        if (save) save->Set(&UserSaveData::IsUserClickedDontShowAgain, true);
    };
    WindowManager::AddUnique<RateUsWindow>(WindowPriority::High, RateUsWindowParams(_save.IsRateWindowWasShown, never));
    _save.Set(&UserSaveData::IsRateWindowWasShown, true);
}

void RateUsService::SetStars(int rateCount) {
    _save.Set(&UserSaveData::CurrentUserGameRate, rateCount);
    _save.Set(&UserSaveData::IsUserClickedDontShowAgain, true);  // the player has answered, whoever asked
    if (rateCount > 3) return;
    _save.Set(&UserSaveData::LastRateUsNotificationTime, UnixTime::NowTime());
    _save.Set(&UserSaveData::NotificationsDayInterval, std::clamp(_save.NotificationsDayInterval + 1, 1, 5));
}

void RateUsService::SetLastDayBack() {
    _save.Set(&UserSaveData::LastRateUsNotificationTime, UnixTime::NowTime() - 25 * UnixTime::OneHourInSeconds);
}
