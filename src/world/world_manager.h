#pragma once
#include "foundation/lifecycle/manager.h"
#include "gamedata/world/world_characteristic_model.h"
#include "save/savable.h"
#include "save/save_system.h"
#include "world/world_save_data.h"

class WorldView;
struct WorldStructureDataItem;

/// Knows which world the player is in, shows it, and opens other worlds. A journey to another world is a load of its
/// own: see `EntryPoint::LoadNewWorld`.
class WorldManager final : public SingleSavableRepresentative<WorldManager, WorldSaveData>, public IManager {
public:
    // ---- the current world, which stays the same between loads
    static WorldName CurrentWorldName() { return SaveSystem::CurrentWorld(); }
    static void SetCurrentWorldName(WorldName world) { SaveSystem::SetCurrentWorld(world); }
    /// What is special about the current world: its money, its food. All empty before the design data is there.
    static const WorldCharacteristicDataItem& WorldData();
    /// The cells and territories of the current world; null when it has none.
    static const WorldStructureDataItem* GetCurrentStructureItem() { return GetStructureItem(CurrentWorldName()); }
    /// How the people of this world are dressed, see `ThemeDataModel`.
    static int ThemeId();
    /// The scenery of the current world; null before it is loaded.
    static WorldView* View();

    // ---- any world
    static const WorldStructureDataItem* GetStructureItem(WorldName world);
    /// True when the content has a map of the world, which is fetched on the journey there. Some worlds are only names
    /// so far.
    static bool HasMap(WorldName world);
    /// The worlds that the player has opened, and those visited, each in the order in which they came.
    static const std::vector<WorldName>& OpenedWorlds() { return Instance()->SaveContainer.OpenedWorlds(); }
    static const std::vector<WorldName>& VisitedWorlds() { return Instance()->SaveContainer.VisitedWorlds(); }
    /// True when the player can travel to this world.
    static bool IsWorldOpened(WorldName world);
    /// The player's level that opens a world, or -1 when unknown.
    static int GetWorldOpenLevel(WorldName world);
    static bool IsWorldAvailableByLevel(WorldName world);
    /// The price of opening a world: the materials' sids (numbers) and amounts.
    static std::vector<ScriptableIntInt> GetCostForWorldOpen(WorldName world);
    /// Opens a world for its price. False when the player cannot pay, or there is no such world.
    static bool BuyWorld(WorldName world);

    Routine Load(GameState state) override;

private:
    void AssignmentWorld();

    Ref<WorldView> _view;
};
