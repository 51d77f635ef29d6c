/*
 * Holds two lists of levels, one for experience and one for happiness. Both share the number and
 * the threshold of a level; experience levels add what they bring the player.
 */
#pragma once
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"

struct LevelData {
    int Index = 0;            // the level
    int CapacityCurrent = 0;  // experience or happiness needed to reach it
    static void Describe(auto& f) {
        f("ID", &LevelData::Index);
        // Rows of happiness write their threshold under "experience" too, since both lists use
        // this description.
        f("experience", &LevelData::CapacityCurrent);
    }
};
struct ExperienceLevelData : LevelData {
    std::vector<int> AvailableBuildings;  // sids that the shop offers from this level on
    std::vector<ScriptableIntInt> Rewards;
    std::string Background;  // sprite

    static void Describe(auto& f) {
        using L = ExperienceLevelData;
        f.template Base<LevelData>();
        f("AvailableBuildings", &L::AvailableBuildings);
        // Marked as gifts and not just as things, so that the content check refuses rewards that
        // would not last, such as happiness.
        f("bonus", &L::Rewards, NamesGift);
        f("Background", &L::Background, NamesPicture);
    }
};
using HappinessLevelData = LevelData;

struct LevelsData {
    std::vector<ExperienceLevelData> ExperienceLevelDatas;
    std::vector<HappinessLevelData> HappinessLevelDatas;
    static void Describe(auto& f) {
        f("levels", &LevelsData::ExperienceLevelDatas);
        f("happiness", &LevelsData::HappinessLevelDatas);
    }
};
class LevelDataModel final : public ScriptableObjectBase<LevelsData, LevelsData> {};
