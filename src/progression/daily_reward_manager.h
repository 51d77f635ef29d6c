#pragma once
#include <optional>
#include <span>

#include "foundation/lifecycle/manager.h"
#include "progression/bonuses/daily_manager_save_data.h"
#include "save/savable.h"

struct RewardItem;
struct TimeBonusItem;

/// Keeps the three gifts that renew with the day (of UTC): the daily reward, the time bonus of a new player's first
/// days, and the start bonus, which is each world's calendar of three weeks.
class DailyRewardManager final : public SingleSavableRepresentative<DailyRewardManager, DailyManagerSaveData>,
                                 public IManager {
public:
    static constexpr int StartBonusDays = 21;

    // ---- the daily reward: a cycle of five days, which is not offered at present
    static bool IsEnableDailyBonus() { return false; }
    static int DayCounter() { return Save().DayCounter; }
    static bool WasGetDailyBonus() { return Save().WasGetDailyBonus; }
    /// Records today's claim; its window pays.
    static void GetDailyReward();
    /// The navigation hub has its calendar section.
    static bool IsEnableCalendar();

    // ---- the time bonus: gifts that become ready one after another, by seconds of play
    /// Whole days since the first start, by the device's clock; never below 0.
    static int DaySinceFirstSession();
    /// Which of the first days the gifts and their count belong to, from 0.
    static int TimeBonusDay() { return Save().TimeBonusDay; }
    /// That day's, in their order; none after the last day.
    static std::span<const TimeBonusItem> TimeBonusGifts();
    /// How many of them were taken.
    static int TimeBonusReward() { return Save().TimeBonusGetReward; }
    /// Another one comes today.
    static bool IsTimeBonusActive() { return NextTimeBonus(); }
    static bool NextDayTimeBonusActive();
    /// Seconds until the next one; 0 while it waits to be taken, -1 when there is none.
    static int GetTimeBonusTime();
    static bool CanGetTimeBonusReward() { return GetTimeBonusTime() == 0; }
    /// Pays the gift that is ready and begins the wait for the next. False when none is ready.
    [[nodiscard]] static bool TakeTimeBonus();

    // ---- the start bonus of the current world
    /// The day whose gift comes next, from 1.
    static int StartBonusDayCounter() { return StartBonus().Counter; }
    static bool StartBonusCollected() { return StartBonus().Collected; }
    static std::int64_t LastStartBonus() { return StartBonus().LastStartBonus; }
    /// This world has a calendar.
    static bool IsStartBonusAvailableOnMap() { return StartBonusOf(1); }
    static bool IsEnableStartBonus() { return StartBonusDayCounter() <= StartBonusDays; }
    /// The gift of a day, from 1; null when the design data has none.
    static const RewardItem* StartBonusOf(int day);
    static const RewardItem* StartBonusOf(int day, WorldName world);
    static const RewardItem* GetStartBonusReward() { return StartBonusOf(StartBonusDayCounter()); }
    /// Both pay nothing when today's is collected.
    static void TakeStartBonusReward() { TakeStartBonus(1); }
    static void TakeDoubleStartBonusReward() { TakeStartBonus(2); }
    /// One reminder for all worlds, on the day after the last gift; none after the last one.
    static void RemindOfStartBonus();

    /// For developers: all gifts were last taken yesterday.
    static void SetLastDailyOneDayBack();
    /// For drives: so many seconds count as played.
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
    /// True when a new day has begun.
    bool UpdateCurrentDay();
    void BeginDayWhilePlaying();
    void UpdateDaily();
    void BeginTimeBonusDay();
    void UpdateStartBonus();

    std::optional<std::int64_t> _updatedDay;  // each day begins only once
    bool _isSubscribed = false;
};
