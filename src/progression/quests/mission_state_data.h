#pragma once
#include <functional>

#include "gamedata/progression/quest_data_model.h"

/// How far the player has come in one mission of a quest.
class MissionStateData {
public:
    MissionStateData() = default;
    MissionStateData(int id, int currentAmount, bool isDone) : Id(id), _currentAmount(currentAmount), _isDone(isDone) {}

    int Id = 0;
    /// A copy of the design's mission, in which `MapSids` and `Target` also name their related kinds.
    MissionData Data;
    /// Belongs to the quest's record, which is saved by it.
    std::function<void()> OnChange;

    void Initialize(const MissionData& data, std::function<void()> onChange);

    int CurrentAmount() const { return _currentAmount; }
    int RequiredAmount() const { return Data.Amount; }
    bool IsDone() const { return _isDone; }
    void SetCurrentAmount(int amount);

    /// Makes it done when its amount is reached, and tells the bus.
    void RefreshPoints(int questId);
    /// Takes credit for what stands in the city already, if the design says so.
    void AutoCompletePoints();

    static void Describe(auto& f) {
        f("Id", &MissionStateData::Id);
        f("CA", &MissionStateData::_currentAmount);
        f("dn", &MissionStateData::_isDone);
    }

private:
    int _currentAmount = 0;
    bool _isDone = false;
};
