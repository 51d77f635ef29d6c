#pragma once
#include "gamedata/pairs.h"

/// Tells what the player gets for selling materials.
class MaterialPriceService {
public:
    /// The price for selling a material: the currency in which it is paid, and the amount.
    ScriptableIntInt GetPrice(int sid, int count) const;
};
