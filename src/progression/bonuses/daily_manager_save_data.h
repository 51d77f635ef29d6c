#pragma once
#include <cstdint>
#include <vector>

#include "save/save_object.h"

/// Where the player stands in one world's calendar of gifts.
struct StartBonusSaveItem {
    WorldName World = WorldName::Undefined;
    bool Collected = true;  // whether today's gift was taken; the first day in a world has none
    int Counter = 1;        // the day whose gift comes next, from 1
    std::int64_t LastStartBonus = 0;
    static void Describe(Fields<StartBonusSaveItem>& f);
};

/// What is saved of the daily gifts. Times are Unix seconds.
class DailyManagerSaveData final : public SaveRecord<DailyManagerSaveData> {
public:
    DailyManagerSaveData();

    std::int64_t FirstDayStart = 0;
    std::int64_t LastDaily;       // when the daily reward was last claimed
    std::int64_t DailyBegun = 0;  // when the daily reward's last new day began
    int DayCounter = 1;
    bool WasGetDailyBonus = false;
    std::int64_t TimeBonusLast;  // when the last time bonus was taken, or its day began
    int TimeBonusGetReward = 0;  // how many time bonuses were taken today
    int TimeBonusDay = -1;       // to which of the player's first days today's time bonuses belong; -1 in older records
    int TimeBonusTimer = 0;      // seconds of play towards the next time bonus
    std::vector<StartBonusSaveItem> StartBonusItems;

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("DailyRewardManager"); }
    static void Describe(Fields<DailyManagerSaveData>& f);
};
