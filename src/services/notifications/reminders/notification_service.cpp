#include "services/notifications/reminders/notification_service.h"

#include "economy/account/user_manager.h"
#include "economy/locale/locale_manager.h"
#include "engine/core/log.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "monetisation/offer_manager.h"
#include "monetisation/popup_window_manager.h"
#include "server/time/unix_time.h"
#include "services/notifications/scheduling/cancel_notification_service.h"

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
    PlayState::OnWorldLoaded().Subscribe(this, [this] { SetAllComebackReminders(); });
    UnixTime::OnCrossingThroughMidnight().Unsubscribe(this);
    UnixTime::OnCrossingThroughMidnight().Subscribe(this, [this] { SetAllComebackReminders(); });
    LocaleManager::OnChangedLanguage().Unsubscribe(this);
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] {
        // During a load the record may still be that of another save.
        if (!PlayState::IsLoading()) Translate();
    });
}

/// Each start and each new day of play move them on, so only a player who stays away sees them.
void NotificationService::SetAllComebackReminders() {
    using enum NotificationEvent;
    for (const NotificationEvent kind : {ComebackRemainder1, ComebackRemainder2, ComebackRemainder3}) {
        _cancel.ByNotificationEvent(kind);
        _reminders.Send(kind);
    }
}

/// Those that stay while the player is here have been worded already; all others are when he leaves.
void NotificationService::Translate() {
    SetAllComebackReminders();
    for (const NotificationEvent kind : {NotificationEvent::ReadyReward, NotificationEvent::StartBonusRemainder})
        if (const auto due = _cancel.DueTimeOf(kind)) {
            _cancel.ByNotificationEvent(kind);
            _reminders.Send(kind, *due - std::chrono::days(1));  // both come on the next day
        }
}

void NotificationService::Schedule() {
    _unit.Schedule();
    for (const auto& sale : OfferManager::Bank().FutureOffers())
        if (auto param = SaleAnnouncement(*sale)) _schedule.LocalNotification(sale->StartTime(), param, false);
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
