#pragma once
#include <string>
#include <vector>

#include "foundation/lifecycle/manager_type.h"

/// All managers of the game, in the order in which they are created and loaded, because each may use those before it.
struct ManagersKeeper {
    using Types = std::vector<const ManagerType*>;

    /// The managers that the loading screen and the first texts need.
    static const Types PreloadManagerTypes;
    /// The managers that must exist before the game talks to its server.
    static const Types ServerManagerTypes;
    /// The managers of what belongs to the player in all worlds.
    static const Types UserManagerTypes;
    /// The managers of what belongs to the current world, and those that look at everything in it.
    static const Types WorldManagerTypes;

    /// The managers whose records never leave the device.
    static const Types IgnoreToSendToServerManagerTypes;
    /// Returns all managers whose records may be sent to the server.
    static Types GetAllManagers();
    /// The keys of all records that may be sent to the server, whether they exist or not. `SaveKeys` tells the player's
    /// keys from those of each world.
    static std::vector<std::string> RecordKeys();
};
