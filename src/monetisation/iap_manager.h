#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Sells the store's products and pays out what was bought.
// TODO: purchases: the store's products, buying and paying out.
class IapManager final : public Representative<IapManager>, public IManager {
public:
    /// The store has answered with its products.
    static bool IsInitialized() { return Instance(); }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
