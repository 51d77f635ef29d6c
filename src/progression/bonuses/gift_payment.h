#pragma once
#include <vector>

#include "gamedata/pairs.h"

class EventData;
class SaveObject;

/// Pays a gift even if the stock is full, and publishes the event `news`. The caller has marked the gift as taken in
/// `record`, which is stored together with the stock: a game that is killed neither loses the gift nor pays it twice.
void PayGift(SaveObject& record, std::vector<ScriptableIntInt> gift, const EventData& news);
