#pragma once
#include "gamedata/pairs.h"

/// Tells what the player gets for selling materials.
class MaterialPriceService {
public:
    /// The material in which it is paid, and how much of it.
    ScriptableIntInt GetPrice(int sid, int count) const;
};
