/*
 * Turns a kind of notification into a scheduled one by means of its row in a fixed table. Send
 * works out the day and hour from the row and replaces earlier reminders of the kind, while SendAt
 * and SendTest leave earlier ones in place. These three throw for a kind without a row, so a
 * caller with an arbitrary kind asks Knows first.
 */
#include "services/notifications/reminders/reminder_service.h"

#include <algorithm>
#include <stdexcept>

#include "gamedata/presentation/push_notification_data_model.h"

namespace {

// Kinds marked Given go through SendAt, which reads neither the day nor the hour of the row.
enum class DueDay {
    Given,
    Today,
    Tomorrow,
    Designed
};  // Designed: as many days ahead as the design row's `Delay` says
// AllSimpleNotifications cancels the Simple ones. The others survive it, and AllLocalNotifications
// spares them while they are an hour or more away.
enum class ReminderList { Simple, Uncanceled };

struct ReminderRow {
    NotificationEvent Kind;
    DueDay Day;
    int Hour, Minute;
    const char* Category;
    ReminderList List;
};

const ReminderRow* FindReminder(NotificationEvent kind) {
    using enum NotificationEvent;
    using enum DueDay;
    using enum ReminderList;
    using namespace NotificationCategory;
    // Static, so that the pointer handed out to a row stays valid after the return.
    static constexpr ReminderRow rows[] = {
        {ReadyCraft, Given, 0, 0, GameReminders, Simple},
        {ReadyCraftField, Given, 0, 0, GameReminders, Simple},
        {ReadyPopUpReward, Given, 0, 0, GameReminders, Simple},
        {OrderTable, Today, 20, 20, GameReminders, Simple},
        {ComebackRemainderSecondSession, Tomorrow, 8, 0, ImportantEvents, Simple},
        {ReadyReward, Tomorrow, 12, 0, ImportantEvents, Uncanceled},
        {StartBonusRemainder, Tomorrow, 12, 0, ImportantEvents, Uncanceled},
        {ComebackRemainder1, Designed, 20, 30, GameReminders, Uncanceled},
        {ComebackRemainder2, Designed, 20, 30, GameReminders, Uncanceled},
        {ComebackRemainder3, Designed, 20, 30, GameReminders, Uncanceled},
    };
    const auto* row = std::ranges::find(rows, kind, &ReminderRow::Kind);
    return row == std::end(rows) ? nullptr : row;
}

const ReminderRow& ReminderOf(NotificationEvent kind) {
    if (const ReminderRow* row = FindReminder(kind)) return *row;
    throw std::invalid_argument(fmt::format("notification {} is no reminder", int(kind)));
}

}  // namespace

bool ReminderService::Knows(NotificationEvent kind) {
    return FindReminder(kind);
}

void ReminderService::Send(NotificationEvent kind, WallTime::Moment day, WallTime::Moment earliest) {
    using namespace std::chrono;
    // Cancels before the row of the design data is looked up, so a kind that designers have
    // removed loses its old reminder too.
    _cancel.ByNotificationEvent(kind);
    const ReminderRow& row = ReminderOf(kind);
    if (row.Day == DueDay::Tomorrow) day += days(1);
    if (row.Day == DueDay::Designed) {
        const PushNotificationDataItem* item = ParamsService::FindItem(kind);
        if (!item) return;  // designers may want fewer of these
        // The delay may be a fraction of a day: 0.5 becomes 43,200,000 milliseconds.
        day += round<milliseconds>(duration<double, days::period>(item->Delay));
    }
    WallTime::Moment due = WallTime::OnDayOf(day, hours(row.Hour) + minutes(row.Minute));
    // If the row says 12:00 but the subject is ready at 15:00, the time is taken from 15:00
    // instead. Callers that leave out `earliest` pass the default moment, which lies far in the
    // past and changes nothing.
    if (due < earliest) due = WallTime::AfterNight(earliest);
    _schedule.LocalNotification(due, kind, row.Category, row.List == ReminderList::Uncanceled);
}

// Cancels nothing: a caller that repeats the call has to cancel by the returned id, as
// CraftNotification::Schedule does.
ReminderService::Id ReminderService::SendAt(NotificationEvent kind, std::int64_t time) {
    const ReminderRow& row = ReminderOf(kind);
    return _schedule.LocalNotification(time, kind, row.Category, row.List == ReminderList::Uncanceled);
}

ReminderService::Id ReminderService::SendTest(NotificationEvent kind) {
    return _schedule.TestNotification(ParamsService::GetContentParams(kind, ReminderOf(kind).Category));
}
