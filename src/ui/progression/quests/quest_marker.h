#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "gamedata/event_type.h"

struct ShopUnitDataItem;

/// The badge on things that a current quest still needs ("parts/fields/quest_mark"). Its owner asks
/// `QuestMarkerService` whether to show it.
class QuestMarker : public Component {};

namespace QuestMarkerService {

struct Params {
    int Sid = 0;                          // a kind of building
    int Fid = 0;                          // a recipe
    std::vector<EventType> EventTypes{};  // what the player can do with the item
    int Count = 0;                        // the building's level
};

/// Whether an item gets the quest badge. If the player can do several things with it, the first of crafting, upgrading,
/// buying and taking from the stock decides.
bool CheckOnEvent(const Params& params);
/// Whether a tab of the shop with these kinds of building gets the quest badge.
bool CheckUnitsInShop(const std::vector<ShopUnitDataItem>& units);
/// The kinds of building of which the player has too few for a mission, once for each mission.
std::vector<int> GetUnitsInShop();

}  // namespace QuestMarkerService
