#pragma once
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Brings saves of older versions into today's form before anyone reads them.
class MigrationManager final : public Representative<MigrationManager>, public IManager {
public:
    /// Notes which version of the application has written the save: "16.0.1", without what follows a "-".
    static void SetVersion(std::string_view version);

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    Subscription _afterLoad = 0;
};
