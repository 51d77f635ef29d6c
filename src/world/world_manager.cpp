/*
 * Shows the player's current world and opens further ones. On a load, the world is entered in the
 * save record as opened and visited, its scenery replaces the old one, and follow-up work is
 * subscribed to the moment when the world has loaded. The questions about other worlds are
 * answered from design data, content lists and that same save record. Buying a world ties these
 * together: it checks the design data, takes the price from the stock, then writes the record.
 */
#include "world/world_manager.h"

#include <fmt/format.h>

#include "content/containers/manifest_list.h"
#include "content/containers/world_lists.h"
#include "content/content_manager.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/scene/template.h"
#include "engine/store/store.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/world/world_characteristic_model.h"
#include "gamedata/world_name.h"
#include "server/configuration/app_config_root.h"
#include "start/entry_point.h"
#include "units/units_manager.h"
#include "world/map_system.h"
#include "world/view/world_view.h"

namespace {
// Logs a world without design data and returns null, so callers must check the result.
const WorldCharacteristicDataItem* FindData(WorldName world) {
    const auto* data = PointerHelper::LoadData<WorldCharacteristicModel>(world);
    if (!data) Log::Error("Not found world {}", NameOf(world));
    return data;
}
}  // namespace

// ---- the current world

const WorldCharacteristicDataItem& WorldManager::WorldData() {
    return AdminDataHelper::WorldData();
}
int WorldManager::ThemeId() {
    return WorldData().ThemeId;
}

// Null also when the current world has no scenery of its own, not just before the manager exists.
WorldView* WorldManager::View() {
    return Instance() ? Instance()->_view.Get() : nullptr;
}

Routine WorldManager::Load(GameState state) {
    Initialize(this);
    AssignmentWorld();
    const WorldName world = CurrentWorldName();
    Store::Get().SetInt("lastVisitedWorld", int(world));
    // Counts the world that the player stands in as opened, even if it was never bought. Adding it
    // again on later loads changes nothing.
    SaveContainer.AddOpenedWorld(world);
    // The buildings that stand in a new world from the start belong to the player from now on, so they are saved.
    if (SaveContainer.AddVisitedWorld(world))
        PlayState::OnWorldLoaded().Subscribe(UnitsManager::RegisterAllUnitsForSave);
    if (state == GameState::TransitToNewWorld) PlayState::OnWorldLoaded().Subscribe(EntryPoint::ForceSyncToServer);
    co_return;
}

void WorldManager::AssignmentWorld() {
    if (_view) _view->GetObject().Destroy();
    // Cleared before the lookup, so that View() gives null rather than the destroyed scenery when
    // the new world has none.
    _view = nullptr;
    const std::string* view = ContentManager::LoadedBundles<WorldViewList>().GetWorldPrefab(int(CurrentWorldName()));
    if (view)
        _view = Templates::Get().Create<WorldView>(*view, &MapSystem::Preview());
    else
        Log::Error("there is no view of the world {}", NameOf(CurrentWorldName()));
    // Runs even when no scenery was found, so the map itself does not depend on it.
    MapSystem::Initialize();
    MapSystem::EnableSound(false);
}

// ---- any world

const WorldStructureDataItem* WorldManager::GetStructureItem(WorldName world) {
    return ContentManager::LoadedBundles<WorldReceiver>()[int(world)];
}

bool WorldManager::HasMap(WorldName world) {
    const auto* art = ContentManager::LoadedBundles<ManifestList>().GetManifest(AppConfigRoot::ArtAssetManifestName);
    // The manifest lists a map under the world's number: world 3 is looked up as "3_(wr)".
    return art && art->Contains(fmt::format("{}_(wr)", int(world)));
}

bool WorldManager::IsWorldOpened(WorldName world) {
    // Without a manager there is no save record to ask, so the world counts as closed.
    if (!Instance()) return false;
    const auto& opened = Instance()->SaveContainer.OpenedWorlds();
    return std::ranges::find(opened, world) != opened.end();
}

int WorldManager::GetWorldOpenLevel(WorldName world) {
    const auto* data = FindData(world);
    if (!data) return -1;
    // The level is found in two steps: the world's data names an update record, and that record
    // holds the level.
    const std::string& id = data->Update.Admin;
    if (const auto* update = ContentManager::LoadedBundles<GameData>().GetDataByModel<UpdateDataModel>(id))
        return update->Level;
    Log::Error("Not found update data for {}", id);
    return -1;
}

bool WorldManager::IsWorldAvailableByLevel(WorldName world) {
    return world != WorldName::Undefined && UserManager::UserLevel() >= GetWorldOpenLevel(world);
}

std::vector<ScriptableIntInt> WorldManager::GetCostForWorldOpen(WorldName world) {
    const auto* data = FindData(world);
    // An empty list can mean a world without a price or an unknown world; the caller cannot tell
    // which from the list alone.
    return data ? data->Require : std::vector<ScriptableIntInt>();
}

bool WorldManager::BuyWorld(WorldName world) {
    // A world that is open already counts as bought and is not charged for again.
    if (IsWorldOpened(world)) return true;
    // Refuses a world that does not exist: it has no price, and would be opened for nothing.
    if (!Instance() || !FindData(world)) return false;
    // Payment comes before the record is changed, so a refused payment leaves the world closed.
    if (!StockManager::Transaction().Remove({.Materials = GetCostForWorldOpen(world)})) return false;
    Instance()->SaveContainer.AddOpenedWorld(world);
    // Sent after the world is recorded, so listeners that ask IsWorldOpened already get true.
    EventListener::OnDataUpdate(SimpleEventData(EventType::UnlockLand, int(world)));
    return true;
}
