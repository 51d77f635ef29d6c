#pragma once
#include <ranges>

#include "gamedata/common/character_item.h"
#include "gamedata/common/counting_function.h"
#include "gamedata/event_type.h"
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "gamedata/world_name.h"

/// What is free of charge while a mission (one task of a quest) lasts.
struct FreeProcessContainer {
    bool isFreePurchasing = false, isFreeBoost = false;
    static void Describe(auto& f) {
        f("isFreePurchasing", &FreeProcessContainer::isFreePurchasing);
        f("isFreeBoost", &FreeProcessContainer::isFreeBoost);
    }
};

/// One task of a quest: `Amount` events of the type `Event`, about the things that the lists name.
struct MissionData {
    int Id = 0, Order = 0;
    std::string Description;
    EventType Event = EventType::None;
    bool IsNeedAutoCompleteOnInit = false;  // done at once if the city already has what is asked for
    std::vector<int> Annex, Crafting;
    std::vector<int> MapSids, MapIds;  // kinds of buildings, and single ones
    std::vector<int> Target;           // sids
    std::vector<int> Wish;
    WorldName Land = WorldName::Undefined;
    int Amount = 0, Level = 0;
    CountingFunction Function = CountingFunction::count;
    FreeProcessContainer FreeProcess;

    static void Describe(auto& f) {
        using M = MissionData;
        constexpr FieldFlags list = RowsOrObject | OmitDefault;
        f("ID", &M::Id);
        f("Order", &M::Order, MayBeNegative);
        f("Description", &M::Description, NamesText);
        f("Event", &M::Event);
        f("score", &M::IsNeedAutoCompleteOnInit, OmitDefault);
        f("Annex", &M::Annex, list);
        f("Crafting", &M::Crafting, list | NamesRecipe);
        f("map", &M::MapSids, list | NamesThing);
        f("MapIds", &M::MapIds, list);
        f("Target", &M::Target, list | NamesThing);
        f("Land", &M::Land, OmitDefault);
        f("need", &M::Amount);
        f("Level", &M::Level, OmitDefault);
        f("func", &M::Function, ByName);
        f("Wish", &M::Wish, OmitDefault);
        f("FreeProcess", &M::FreeProcess);
    }
};

struct QuestDataItem {
    int Id = 0;
    int QuestId = 0;
    int ParentId = 0;  // the quest that comes before this one
    int Order = 0;
    std::string Title, Description;
    bool IsAdditionalBranch = false;
    CharachterItem Character;
    std::string UpdateId;     // the content update that brings the quest
    std::vector<int> Worlds;  // `WorldName`s
    int DialogId = 0;
    std::vector<MissionData> Missions;
    std::vector<MainInterfaceElement> UnlockUi;
    int Target = 0;  // the kind of building at which the camera looks
    std::vector<ScriptableIntInt> Reward;
    bool IsTutorial = false;  // not part of the design data; nothing sets it so far

    bool IsDialog() const { return Missions.empty(); }
    static void Describe(auto& f) {
        using Q = QuestDataItem;
        f("_id", &Q::Id);
        f("ID", &Q::QuestId);
        f("parent", &Q::ParentId);
        f("Order", &Q::Order, MayBeNegative);
        f("Title", &Q::Title, NamesText);
        f("branch", &Q::IsAdditionalBranch);
        f("Description", &Q::Description, NamesText);
        f("Character", &Q::Character);
        f("update", &Q::UpdateId, NamesUpdate);
        f("dream", &Q::Worlds, RowsOrObject | NamesWorld);
        f("dialog", &Q::DialogId, NamesDialog);
        f("Missions", &Q::Missions, RowsOrObject);
        f("UnlockUi", &Q::UnlockUi, RowsOrObject);
        f("Target", &Q::Target, NamesThing);
        f("bonus", &Q::Reward, RowsOrObject | NamesGift);
    }
};
struct QuestDailyData {
    int PersonageId = 0;
    std::vector<ScriptableIntInt> Reward;
    std::vector<MissionData> Missions;
    static void Describe(auto& f) {
        using Q = QuestDailyData;
        f("PersonageId", &Q::PersonageId, NamesPerson);
        f("Reward", &Q::Reward, NamesGift);
        f("Missions", &Q::Missions);
    }
};
struct QuestData {
    std::vector<QuestDataItem> Data;  // sorted by id
    std::vector<QuestDailyData> Daily;
    static void Describe(auto& f) {
        f("quests", &QuestData::Data, RowsOrObject | RowsWithId);
        f("Daily", &QuestData::Daily);
    }
};

class QuestDataModel final : public ListModel<&QuestData::Data, &QuestDataItem::Id> {
public:
    static constexpr int Root = 999999;  // the `ParentId` of the starting quest

    QuestDataItem QuestDataItemForTest;  // for developers to try a quest; nothing uses it so far

    const std::vector<QuestDataItem>& Collection() const { return Items(); }
    const std::vector<QuestDailyData>& Daily() const { return _collection.Daily; }
    /// Returns the quest with which the game begins. Throws `std::out_of_range` when there is none.
    const QuestDataItem& StartingQuestDataItem() const {
        if (const auto* quest = FirstWithId(Items(), &QuestDataItem::ParentId, Root)) return *quest;
        throw std::out_of_range("no quest is the starting one");
    }
    auto QuestDataItemsExceptStarting() const {
        return Items() | std::views::filter([](const QuestDataItem& quest) { return quest.ParentId != Root; });
    }
};
