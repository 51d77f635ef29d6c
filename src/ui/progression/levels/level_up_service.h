#pragma once
#include <string>
#include <vector>

#include "gamedata/pairs.h"

/// Works out what the level-up window shows about the levels that the player has reached and not been paid for.
namespace LevelUpService {

struct Params {
    int Level = 0;           // the highest of these levels
    std::string Background;  // name of a sprite that exists
    bool CanDoubleReward = false;
    std::vector<ScriptableIntInt> Rewards;  // each material once
    std::vector<int> AvailableBuildings;    // sids, of the current world
};
Params GetParams();

/// Writes a level in the large golden digits.
std::string LevelText(int level);

}  // namespace LevelUpService
