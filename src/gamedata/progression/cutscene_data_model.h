#pragma once
#include "gamedata/event_type.h"
#include "gamedata/names.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/world_name.h"

/// The cut scenes, which are played at buildings.
enum class CutSceneName {
    None = -1,
    Lumbermill = 1,
    CityHallWorkers,
    CityHallOpening,
    FishMans,
    Railway,
    Quarry,
    School,
    ScoutCamp,
    GasStation,
    Premium,
    LuxuryHouse
};
inline auto Names(CutSceneName) {
    using enum CutSceneName;
    return EnumNames<CutSceneName>{{"Lumbermill", Lumbermill},
                                   {"CityHallWorkers", CityHallWorkers},
                                   {"CityHallOpening", CityHallOpening},
                                   {"FishMans", FishMans},
                                   {"Railway", Railway},
                                   {"Quarry", Quarry},
                                   {"School", School},
                                   {"ScoutCamp", ScoutCamp},
                                   {"GasStation", GasStation},
                                   {"Premium", Premium},
                                   {"LuxuryHouse", LuxuryHouse}};
}

struct CutsceneDataItem {
    CutSceneName Id = CutSceneName::None;
    int TriggerSid = 0;  // what the event must be about: a kind of building, a quest
    EventType Event = EventType::None;
    int NeedToStart = 0;  // the amount or level that the event must carry
    std::vector<WorldName> World;
    std::vector<int> Cars, Citizens;  // sids of the cars and people that take part
    int TimeActivity = 0;             // seconds for which the scene stays active; -1: for ever
    bool SkipFinish = false;
    static void Describe(auto& f) {
        using C = CutsceneDataItem;
        f("ID", &C::Id);
        f("TriggerSid", &C::TriggerSid, NamesOther);
        f("event", &C::Event);
        f("NeedToStart", &C::NeedToStart);
        f("Lands", &C::World);
        f("Cars", &C::Cars, NamesThing);
        f("Humans", &C::Citizens, NamesThing);
        f("TimeActivity", &C::TimeActivity, MayBeNegative);
        f("SkipFinish", &C::SkipFinish);
    }
};
struct CutsceneData {
    std::vector<CutsceneDataItem> Data;
    static void Describe(auto& f) { f("Data", &CutsceneData::Data); }
};
class CutsceneDataModel final : public ScriptableObjectBase<CutsceneData, CutsceneData> {};
