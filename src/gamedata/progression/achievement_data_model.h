#pragma once
#include "economy/events/event_data.h"
#include "gamedata/common/counting_function.h"
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

struct AchievementItem {
    std::string AchievementId;
    int Order = 0;
    std::string Title, Description;
    EventType Event = EventType::None;
    std::vector<int> Crafting, Target;
    int Level = 0;
    CountingFunction Function = CountingFunction::count;
    int Count = 0;
    std::string AchievementName;  // how the platform's game service calls it
    int Points = 0, Complexity = 0;
    std::vector<ScriptableIntInt> Reward;
    static void Describe(Fields<AchievementItem>& f) {
        using A = AchievementItem;
        f("_id", &A::AchievementId)("Order", &A::Order)("Title", &A::Title)("Description", &A::Description)(
            "Event", &A::Event)("Crafting", &A::Crafting, RowsOrObject)("Target", &A::Target, RowsOrObject)(
            "Level", &A::Level)("func", &A::Function, ByName)("Count", &A::Count)(
            "AchievementName", &A::AchievementName)("Points", &A::Points)("Complexity", &A::Complexity)("Reward",
                                                                                                        &A::Reward);
    }
};
struct AchievementData {
    std::vector<AchievementItem> Data;
    static void Describe(Fields<AchievementData>& f) { f("Data", &AchievementData::Data); }
};
class AchievementDataModel final : public ScriptableObjectBase<AchievementData, AchievementData> {};
