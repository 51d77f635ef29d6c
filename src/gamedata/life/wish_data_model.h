#pragma once
#include "gamedata/life/sex_and_age.h"
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

/// A thing that citizens may wish for.
struct WishDataItem {
    int Id = 0;
    std::string Icon;        // sprite
    std::vector<::Sex> Sex;  // the citizens who may have this wish
    std::vector<Age> Ages;
    std::vector<int> Targets;  // the sids that fulfil the wish
    bool IsStopWatch = false;
    int Interval = 0;
    std::vector<ScriptableIntInt> Reward;
    static void Describe(auto& f) {
        using W = WishDataItem;
        f("Id", &W::Id);
        f("Icon", &W::Icon);
        f("Sex", &W::Sex, ByName);
        f("Ages", &W::Ages, ByName);
        f("Targets", &W::Targets);
        f("age", &W::Ages, ByHand);
        f("target", &W::Targets, ByHand | NamesThing);
        f("stop", &W::IsStopWatch);
        f("Interval", &W::Interval);
        f("Reward", &W::Reward, NamesGift);
    }
};
struct WishData {
    std::vector<WishDataItem> Data;  // sorted by id
    static void Describe(auto& f) { f("Data", &WishData::Data); }
};
class WishDataModel final : public ScriptableObjectBase<WishData, WishData> {};
