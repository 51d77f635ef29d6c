#pragma once
#include <algorithm>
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
    std::vector<int> OnlyInWorlds{};  // those of the quest; none for all
    ::WorldName WorldName = ::WorldName::Undefined;
    int Count = 0, Level = 0;

    bool IsWorldAvailable(int world) const { return OnlyInWorlds.empty() || std::ranges::count(OnlyInWorlds, world); }
};
