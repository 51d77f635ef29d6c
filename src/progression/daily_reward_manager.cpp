#include "progression/daily_reward_manager.h"

#include <algorithm>
#include <utility>

#include "economy/account/user_manager.h"
#include "economy/events/event_records.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/offers/reward_models.h"
#include "gamedata/world_name.h"
#include "progression/bonuses/gift_payment.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_manager.h"
#include "ui/framework/windows/unasked_windows.h"
#include "ui/progression/bonuses/reward_duplicate_window.h"
#include "ui/progression/bonuses/start_bonus_popup_window.h"
#include "world/world_manager.h"

namespace {

std::int64_t DateOf(std::int64_t time) {
    return time / UnixTime::TwentyFourHoursInSeconds;
}
/// How many times the date has changed since the given time.
std::int64_t DaysSince(std::int64_t time) {
    return DateOf(UnixTime::NowTime()) - DateOf(time);
}

template <class T>
const T* ItemAt(std::span<const T> items, int index) {
    return index >= 0 && std::size_t(index) < items.size() ? &items[std::size_t(index)] : nullptr;
}

const TimeBonusDay* TimeBonusOf(int day) {
    const auto* model = PointerHelper::LoadModel<TimeBonusModel>();
    return model ? ItemAt<TimeBonusDay>(model->GetItem()->Day, day) : nullptr;
}

/// Schedules the reminder of the next gift for the player's next day, but not before the server's next day, which
/// brings the gift.
void RemindOfNextGift(NotificationEvent kind, std::int64_t taken) {
    const auto atDevice = [](std::int64_t time) {
        return WallTime::Now() + std::chrono::seconds(time - UnixTime::NowTime());
    };
    const std::int64_t nextDay = (DateOf(taken) + 1) * UnixTime::TwentyFourHoursInSeconds;
    PushNotificationManager::Local().Notification().Reward().Send(kind, atDevice(taken), atDevice(nextDay));
}

}  // namespace

// ---- life

Routine DailyRewardManager::Load(GameState state) {
    Initialize(this);
    if (state == GameState::LoadFriendWorld) co_return;
    if (SaveContainer.FirstDayStart == 0) {
        SaveContainer.FirstDayStart = UnixTime::NowTime();
        SaveContainer.SetDirty();
    }
    if (SaveContainer.TimeBonusDay < 0) SaveContainer.TimeBonusDay = DaySinceFirstSession();
    StartBonus();  // a world's calendar begins with the first day there
    if (state == GameState::ReloadWithNewSave) _updatedDay.reset();
    UpdateCurrentDay();

    PlayState::OnWorldLoaded().Subscribe(this, OfferStartBonus);
    if (std::exchange(_isSubscribed, true)) co_return;
    UnixTime::OnCrossingThroughMidnight().Subscribe(this, [this] { BeginDayWhilePlaying(); });
    Timer::OnTick().Subscribe(this, [this] { Tick(); });
}

void DailyRewardManager::Tick() {
    if (!PlayState::IsWorldLoaded()) return;
    BeginDayWhilePlaying();                                      // by the date: the server's midnight may differ
    if (GetTimeBonusTime() > 0) ++SaveContainer.TimeBonusTimer;  // the automatic save stores it often enough
}

// ---- a new day

bool DailyRewardManager::UpdateCurrentDay() {
    const std::int64_t today = DateOf(UnixTime::NowTime());
    if (std::exchange(_updatedDay, today) == today) return false;
    UpdateDaily();
    UpdateStartBonus();
    SaveContainer.SetDirty();
    return true;
}

/// Begins a new day of gifts while the game runs, and offers its gift. A phone may keep the game in the background
/// overnight.
void DailyRewardManager::BeginDayWhilePlaying() {
    if (UpdateCurrentDay() && PlayState::IsWorldLoaded() && !PlayState::IsVisitingFriend()) OfferStartBonus();
}

void DailyRewardManager::UpdateDaily() {
    constexpr int CycleDays = 5;
    DailyManagerSaveData& save = SaveContainer;
    const std::int64_t days = DaysSince(save.LastDaily);
    if (days == 0) return;
    if (DaysSince(save.DailyBegun) >= 1) {  // an earlier start may have begun this day already
        save.DailyBegun = UnixTime::NowTime();
        save.DayCounter = days == 1 ? save.DayCounter % CycleDays + 1 : 1;
        if (days > 0) save.WasGetDailyBonus = false;
    }
    BeginTimeBonusDay();
}

void DailyRewardManager::BeginTimeBonusDay() {
    DailyManagerSaveData& save = SaveContainer;
    // A time bonus (a gift for time spent playing) that is ready can still be taken on the next day. Only then do the
    // new day's time bonuses begin.
    const std::int64_t days = DaysSince(save.TimeBonusLast);
    if (days < 1 || CanGetTimeBonusReward()) return;
    const bool wereLast = !IsTimeBonusActive() && !NextDayTimeBonusActive();
    save.TimeBonusGetReward = save.TimeBonusTimer = 0;
    save.TimeBonusLast = UnixTime::NowTime();
    // On the next date no day is skipped, and none comes again after the last time bonuses: their window has announced
    // what follows. After a longer absence the days in between are skipped.
    const int day = DaySinceFirstSession(), next = save.TimeBonusDay + 1;
    save.TimeBonusDay = days > 1 ? day : wereLast ? next : std::min(day, next);
}

void DailyRewardManager::UpdateStartBonus() {
    // Renews each world's gift by that world's own date: with one date for all, a gift left untaken in one world would
    // open the gifts of the others again at every start.
    for (StartBonusSaveItem& item : SaveContainer.StartBonusItems)
        if (DaysSince(item.LastStartBonus) >= 1) item.Collected = false;
}

void DailyRewardManager::SetLastDailyOneDayBack() {
    const std::int64_t yesterday = UnixTime::NowTime() - UnixTime::HoursToSeconds(25);
    Save().LastDaily = Save().DailyBegun = Save().TimeBonusLast = yesterday;
    for (StartBonusSaveItem& item : Save().StartBonusItems) item.LastStartBonus = yesterday;
    Instance()->_updatedDay.reset();
    Instance()->UpdateCurrentDay();
}

// ---- the daily reward

void DailyRewardManager::GetDailyReward() {
    Save().LastDaily = UnixTime::NowTime();
    Save().WasGetDailyBonus = true;
    Save().SetDirty();
    RemindOfNextGift(NotificationEvent::ReadyReward, Save().LastDaily);
}

bool DailyRewardManager::IsEnableCalendar() {
    return WorldManager::CurrentWorldName() == WorldName::Brannock &&
           (UserManager::CalendarCountdown() > 1 || StartBonusDayCounter() > 1);
}

// ---- the time bonus

int DailyRewardManager::DaySinceFirstSession() {
    const std::int64_t deviceTime = std::int64_t(Clock::Get().UnixTime()) + Clock::Get().ZoneOffsetSeconds();
    return int(std::max<std::int64_t>(deviceTime - Save().FirstDayStart, 0) / UnixTime::TwentyFourHoursInSeconds);
}

std::span<const TimeBonusItem> DailyRewardManager::TimeBonusGifts() {
    const ::TimeBonusDay* day = TimeBonusOf(TimeBonusDay());
    return day ? std::span<const TimeBonusItem>(day->Reward) : std::span<const TimeBonusItem>();
}

const TimeBonusItem* DailyRewardManager::NextTimeBonus() {
    return ItemAt(TimeBonusGifts(), TimeBonusReward());
}

bool DailyRewardManager::NextDayTimeBonusActive() {
    return TimeBonusOf(TimeBonusDay() + 1);
}

int DailyRewardManager::GetTimeBonusTime() {
    const TimeBonusItem* gift = NextTimeBonus();
    return gift ? gift->Time - std::clamp(Save().TimeBonusTimer, 0, std::max(gift->Time, 0)) : -1;
}

bool DailyRewardManager::TakeTimeBonus() {
    if (!CanGetTimeBonusReward()) return false;
    const FreeRewardEventData news(EventType::GetTimeBonus, *NextTimeBonus(), TimeBonusReward());
    NextBonusTime();
    PayGift(Save(), {news.Reward}, news);
    return true;
}

void DailyRewardManager::NextBonusTime() {
    Save().TimeBonusTimer = 0;
    ++Save().TimeBonusGetReward;
    Instance()->BeginTimeBonusDay();
    Save().TimeBonusLast = UnixTime::NowTime();
}

// ---- the start bonus

StartBonusSaveItem& DailyRewardManager::StartBonus() {
    std::vector<StartBonusSaveItem>& items = Save().StartBonusItems;
    const WorldName world = WorldManager::CurrentWorldName();
    const auto found = std::ranges::find(items, world, &StartBonusSaveItem::World);
    if (found != items.end()) return *found;
    Save().SetDirty();
    return items.emplace_back(StartBonusSaveItem{.World = world, .LastStartBonus = UnixTime::NowTime()});
}

const RewardItem* DailyRewardManager::StartBonusOf(int day) {
    return StartBonusOf(day, WorldManager::CurrentWorldName());
}

const RewardItem* DailyRewardManager::StartBonusOf(int day, WorldName world) {
    const auto* model = PointerHelper::LoadModel<DailyRewardDataModel>();
    const StartBonusItem* item =
        model ? ItemAt<StartBonusItem>(model->GetCollections().listBonusData, day - 1) : nullptr;
    if (!item) return nullptr;
    const auto found = std::ranges::find(item->Reward, world, &RewardItem::WorldName);
    return found == item->Reward.end() ? nullptr : &*found;
}

void DailyRewardManager::OfferStartBonus() {
    if (!IsStartBonusAvailableOnMap() || !IsEnableStartBonus() || StartBonusCollected()) return;
    // Until the main tutorial is complete, each start of the game begins the city anew, and a gift would be lost.
    if (!PlayState::IsMainTutorialComplete()) return;
    if (WindowManager::IsWindowOpen<RewardDuplicateWindow>()) return;  // open since last night, with the gift in it
    if (!GetStartBonusReward()) return Log::Error("the start bonus has no gift for day {}", StartBonusDayCounter());
    UnaskedWindows::Open<StartBonusPopupWindow>(Unasked::Gift, WindowPriority::High);
}

void DailyRewardManager::TakeStartBonus(int times) {
    StartBonusSaveItem& item = StartBonus();
    const RewardItem* reward = GetStartBonusReward();
    if (item.Collected || !reward) return;
    const FreeRewardEventData news(EventType::GetStartBonus, {reward->Sid, reward->Count * times}, item.Counter);
    item.Collected = true;
    ++item.Counter;
    item.LastStartBonus = UnixTime::NowTime();
    PayGift(Save(), {news.Reward}, news);
    RemindOfStartBonus();
}

void DailyRewardManager::RemindOfStartBonus() {
    std::int64_t taken = 0;
    bool isMoreToCome = false;
    for (const StartBonusSaveItem& item : Save().StartBonusItems) {
        if (item.Counter > 1) taken = std::max(taken, item.LastStartBonus);
        isMoreToCome |= item.Counter <= StartBonusDays && StartBonusOf(item.Counter, item.World);
    }
    constexpr auto kind = NotificationEvent::StartBonusRemainder;
    if (taken == 0 || !isMoreToCome) return PushNotificationManager::Local().Cancel().ByNotificationEvent(kind);
    RemindOfNextGift(kind, taken);
}
