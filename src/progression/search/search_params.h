#pragma once
#include <vector>

#include "gamedata/event_type.h"
#include "gamedata/world_name.h"

/// What a search is for.
struct SearchParams {
    ::EventType EventType = ::EventType::None;  // chooses the steps
    std::vector<int> Storage{};                 // sids of materials, or of kinds of buildings
    std::vector<int> Ids{};                     // of single buildings, or the sids of scouts
    std::vector<int> Crafting{};                // recipes
    std::vector<int> Annex{};
    ::WorldName WorldName = ::WorldName::Undefined;
    int Count = 0, Level = 0;
    int Missing = 1;  // how many of `Count` the player still lacks
};
