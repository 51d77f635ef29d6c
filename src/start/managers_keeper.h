#pragma once
#include <string>
#include <vector>

#include "foundation/lifecycle/manager_type.h"

/// All managers of the game. They are created and loaded in the order of these lists, because each may use those before
/// it.
struct ManagersKeeper {
    using Types = std::vector<const ManagerType*>;

    /// What the loading screen and the first texts need.
    static const Types PreloadManagerTypes;
    /// What has to be there before the game talks to its server.
    static const Types ServerManagerTypes;
    /// What belongs to the player in all worlds.
    static const Types UserManagerTypes;
    /// What belongs to the world that the player is in, and what looks at all of it.
    static const Types WorldManagerTypes;

    /// Their records never leave the device.
    static const Types IgnoreToSendToServerManagerTypes;
    /// All whose records may be sent.
    static Types GetAllManagers();
    /// Under which keys these are stored, whether they are there or not: `SaveKeys` tells the player's from those of
    /// each world.
    static std::vector<std::string> RecordKeys();
};
