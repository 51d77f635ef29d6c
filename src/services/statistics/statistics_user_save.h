#pragma once
#include <cstdint>

#include "save/save_object.h"

/// Remembers whether something was reported that is reported only once in a player's life.
struct FirstTimeHandlerData {
    bool _completed = false;
    static void Describe(auto& f) { f("_completed", &FirstTimeHandlerData::_completed); }
};

struct HandlerSaveData {
    FirstTimeHandlerData RoadBuyData, RoadBuyPanelData, RewardOnTimerViewData;
    static void Describe(auto& f) {
        f("RoadBuyData", &HandlerSaveData::RoadBuyData);
        f("RoadBuyPanelData", &HandlerSaveData::RoadBuyPanelData);
        f("RewardOnTimerViewData", &HandlerSaveData::RewardOnTimerViewData);
    }
};

struct DayCounterSaveData {
    int PlayDay = 0;                // counts the starts that came two days or more after the one before
    std::int64_t LastPlayTime = 0;  // of the last start, in Unix seconds

    void CountStart(std::int64_t now) {
        constexpr int TwoDays = 48 * 3600;
        if (LastPlayTime <= now - TwoDays) ++PlayDay;
        LastPlayTime = now;
    }
    static void Describe(auto& f) {
        f("PlayDay", &DayCounterSaveData::PlayDay);
        f("LastPlayTime", &DayCounterSaveData::LastPlayTime);
    }
};

/// What the analytics remember of a player. The regular saving writes it.
class StatisticsUserSave final : public SaveRecord<StatisticsUserSave> {
public:
    HandlerSaveData HandlerData;
    DayCounterSaveData DayCounterData;

    /// Most records are stored under the name of their manager, but this one under its own.
    std::string GetSaveKey() const override { return SaveKeys::User("StatisticsUserSave"); }
    static void Describe(auto& f) {
        f("HandlerData", &StatisticsUserSave::HandlerData);
        f("DayCounterData", &StatisticsUserSave::DayCounterData);
    }
};
