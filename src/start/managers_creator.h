#pragma once
#include "gamedata/world_name.h"
#include "start/managers_keeper.h"

/// Brings managers up one after another: each is created, gets its save record and is loaded before the next. A failure
/// ends the load. The managers live as long as the entry point, on which all this runs.
namespace ManagersCreator {

/// Creates and loads the managers of these types, except those that exist already.
Routine AddManagers(Managers& usedManagers, const ManagersKeeper::Types& types, GameState state);
Routine ReloadManager(Managers& currentManagers, const ManagerType& type, bool needUnload, GameState state);
/// Unloads all managers, the last one first, then loads them again in the order of their creation. `world` becomes the
/// current one once the managers of the old world are unloaded, as they write their records under its name.
Routine ReloadManagers(Managers& currentManagers, GameState state, WorldName world);

}  // namespace ManagersCreator
