#pragma once
#include <vector>

#include "gamedata/pairs.h"

class EventData;
class SaveObject;

/// Pays a gift whatever room the stock has, and publishes `news`. `record` says by now that the gift is taken; it is
/// stored together with the stock, so that no kill loses the gift or pays it twice.
void PayGift(SaveObject& record, std::vector<ScriptableIntInt> gift, const EventData& news);
