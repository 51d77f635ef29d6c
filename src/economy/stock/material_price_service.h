#pragma once
#include "gamedata/pairs.h"

class MaterialPriceService {
public:
    /// What the player gets for selling a material: the currency and the amount.
    ScriptableIntInt GetPrice(int sid, int count) const;
};
