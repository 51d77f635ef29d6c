#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "gamedata/event_type.h"

struct ShopUnitDataItem;

/// The badge on what a current quest still lacks ("parts/fields/quest_mark"). Its owner asks the service below, and
/// shows or hides it.
class QuestMarker : public Component {};

namespace QuestMarkerService {

struct Params {
    int Sid = 0;                          // a kind of building
    int Fid = 0;                          // a recipe
    std::vector<EventType> EventTypes{};  // what the item stands for
    int Count = 0;                        // the building's level
};

/// The first of crafting, upgrading, buying and taking from the stock that the item stands for decides.
bool CheckOnEvent(const Params& params);
/// Whether a tab of the shop with these kinds gets a mark.
bool CheckUnitsInShop(const std::vector<ShopUnitDataItem>& units);
/// The kinds of which the player has too few for a mission, once for each mission.
std::vector<int> GetUnitsInShop();

}  // namespace QuestMarkerService
