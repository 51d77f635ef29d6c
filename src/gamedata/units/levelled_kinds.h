#pragma once
#include "gamedata/units/unit_kind_model.h"

// Buildings that differ from each other only in what their levels give.

// ---- production

struct BuildingLevelItem : UnitLevelItem {
    std::vector<int> CraftIds;  // recipes
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("craft", &BuildingLevelItem::CraftIds, RowsOrObject | NamesRecipe);
    }
};
class BuildingAdminItem final : public LevelledAdminItem<BuildingLevelItem> {
public:
    /// Returns the building's recipes by level, without the levels that have none.
    OrderedMap<int, std::vector<int>> AllRecipes() const;
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }
};
using BuildingItem = UnitKinds<BuildingAdminItem>;
class BuildingDataModel final : public UnitKindModel<BuildingAdminItem> {
public:
    /// Returns the recipes that a kind of building has at all its levels, each once; no value when there is no such
    /// kind.
    std::optional<std::vector<int>> GetRecipes(int sid) const;
    /// Returns the kinds of buildings that have the recipe at some level.
    std::vector<int> GetProductionSources(int recipe) const;
};

struct FieldLevelItem : UnitLevelItem {
    int CraftId = 0;  // the recipe of the crop that grows on the field
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("craft", &FieldLevelItem::CraftId, IgnoreNull | NamesRecipe);
    }
};
class FieldAdminItem final : public LevelledAdminItem<FieldLevelItem> {
public:
    /// Returns the recipe of the field's crop by the field's levels, without the levels that have none.
    OrderedMap<int, int> AllRecipes() const;
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }
};
using FieldItem = UnitKinds<FieldAdminItem>;
class FieldDataModel final : public UnitKindModel<FieldAdminItem> {
public:
    std::vector<int> GetProductionSources(int recipe) const;
};

// ---- income

struct GoldenIncome {
    int Sid = 0, Count = 0;
    int Probability = 0;  // percent
    static void Describe(auto& f) {
        f("Sid", &GoldenIncome::Sid, NamesThing);
        f("Count", &GoldenIncome::Count);
        f("Probability", &GoldenIncome::Probability);
    }
};
struct GoldenLevelItem : UnitLevelItem {
    std::vector<GoldenIncome> Income;
    int Duration = 0;  // seconds of a period; 0: the building pays nothing

    /// Chooses at random what the building pays for one period.
    OrderedMap<int, int> CalculatedIncome() const;
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("Income", &GoldenLevelItem::Income, RowsOrObject);
        f("Duration", &GoldenLevelItem::Duration, IgnoreNull);
    }
};
using GoldenAdminItem = LevelledAdminItem<GoldenLevelItem>;
using GoldenItem = UnitKinds<GoldenAdminItem>;
class GoldenDataModel final : public UnitKindModel<GoldenAdminItem> {};

struct LivingLevelItem : UnitLevelItem {
    int TechnoAmount = 0;  // workers that live in the house
    int CoinAmount = 0;    // paid after each `Duration`
    int Duration = 0;
    std::vector<int> Citizens;  // sids of the citizens who walk out of the house
    static void Describe(auto& f) {
        using L = LivingLevelItem;
        f.template Base<UnitLevelItem>();
        f("TechnoAmount", &L::TechnoAmount, IgnoreNull);
        f("CoinAmount", &L::CoinAmount, IgnoreNull);
        f("Duration", &L::Duration, IgnoreNull);
        f("Citizens", &L::Citizens, RowsOrObject | NamesThing);
    }
};
class LivingAdminItem final : public LevelledAdminItem<LivingLevelItem> {
public:
    int Coins = 0;  // the material in which the house pays

    int DeltaCapacity(int level) const { return Delta(&LivingLevelItem::TechnoAmount, level); }
    static void Describe(auto& f) {
        f.template Base<LevelledAdminItem>();
        f("Coins", &LivingAdminItem::Coins, NamesThing);
    }
};
using LivingItem = UnitKinds<LivingAdminItem>;
class LivingDataModel final : public UnitKindModel<LivingAdminItem> {};

// ---- capacities

struct DecoreLevelItem : UnitLevelItem {
    int HappinessAmount = 0;
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("HappinessAmount", &DecoreLevelItem::HappinessAmount);
    }
};
class DecoreAdminItem final : public LevelledAdminItem<DecoreLevelItem> {
public:
    int DeltaCapacity(int level) const { return Delta(&DecoreLevelItem::HappinessAmount, level); }
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }
};
using DecoreItem = UnitKinds<DecoreAdminItem>;
class DecoresDataModel final : public UnitKindModel<DecoreAdminItem> {};

struct StoreHouseLevelItem : UnitLevelItem {
    int Capacity = 0;  // stock volume
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("Capacity", &StoreHouseLevelItem::Capacity);
    }
};
class StoreHouseAdminItem final : public LevelledAdminItem<StoreHouseLevelItem> {
public:
    int DeltaCapacity(int level) const { return Delta(&StoreHouseLevelItem::Capacity, level); }
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }
};
using StoreHouseItem = UnitKinds<StoreHouseAdminItem>;
class StoreHouseDataModel final : public UnitKindModel<StoreHouseAdminItem> {
public:
    std::vector<int> AllSids() const;
};

// ---- exchange

struct SwapItem {
    ScriptableIntInt ResourceGive, ResourceGot;  // what the player gives, and what they get for it
    int Probability = 0;                         // weight among the other exchanges
    static void Describe(auto& f) {
        f("ResourceGive", &SwapItem::ResourceGive);
        f("ResourceGot", &SwapItem::ResourceGot);
        f("Probability", &SwapItem::Probability);
    }
};
struct SwapHouseLevelItem : UnitLevelItem {
    std::vector<SwapItem> SwapItems;
    static void Describe(auto& f) {
        f.template Base<UnitLevelItem>();
        f("SwapItems", &SwapHouseLevelItem::SwapItems, RowsOrObject);
    }
};
class SwapHouseAdminItem final : public LevelledAdminItem<SwapHouseLevelItem> {
public:
    int RefreshTime = 0;  // seconds until the building offers other exchanges
    static void Describe(auto& f) {
        f.template Base<LevelledAdminItem>();
        f("RefreshTime", &SwapHouseAdminItem::RefreshTime, IgnoreNull);
    }
};
using SwapHouseItem = UnitKinds<SwapHouseAdminItem>;
class SwapHouseDataModel final : public UnitKindModel<SwapHouseAdminItem> {};

// ---- buildings whose levels add nothing

class CityHallAdminItem final : public LevelledAdminItem<UnitLevelItem> {
public:
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }
};
using CityHallItem = UnitKinds<CityHallAdminItem>;
class CityHallDataModel final : public UnitKindModel<CityHallAdminItem> {};

class OrderHouseAdminItem final : public LevelledAdminItem<UnitLevelItem> {
public:
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }
};
using OrderHouseItem = UnitKinds<OrderHouseAdminItem>;
class OrderHouseDataModel final : public UnitKindModel<OrderHouseAdminItem> {};

class BridgeAdminItem final : public LevelledAdminItem<UnitLevelItem> {
public:
    static void Describe(auto& f) { f.template Base<LevelledAdminItem>(); }

protected:
    const UnitLevelItem& SpecialLevel(int) const override {
        throw std::logic_error("BridgeAdminItem don`t have special level");
    }
};
using BridgeItem = UnitKinds<BridgeAdminItem>;
class BridgeDataModel final : public UnitKindModel<BridgeAdminItem> {};
