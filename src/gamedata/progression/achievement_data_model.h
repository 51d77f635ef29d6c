/*
 * Describes achievements as a list of rows. A row joins an event, the recipes and things it
 * concerns, a counting function and a count with the texts and the reward. The model names no key
 * field, unlike those built on ListModel.
 */
#pragma once
#include "gamedata/common/counting_function.h"
#include "gamedata/event_type.h"
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

/// An achievement of the platform's game service. Events of the city add to its progress, or unlock it.
struct AchievementItem {
    std::string AchievementId;
    int Order = 0;
    std::string Title, Description;
    EventType Event = EventType::None;
    // Both are lists of sids, empty unless the row fills them: Crafting is marked as recipes and
    // Target as things in Describe.
    std::vector<int> Crafting, Target;
    int Level = 0;
    CountingFunction Function = CountingFunction::count;
    int Count = 0;
    std::string AchievementName;  // its name in the platform's game service
    int Points = 0, Complexity = 0;
    std::vector<ScriptableIntInt> Reward;
    static void Describe(auto& f) {
        using A = AchievementItem;
        // This is the row's own id; the name that the platform knows goes into AchievementName.
        f("_id", &A::AchievementId);
        f("Order", &A::Order, MayBeNegative);
        f("Title", &A::Title);
        f("Description", &A::Description);
        f("Event", &A::Event);
        f("Crafting", &A::Crafting, RowsOrObject | NamesRecipe);
        f("Target", &A::Target, RowsOrObject | NamesThing);
        f("Level", &A::Level);
        // Unlike Event above, this enum is bound with the ByName flag.
        f("func", &A::Function, ByName);
        f("Count", &A::Count);
        f("AchievementName", &A::AchievementName);
        f("Points", &A::Points);
        f("Complexity", &A::Complexity);
        f("Reward", &A::Reward, NamesGift);
    }
};
struct AchievementData {
    std::vector<AchievementItem> Data;
    static void Describe(auto& f) { f("Data", &AchievementData::Data); }
};
class AchievementDataModel final : public ScriptableObjectBase<AchievementData, AchievementData> {};
