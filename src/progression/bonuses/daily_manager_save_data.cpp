#include "progression/bonuses/daily_manager_save_data.h"

#include "server/time/unix_time.h"

void StartBonusSaveItem::Describe(Fields<StartBonusSaveItem>& f) {
    using S = StartBonusSaveItem;
    f("World", &S::World);
    f("Collected", &S::Collected);
    f("Counter", &S::Counter);
    f("LastStartBonus", &S::LastStartBonus);
}

DailyManagerSaveData::DailyManagerSaveData() : LastDaily(UnixTime::NowTime()), TimeBonusLast(LastDaily) {}

void DailyManagerSaveData::Describe(Fields<DailyManagerSaveData>& f) {
    using S = DailyManagerSaveData;
    f("FirstDayStart", &S::FirstDayStart);
    f("LastDaily", &S::LastDaily);
    f("DailyBegun", &S::DailyBegun, OmitDefault);
    f("DayCounter", &S::DayCounter);
    f("WasGetDailyBonus", &S::WasGetDailyBonus);
    f("TimeBonusLast", &S::TimeBonusLast);
    f("TimeBonusGetReward", &S::TimeBonusGetReward);
    f("TimeBonusTimer", &S::TimeBonusTimer);
    f("TimeBonusDay", &S::TimeBonusDay);
    f("StartBonusItems", &S::StartBonusItems);
}
