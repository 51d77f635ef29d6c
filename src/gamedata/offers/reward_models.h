/*
 * Holds the gift tables, one model for each occasion, and the pay wall table. Describe links the
 * rows to their data keys, and the models differ in how a row is found. Daily and timed rewards
 * are indexed by number through ListModel, which fills its index in OnLoad, so a look-up before
 * that finds nothing. Guest rewards go by their place in the list, and the other models add no
 * look-up of their own.
 */
#pragma once
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"

// Gifts: for coming every day, for waiting, for coming back, for visiting friends.

struct DailyRewardDataItem {
    int DayNumber = 0;
    std::string Description;
    std::vector<ScriptableIntInt> VipExtraList;  // the reward by VIP status
    static void Describe(auto& f) {
        using D = DailyRewardDataItem;
        f("day", &D::DayNumber);
        f("description", &D::Description);
        f("vips", &D::VipExtraList);
    }
};
/// The gift for one of a player's first days in a world.
struct RewardItem {
    ::WorldName WorldName = ::WorldName::Undefined;
    int Personage = 0;
    std::string Banner;
    int Sid = 0, Count = 0;
    static void Describe(auto& f) {
        using R = RewardItem;
        f("WorldName", &R::WorldName);
        f("Personage", &R::Personage, NamesPerson);
        f("Banner", &R::Banner, NamesPicture);
        f("Sid", &R::Sid, NamesThing);
        f("Count", &R::Count);
    }
};
// One day's list can mix gifts for several worlds, since each RewardItem names its own.
struct StartBonusItem {
    int Day = 0;
    std::vector<RewardItem> Reward;
    static void Describe(auto& f) {
        f("Day", &StartBonusItem::Day);
        f("Bonus", &StartBonusItem::Reward, NamesGift);
    }
};
struct DailyRewardData {
    std::vector<DailyRewardDataItem> listData;
    std::vector<StartBonusItem> listBonusData;
    static void Describe(auto& f) {
        f("daylibonus", &DailyRewardData::listData);
        f("startbonus", &DailyRewardData::listBonusData);
    }
};
// Only listData is indexed, by DayNumber. GetItem never finds a start bonus; those are reached
// through GetCollections. If day 3 stands twice in listData, the first row is the one found.
class DailyRewardDataModel final : public ListModel<&DailyRewardData::listData, &DailyRewardDataItem::DayNumber> {
public:
    const DailyRewardData& GetCollections() const { return _collection; }
};

// The gift itself is the inherited pair, so without the Base call in Describe only the waiting
// time would reach f.
struct TimeBonusItem : ScriptableIntInt {
    int Time = 0;  // seconds to wait for this gift
    static void Describe(auto& f) {
        f.template Base<ScriptableIntInt>();
        f("Time", &TimeBonusItem::Time);
    }
};
// Has no day number: its place in the list of TimeBonusData is all that tells one day from
// another, so moving a row changes its day.
struct TimeBonusDay {
    std::vector<TimeBonusItem> Reward;
    static void Describe(auto& f) { f("Reward", &TimeBonusDay::Reward, NamesGift); }
};
struct TimeBonusData {
    std::vector<TimeBonusDay> Day;
    static void Describe(auto& f) { f("Rewards", &TimeBonusData::Day); }
};
class TimeBonusModel final : public ScriptableObjectBase<TimeBonusData, TimeBonusData> {};

enum class WindowType { FaceBook, RewardOnTime, SorryBonus, Notification };

/// A gift whose window opens by itself when its time has come.
struct PopupWindowItem : IntervalDrivenData {
    WindowType Type = WindowType::FaceBook;
    std::vector<ScriptableIntInt> Reward;
    WorldName World = WorldName::Undefined;
    static void Describe(auto& f) {
        using P = PopupWindowItem;
        f.template Base<IntervalDrivenData>();
        f("Type", &P::Type);
        f("Reward", &P::Reward, NamesGift);
        f("World", &P::World);
    }
};
struct PopupWindowsData {
    std::vector<PopupWindowItem> Collection;
    static void Describe(auto& f) { f("popupReward", &PopupWindowsData::Collection); }
};
class PopupWindowsModel final : public ScriptableObjectBase<PopupWindowsData, PopupWindowsData> {
public:
    const std::vector<PopupWindowItem>& Collection() const { return _collection.Collection; }
};

/// A gift that appears by itself when its time has come, with the name of its window.
struct RewardOnTimerDataItem : PopupWindowItem {
    std::string Prefab;
    static void Describe(auto& f) {
        f.template Base<PopupWindowItem>();
        f("Prefab", &RewardOnTimerDataItem::Prefab);
    }
};
struct RewardOnTimerData {
    std::vector<RewardOnTimerDataItem> RewardOnTimerDataItems;
    // The key is the same as in PopupWindowsData, but the rows here also have a Prefab, and they
    // belong to a separate model.
    static void Describe(auto& f) { f("popupReward", &RewardOnTimerData::RewardOnTimerDataItems, RowsOrObject); }
};
// Id is inherited, so the member pointer belongs to a base class. That works because ListModel
// takes only the value type from the id pointer, and the collection type from the list pointer.
class RewardOnTimerDataModel final
    : public ListModel<&RewardOnTimerData::RewardOnTimerDataItems, &RewardOnTimerDataItem::Id> {
public:
    const std::vector<RewardOnTimerDataItem>& ROTCollection() const { return Items(); }
};

struct GuestRewardDataItem {
    int Id = 0;
    std::string Description;
    int Count = 0;
    std::vector<ScriptableIntInt> RewardDictionary;
    static void Describe(auto& f) {
        using G = GuestRewardDataItem;
        f("day", &G::Id);
        f("description", &G::Description);
        f("count", &G::Count);
        // Two keys fill this one member, RewardDictionary and bonus; only the second is marked
        // ByHand and has its entries flagged as gifts.
        f("RewardDictionary", &G::RewardDictionary);
        f("bonus", &G::RewardDictionary, ByHand | NamesGift);
    }
};
struct GuestRewardData {
    std::vector<GuestRewardDataItem> dataList;
    static void Describe(auto& f) { f("dataList", &GuestRewardData::dataList); }
};
class GuestRewardDataModel final : public ScriptableObjectBase<GuestRewardData, GuestRewardDataItem> {
public:
    const std::vector<GuestRewardDataItem>& GetCollection() const { return _collection.dataList; }
    /// Returns the reward at this index of the list, not that of a day; null when there is none.
    const GuestRewardDataItem* GetItem(ItemId index = {}) const override {
        const std::optional<int> place = index.As<int>();
        const auto& list = _collection.dataList;
        // The cast to an unsigned type lets one comparison cover both ends. In a list of 3, index
        // 2 gives the last row, 3 is too large, and -1 turns into a huge number, so the latter two
        // give null.
        return place && std::size_t(*place) < list.size() ? &list[std::size_t(*place)] : nullptr;
    }
};

struct ReturningPlayerDataItem {
    int Time = 0;  // the hours of absence after which the reward is given
    std::vector<ScriptableIntInt> Reward;
    static void Describe(auto& f) {
        f("Time", &ReturningPlayerDataItem::Time);
        f("Reward", &ReturningPlayerDataItem::Reward, NamesGift);
    }
};
// Time in these rows counts hours, while in TimeBonusItem it counts seconds.
struct ReturningPlayerData {
    std::vector<ReturningPlayerDataItem> Items;
    static void Describe(auto& f) { f("comeback", &ReturningPlayerData::Items); }
};
class ReturningPlayerModel final : public ScriptableObjectBase<ReturningPlayerData, ReturningPlayerData> {};

enum class PayWallType { Purchase, Happy, Time };
// The texts are what ByName in PayWallDataItem works with, so the enumerators may change places,
// but a changed text no longer matches the data.
inline auto Names(PayWallType) {
    using enum PayWallType;
    return EnumNames<PayWallType>{{"Purchase", Purchase}, {"Happy", Happy}, {"Time", Time}};
}
struct PayWallDataItem {
    int Id = 0;
    PayWallType Type = PayWallType::Purchase;
    int PrimaryKey = 0, SecondaryKey = 0, TargetKey = 0, Need = 0;
    static void Describe(auto& f) {
        using P = PayWallDataItem;
        f("Id", &P::Id);
        f("Type", &P::Type, ByName);
        f("PrimaryKey", &P::PrimaryKey);
        f("SecondaryKey", &P::SecondaryKey);
        f("TargetKey", &P::TargetKey);
        f("Need", &P::Need);
    }
};
struct PayWallData {
    std::vector<PayWallDataItem> Items;
    static void Describe(auto& f) { f("paywall", &PayWallData::Items, RowsOrObject); }
};
// Builds no index, unlike the ListModel classes, so a caller searches the list from GetData for
// the Id or Type it wants.
class PayWallDataModel final : public ScriptableObjectBase<PayWallData, PayWallDataItem> {
public:
    const std::vector<PayWallDataItem>& GetData() const { return _collection.Items; }
};
