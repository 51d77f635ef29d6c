#pragma once
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

// A/B tests with groups of players, and the limits and rewards of videos.

struct AbTestItem {
    int id = 0;
    bool isOn = false;
    std::string title;
    std::vector<std::string> groupNames;
    static void Describe(auto& f) {
        f("_id", &AbTestItem::id);
        f("isOn", &AbTestItem::isOn);
        f("title", &AbTestItem::title);
        f("groupNames", &AbTestItem::groupNames);
    }
};
struct AbTestData {
    std::vector<AbTestItem> datas;
    static void Describe(auto& f) { f("datas", &AbTestData::datas); }
};
class AbTestModel final : public ScriptableObjectBase<AbTestData, AbTestData> {};

/// How many videos players may watch each day at one place of the game.
struct AdsLimitItem {
    int Simple = 0, Donater = 0;  // for players who have never paid, and for those who have
    static void Describe(auto& f) {
        f("Simple", &AdsLimitItem::Simple);
        f("Donater", &AdsLimitItem::Donater);
    }
};
struct AdsLimitData {
    AdsLimitItem Ads, BankCoins, BankBacks, BankFood, Food, UnitInteraction;
    static void Describe(auto& f) {
        using L = AdsLimitData;
        f("Ads", &L::Ads);
        f("BankCoins", &L::BankCoins);
        f("BankBacks", &L::BankBacks);
        f("BankFood", &L::BankFood);
        f("Food", &L::Food);
        f("UnitInteraction", &L::UnitInteraction);
    }
};
class AdsLimitModel final : public ScriptableObjectBase<AdsLimitData, AdsLimitData> {};

struct AdvertisingData {
    std::vector<ScriptableIntInt> Reward;
    static void Describe(auto& f) { f("Reward", &AdvertisingData::Reward, NamesGift); }
};
class AdvertisingModel final : public ScriptableObjectBase<AdvertisingData, AdvertisingData> {
public:
    const std::vector<ScriptableIntInt>& Reward() const { return _collection.Reward; }
};

enum class Rarity { Usual, Medium, Rare };

/// A pool of rewards, of which a video brings one. Entries at the same place of the three lists belong together.
struct PoolWatchAds {
    std::vector<int> Sid, MinimumValues, MaximumValues;
    int Probability = 0;  // weight among the pools
    int Count = 0;
    ::Rarity Rarity = ::Rarity::Usual;
    static void Describe(auto& f) {
        using P = PoolWatchAds;
        f("Sid", &P::Sid, NamesGift);
        f("MinimumValues", &P::MinimumValues);
        f("MaximumValues", &P::MaximumValues);
        f("min", &P::MinimumValues, ByHand);
        f("max", &P::MaximumValues, ByHand);
        f("probability", &P::Probability);
        f("Count", &P::Count);
        f("Rarity", &P::Rarity);
    }
};
struct WatchAdsData {
    std::vector<PoolWatchAds> Pooles;
    static void Describe(auto& f) {
        f("Pooles", &WatchAdsData::Pooles);
        for (const char* pool : {"Usual", "Medium", "Rare"}) f(pool, &WatchAdsData::Pooles, ByHand);
    }
};
class WatchAdsModel final : public ScriptableObjectBase<WatchAdsData, WatchAdsData> {};
