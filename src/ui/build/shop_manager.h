#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

struct ShopUnitDataItem;
struct UnitInstance;

/// Knows what the building shop sells, and what is still locked.
// TODO: shop: its items, their order and their locks.
class ShopManager final : public Representative<ShopManager>, public IManager {
public:
    /// Price and conditions of the player's next building of that kind; null when the shop names none.
    static const UnitInstance* GetShopUnitDataInstance(const ShopUnitDataItem& item, bool isNeedIgnoreFoundations);

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
