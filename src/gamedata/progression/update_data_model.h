#pragma once
#include <cstdint>

#include "gamedata/list_model.h"
#include "gamedata/pairs.h"

/// A content update: new things for some worlds. Quests, materials and worlds name it by its id.
struct WorldUpdateData {
    std::string Id;
    int Order = 0;
    std::vector<int> Lands;  // `WorldName`s; the update that opens a world names that world first
    static void Describe(auto& f) {
        f("_id", &WorldUpdateData::Id);
        f("Order", &WorldUpdateData::Order, MayBeNegative);
        f("Lands", &WorldUpdateData::Lands, RowsOrObject | NamesWorld);
    }
};
struct UpdateData : WorldUpdateData {
    std::string Title, Description, Preview;
    int Level = 0;  // the player's level that opens the update
    int Duration = 0;
    int Personage = 0;  // the character who announces the update; below 1: anyone
    bool IsViewInShop = false;
    std::vector<ScriptableIntInt> Reward;
    static void Describe(auto& f) {
        using U = UpdateData;
        f.template Base<WorldUpdateData>();
        f("Title", &U::Title);
        f("Description", &U::Description);
        f("Preview", &U::Preview, NamesPicture);
        f("Level", &U::Level);
        f("Duration", &U::Duration);
        f("Personage", &U::Personage, NamesPerson);
        f("IsViewInShop", &U::IsViewInShop);
        f("Reward", &U::Reward, RowsOrObject | NamesGift);
    }
};
struct UpdateDataCollection {
    std::vector<UpdateData> Items;
    static void Describe(auto& f) { f("updates", &UpdateDataCollection::Items, RowsOrObject); }
};
class UpdateDataModel final : public ListModel<&UpdateDataCollection::Items, &UpdateData::Id> {
public:
    const UpdateDataCollection& Collection() const { return _collection; }
};

/// The time at which a content update begins. Each app store has its own list of these times.
struct UpdateStartTime {
    std::string UpdateId;
    std::int64_t StartTime = 0;  // Unix seconds
    static void Describe(auto& f) {
        f("UpdateId", &UpdateStartTime::UpdateId, NamesUpdate);
        f("StartTime", &UpdateStartTime::StartTime);
    }
};
struct PlatformUpdate {
    int PurchasingAppStore = 0;
    std::vector<UpdateStartTime> UpdatesOrder;
    static void Describe(auto& f) {
        f("PurchasingAppStore", &PlatformUpdate::PurchasingAppStore);
        f("UpdatesOrder", &PlatformUpdate::UpdatesOrder, RowsOrObject);
    }
};
struct PlatformUpdateData {
    std::vector<PlatformUpdate> Platforms;
    static void Describe(auto& f) { f("Platforms", &PlatformUpdateData::Platforms); }
};
class PlatformUpdateDataModel final : public ScriptableObjectBase<PlatformUpdateData, PlatformUpdate> {
public:
    const PlatformUpdate* GetData(int store) const {
        return FirstWithId(_collection.Platforms, &PlatformUpdate::PurchasingAppStore, store);
    }
};
