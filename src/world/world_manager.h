#pragma once
#include "foundation/lifecycle/manager.h"
#include "gamedata/world/world_characteristic_model.h"
#include "save/savable.h"
#include "save/save_system.h"
#include "world/world_save_data.h"

class WorldView;
struct WorldStructureDataItem;

/// Knows which world the player is in, shows it, and opens other worlds. A journey is a load of its own: see
/// `EntryPoint::LoadNewWorld`.
class WorldManager final : public SingleSavableRepresentative<WorldManager, WorldSaveData>, public IManager {
public:
    // ---- the current world, which stays the same between loads
    static WorldName CurrentWorldName() { return SaveSystem::CurrentWorld(); }
    static void SetCurrentWorldName(WorldName world) { SaveSystem::SetCurrentWorld(world); }
    /// What is special about it: its money, its food. All empty before the design data is there.
    static const WorldCharacteristicDataItem& WorldData();
    /// Its cells and territories; null when it has none.
    static const WorldStructureDataItem* GetCurrentStructureItem() { return GetStructureItem(CurrentWorldName()); }
    /// How the people of this world are dressed, see `ThemeDataModel`.
    static int ThemeId();
    /// What is seen of it; null before it is there.
    static WorldView* View();

    // ---- any world
    static const WorldStructureDataItem* GetStructureItem(WorldName world);
    /// The content has its ground, which comes with the journey there. Some worlds are only names so far.
    static bool HasMap(WorldName world);
    /// In the order in which they came.
    static const std::vector<WorldName>& OpenedWorlds() { return Instance()->SaveContainer.OpenedWorlds(); }
    static const std::vector<WorldName>& VisitedWorlds() { return Instance()->SaveContainer.VisitedWorlds(); }
    /// The player can travel there.
    static bool IsWorldOpened(WorldName world);
    /// The player's level from which on it can be opened, or -1.
    static int GetWorldOpenLevel(WorldName world);
    static bool IsWorldAvailableByLevel(WorldName world);
    /// Sids and amounts.
    static std::vector<ScriptableIntInt> GetCostForWorldOpen(WorldName world);
    /// Opens it for its price. False when that is too much for the player.
    static bool BuyWorld(WorldName world);

    Routine Load(GameState state) override;

private:
    void AssignmentWorld();

    Ref<WorldView> _view;
};
