#pragma once
#include <string>
#include <vector>

#include "gamedata/pairs.h"

/// Works out what the level-up window shows: everything of the levels that are reached and not yet paid.
namespace LevelUpService {

struct Params {
    int Level = 0;           // the highest of them
    std::string Background;  // a sprite that exists
    bool CanDoubleReward = false;
    std::vector<ScriptableIntInt> Rewards;  // each material once
    std::vector<int> AvailableBuildings;    // sids, of the current world
};
Params GetParams();

/// A number in the large golden digits.
std::string LevelText(int level);

}  // namespace LevelUpService
