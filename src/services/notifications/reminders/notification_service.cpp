#include "services/notifications/reminders/notification_service.h"

#include "economy/account/user_manager.h"
#include "economy/locale/locale_manager.h"
#include "engine/core/log.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "monetisation/offer_manager.h"
#include "monetisation/popup_window_manager.h"
#include "progression/daily_reward_manager.h"
#include "server/time/unix_time.h"

namespace {
constexpr int LastLevelOfNewPlayers = 6;

ParamsService::Param SaleAnnouncement(const BankState& sale) {
    const OffersDataItem& offer = sale.OriginData;
    if (!offer.IsNeedPushNotification) return std::nullopt;
    return ParamsService::GetContentParams(NotificationEvent::StartOffer, offer.PushAlertHeaderText,
                                           offer.PushAlertReminderText, fmt::format("for offer {}", offer.Id));
}
}  // namespace

void NotificationService::Initialize() {
    _unit.Initialize();
    PlayState::OnWorldLoaded().Subscribe(this, [this] {
        SetKeptReminders();
        _cancel.ImminentOnes();
    });
    UnixTime::OnCrossingThroughMidnight().Unsubscribe(this);
    UnixTime::OnCrossingThroughMidnight().Subscribe(this, [this] { SetAllComebackReminders(); });
    LocaleManager::OnChangedLanguage().Unsubscribe(this);
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] {
        // Leaves the reminders alone during a load, when the record of notifications may still be another save's.
        if (!PlayState::IsLoading()) Translate();
    });
}

void NotificationService::SetKeptReminders() {
    SetAllComebackReminders();
    DailyRewardManager::RemindOfStartBonus();
}

/// Schedules the reminders that call the player back. Each start of the game and each new day of play, by the server's
/// clock or the player's own, puts them off again, so only players who stay away see them.
void NotificationService::SetAllComebackReminders() {
    _dayOfComebacks = WallTime::OnDayOf(WallTime::Now(), {});
    using enum NotificationEvent;
    for (const NotificationEvent kind : {ComebackRemainder1, ComebackRemainder2, ComebackRemainder3})
        _reminders.Send(kind);
}

/// Puts the reminders into a new language. The reminder of the daily reward was written when the last reward was taken;
/// all others are written when the player leaves.
void NotificationService::Translate() {
    SetKeptReminders();
    if (const auto due = _cancel.DueTimeOf(NotificationEvent::ReadyReward))
        _reminders.Send(NotificationEvent::ReadyReward, *due - std::chrono::days(1), *due);  // the reminder adds a day
}

void NotificationService::Schedule() {
    if (_dayOfComebacks != WallTime::OnDayOf(WallTime::Now(), {})) SetAllComebackReminders();
    _unit.Schedule();
    for (const auto& sale : OfferManager::Bank().FutureOffers())
        if (auto param = SaleAnnouncement(*sale); param && sale->MinLevelCondition())
            _schedule.LocalNotification(sale->StartTime(), param, false);
    for (const auto& gift : PopupWindowManager::RewardOnTimer().Stored())
        if (gift->HasBegun()) _reminders.SendAt(NotificationEvent::ReadyPopUpReward, gift->EndTime());
    if (UserManager::UserLevel() <= LastLevelOfNewPlayers)
        _reminders.Send(NotificationEvent::ComebackRemainderSecondSession);
}

void NotificationService::TestNotification() {
    const auto kind = NotificationEvent(DebugOptions::Current().TestNotificationEvent);
    if (_unit.ScheduleTest(kind)) return;
    if (ReminderService::Knows(kind)) {
        _reminders.SendTest(kind);
    } else if (kind == NotificationEvent::StartOffer) {
        for (const BankState* sale : OfferManager::Bank().AllOffersWithPush())
            if (auto param = SaleAnnouncement(*sale)) _schedule.TestNotification(param);
    } else {
        Log::Error("{} don't have test notification", NameOf(kind));
    }
}
