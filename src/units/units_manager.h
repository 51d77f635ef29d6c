#pragma once
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "units/unit_base.h"

/// Finds units of the current world. There are none yet.
struct GetManyService {
    std::vector<UnitBase*> All() const { return {}; }
    std::vector<UnitBase*> BySid(int /*sid*/) const { return {}; }
    std::vector<UnitBase*> ByZoneState(int /*sid*/, bool /*isOnOpenZone*/) const { return {}; }
};

/// Keeps all buildings of the current world.
class UnitsManager final : public Representative<UnitsManager>, public IManager {
public:
    static constexpr GetManyService GetMany{};

    /// Buildings that the player has put away, or was given, and can place.
    static std::vector<const UnitData*> GetStockUnits() { return {}; }
    static void PushToStock(UnitData /*record*/) {}

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
