#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/ordered_map.h"
#include "gamedata/pairs.h"
#include "save/save_object.h"

/// What is stored of a world's scouts: those who are out, or back with something that the player has not taken.

enum class ScoutState { Inactive, InProgress, ReadyForPickUp };

/// Names a scout by their camp and their place among its `Researchers`.
struct ScoutKey {
    int UnitId = 0, Id = 0;
    friend auto operator<=>(const ScoutKey&, const ScoutKey&) = default;
};

struct MissionHouseScoutSave {
    int UnitId = 0, Id = 0;
    std::int64_t EndTime = 0;  // in Unix seconds
    int ScoutSid = 0;          // the scout's kind of citizen
    ScoutState State = ScoutState::Inactive;
    std::vector<ScriptableIntInt> Reward{};  // rolled when the scout left

    ScoutKey Key() const { return {UnitId, Id}; }
    static void Describe(auto& f) {
        using S = MissionHouseScoutSave;
        f("UnitId", &S::UnitId);
        f("Id", &S::Id);
        f("EndTime", &S::EndTime);
        f("ScoutSid", &S::ScoutSid);
        f("State", &S::State);
        f("Reward", &S::Reward);
    }
};

class MissionHouseSaveData final : public SaveRecord<MissionHouseSaveData> {
public:
    OrderedMap<int, std::vector<MissionHouseScoutSave>> UnitsSave;  // by the id of the camp

    using SaveObject::SetDirty;
    std::string GetSaveKey() const override { return _key; }
    static void Describe(auto& f) { f("unitsSave", &MissionHouseSaveData::UnitsSave, RowsOrObject); }

private:
    std::string _key = SaveKeys::World("MissionHouseManager");
};
