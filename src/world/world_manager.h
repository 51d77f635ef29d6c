#pragma once
#include "content/content_manager.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "gamedata/world/world_characteristic_model.h"
#include "save/save_system.h"

/// Knows the player's worlds and opens them.
class WorldManager final : public Representative<WorldManager>, public IManager {
public:
    static WorldName CurrentWorldName() { return SaveSystem::CurrentWorld(); }
    static void SetCurrentWorldName(WorldName world) { SaveSystem::SetCurrentWorld(world); }
    /// What is special about the current world: its money, its food. All empty before the design data is there.
    static const WorldCharacteristicDataItem& WorldData() {
        static const WorldCharacteristicDataItem none;
        const auto* data =
            ContentManager::LoadedBundles<GameData>().GetDataByModel<WorldCharacteristicModel>(CurrentWorldName());
        return data ? *data : none;
    }
    /// He can travel there. Worlds are not opened one by one yet.
    static bool IsWorldOpened(WorldName world) { return world == CurrentWorldName(); }
    /// How the characters of this world are dressed, see `ThemeDataModel`. All worlds have one theme yet.
    static int ThemeId() { return 1; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
