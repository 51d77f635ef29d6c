#pragma once
#include <optional>
#include <span>

#include "foundation/lifecycle/manager.h"
#include "progression/bonuses/daily_manager_save_data.h"
#include "save/savable.h"

struct RewardItem;
struct TimeBonusItem;

/// Keeps the three gifts that renew with the day (of UTC): the daily reward, the time bonus of a new player's first
/// days, and the start bonus, each world's calendar of three weeks.
class DailyRewardManager final : public SingleSavableRepresentative<DailyRewardManager, DailyManagerSaveData>,
                                 public IManager {
public:
    static constexpr int StartBonusDays = 21;

    // ---- the daily reward: a cycle of five days, which is not offered at present
    static bool IsEnableDailyBonus() { return false; }
    static int DayCounter() { return Save().DayCounter; }
    static bool WasGetDailyBonus() { return Save().WasGetDailyBonus; }
    /// Records that today's daily reward was claimed; its window pays it.
    static void GetDailyReward();
    /// Whether the hub of gifts and offers has its calendar section.
    static bool IsEnableCalendar();

    // ---- the time bonus: gifts that become ready one after another, by seconds of play
    /// Whole days since the player first started the game, by the device's clock; never below 0.
    static int DaySinceFirstSession();
    /// The day whose time bonuses (gifts for time spent playing) the player gets now; their first day is 0.
    static int TimeBonusDay() { return Save().TimeBonusDay; }
    /// The time bonuses of the day `TimeBonusDay`, in their order; empty after the last day that has some.
    static std::span<const TimeBonusItem> TimeBonusGifts();
    /// How many of the day's time bonuses the player has taken.
    static int TimeBonusReward() { return Save().TimeBonusGetReward; }
    /// Whether another time bonus comes today.
    static bool IsTimeBonusActive() { return NextTimeBonus(); }
    static bool NextDayTimeBonusActive();
    /// Seconds until the next time bonus; 0 while it waits to be taken, -1 when there is none.
    static int GetTimeBonusTime();
    static bool CanGetTimeBonusReward() { return GetTimeBonusTime() == 0; }
    /// Pays the time bonus that is ready and begins the wait for the next. False when none is ready.
    [[nodiscard]] static bool TakeTimeBonus();

    // ---- the start bonus of the current world
    /// The day of the calendar whose gift comes next, from 1.
    static int StartBonusDayCounter() { return StartBonus().Counter; }
    static bool StartBonusCollected() { return StartBonus().Collected; }
    static std::int64_t LastStartBonus() { return StartBonus().LastStartBonus; }
    /// Whether the current world has a calendar of gifts.
    static bool IsStartBonusAvailableOnMap() { return StartBonusOf(1); }
    static bool IsEnableStartBonus() { return StartBonusDayCounter() <= StartBonusDays; }
    /// The calendar's gift of a day, from 1; null when the design data has none.
    static const RewardItem* StartBonusOf(int day);
    static const RewardItem* StartBonusOf(int day, WorldName world);
    static const RewardItem* GetStartBonusReward() { return StartBonusOf(StartBonusDayCounter()); }
    /// Pays the calendar's gift of today, once or twice over; nothing when it was collected already.
    static void TakeStartBonusReward() { TakeStartBonus(1); }
    static void TakeDoubleStartBonusReward() { TakeStartBonus(2); }
    /// Schedules one reminder of the next start bonus for all worlds, on the day after the last gift was taken, unless
    /// the calendars are through.
    static void RemindOfStartBonus();

    /// For developers: makes all daily gifts count as last taken yesterday.
    static void SetLastDailyOneDayBack();
    /// For test scripts: adds seconds to the time played towards the next time bonus.
    static void AddPlayTime(int seconds) { Save().TimeBonusTimer += seconds; }

    Routine Load(GameState state) override;

private:
    static DailyManagerSaveData& Save() { return Instance()->SaveContainer; }
    static StartBonusSaveItem& StartBonus();
    static const TimeBonusItem* NextTimeBonus();
    static void NextBonusTime();
    static void TakeStartBonus(int times);
    static void OfferStartBonus();

    void Tick();
    /// Renews the gifts if a new day has begun, and answers whether it has.
    bool UpdateCurrentDay();
    void BeginDayWhilePlaying();
    void UpdateDaily();
    void BeginTimeBonusDay();
    void UpdateStartBonus();

    std::optional<std::int64_t> _updatedDay;  // the date of the last renewal: each day begins only once
    bool _isSubscribed = false;
};
