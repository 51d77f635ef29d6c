#pragma once
#include <functional>

#include "gamedata/progression/quest_data_model.h"

/// How far the player has come in one mission of a quest.
class MissionStateData {
public:
    MissionStateData() = default;
    MissionStateData(int id, int currentAmount, bool isDone) : Id(id), _currentAmount(currentAmount), _isDone(isDone) {}

    int Id = 0;
    /// A copy of the mission's design data, in which `MapSids` and `Target` also name related kinds of buildings.
    MissionData Data;
    /// Called when the mission's progress changes, to save the record of its quest.
    std::function<void()> OnChange;

    void Initialize(const MissionData& data, std::function<void()> onChange);

    int CurrentAmount() const { return _currentAmount; }
    int RequiredAmount() const { return Data.Amount; }
    bool IsDone() const { return _isDone; }
    void SetCurrentAmount(int amount);

    /// Marks the mission as done when its amount is reached, and publishes that as an event.
    void RefreshPoints(int questId);
    /// Counts towards the mission what already stands in the city, if the design data says so.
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
