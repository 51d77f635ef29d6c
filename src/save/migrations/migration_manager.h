#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Brings saves of older versions into today's form before anyone reads them.
class MigrationManager final : public Representative<MigrationManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
