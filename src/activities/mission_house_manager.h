#pragma once
#include <map>
#include <vector>

#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// A scout who is out.
struct MissionHouseScoutData {
    int EndTime = 0;  // in Unix seconds
};

/// Keeps the scouts of all camps. So far only drives send them, and they are not saved.
struct MissionHouseScoutsService {
    /// With the id of a camp: one of its scouts has come back, or the player has taken what the scout brought.
    Event<int> OnMissionHouseProcessFinishEvent;
    /// Puts the scouts who are out on the map again.
    void RestoreProgress() {}

    std::map<int, std::vector<MissionHouseScoutData>> Scouts;  // by the id of their camp
};

/// Sends scouts out and keeps what they bring back.
// TODO: mission house: scouts, their missions and their rewards.
class MissionHouseManager final : public Representative<MissionHouseManager>, public IManager {
public:
    static ::MissionHouseScoutsService& MissionHouseScoutsService() { return Instance()->_scouts; }
    /// Null when the camp has sent nobody.
    static const std::vector<MissionHouseScoutData>* GetMissionHouseScoutData(int unitId) {
        const auto& scouts = Instance()->_scouts.Scouts;
        const auto found = scouts.find(unitId);
        return found == scouts.end() ? nullptr : &found->second;
    }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
    void Unload(GameState) override { _scouts.Scouts.clear(); }

private:
    ::MissionHouseScoutsService _scouts;
};
