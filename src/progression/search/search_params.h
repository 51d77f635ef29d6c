#pragma once
#include <vector>

#include "gamedata/event_type.h"
#include "gamedata/world_name.h"

/// What the player is looking for when they tap a "Find" button.
struct SearchParams {
    ::EventType EventType = ::EventType::None;  // chooses the steps of the search
    std::vector<int> Storage{};                 // sids of materials, or of kinds of buildings
    std::vector<int> Ids{};                     // ids of single buildings, or the sids of scouts
    std::vector<int> Crafting{};                // recipes
    std::vector<int> Annex{};
    ::WorldName WorldName = ::WorldName::Undefined;
    int Count = 0, Level = 0;
    int Missing = 1;  // how many of `Count` the player still lacks
};
