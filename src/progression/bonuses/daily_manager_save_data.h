#pragma once
#include <cstdint>
#include <vector>

#include "save/save_object.h"

/// Where the player stands in one world's calendar.
struct StartBonusSaveItem {
    WorldName World = WorldName::Undefined;
    bool Collected = true;  // today's gift; the first day in a world has none
    int Counter = 1;        // the next day, from 1
    std::int64_t LastStartBonus = 0;
    static void Describe(Fields<StartBonusSaveItem>& f);
};

/// The gifts that renew with the day. Times are Unix seconds.
class DailyManagerSaveData final : public SaveRecord<DailyManagerSaveData> {
public:
    /// Of a player who begins now.
    DailyManagerSaveData();

    std::int64_t FirstDayStart = 0;
    std::int64_t LastDaily;       // when the daily reward was last claimed
    std::int64_t DailyBegun = 0;  // when its last new day began
    int DayCounter = 1;
    bool WasGetDailyBonus = false;
    std::int64_t TimeBonusLast;  // when the last time bonus was taken, or its day began
    int TimeBonusGetReward = 0;  // how many were taken today
    int TimeBonusDay = -1;       // of the player's first days, when today's gifts began; -1 in older records
    int TimeBonusTimer = 0;      // seconds of play towards the next one
    std::vector<StartBonusSaveItem> StartBonusItems;

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("DailyRewardManager"); }
    static void Describe(Fields<DailyManagerSaveData>& f);
};
