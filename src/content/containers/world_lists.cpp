/*
 * Two caches that fill on demand. A lookup searches its map first; on a miss it has ContentManager
 * unpack the delayed bundle that holds the asset, which calls ReceiveAssetsFromBundle on the
 * containers meant for that bundle, and then it searches again. The unpacking ends within the
 * call, so the second search sees its result.
 */
#include "content/containers/world_lists.h"

#include <fmt/format.h>

#include "content/containers/content_assets.h"
#include "content/content_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "gamedata/world/world_characteristic_model.h"

// ---- the ground

void WorldReceiver::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    for (const auto& asset : assets) {
        auto* world = dynamic_cast<const WorldStructureModel*>(asset.Get());
        if (!world) continue;
        const int id = world->GetItem()->Id;
        // Find is also null for an entry whose reference is empty, so such an entry is replaced,
        // while one that still has its model is kept.
        if (!Find(id)) _collection[id] = world;
        CloudServicesManager::CrashReport.DoubleLog(fmt::format("Received world structure {}", id));
    }
}

const WorldStructureDataItem* WorldReceiver::Find(int world) const {
    const auto found = _collection.find(world);
    return found != _collection.end() && found->second ? found->second->GetItem() : nullptr;
}

const WorldStructureDataItem* WorldReceiver::operator[](int world) {
    if (const auto* known = Find(world)) return known;
    // For world 3 this is "3_(WR)_WorldStructureModel", the name of an asset. The pattern in the
    // next call is for the names of bundles, and its brackets are escaped because they would
    // otherwise form a group.
    const std::string resource = fmt::format("{}_(WR)_WorldStructureModel", world);
    ContentManager::LoadResourcesFromDelayedBundlesPool(resource, Pattern(R"(\(wr\))"));
    const auto* loaded = Find(world);
    if (!loaded) {
        CloudServicesManager::CrashReport.Log("Cannot load resource " + resource);
        for (const auto& [id, model] : _collection) CloudServicesManager::CrashReport.Log(std::to_string(id));
    }
    return loaded;
}

// ---- the views

void WorldViewList::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    const GameData& data = ContentManager::LoadedBundles<GameData>();
    // Views are tied to worlds through the design data, so that data must be loaded before a
    // bundle with views is unpacked; without it this call stores nothing.
    const auto* worlds = data.GetModel<WorldCharacteristicModel>();
    if (!worlds) return;
    for (const WorldCharacteristicDataItem& world : worlds->GetList()) {
        // Finds a world's view by the number in the view's name: that of the first world on the list of the content
        // update that opens the world.
        const auto* update = data.GetDataByModel<UpdateDataModel>(world.Update.Admin);
        if (!update || update->Lands.empty()) continue;
        // If the first land is 4, the view is the first template with "4_(wv)" in its asset name,
        // and it is stored under 4. Worlds with the same update lead to the same key, for which
        // try_emplace keeps the first entry.
        const std::string name = fmt::format("{}_(wv)", update->Lands.front());
        for (const auto& asset : assets) {
            auto* view = dynamic_cast<const SceneTemplate*>(asset.Get());
            if (!view || view->AssetName().find(name) == std::string::npos) continue;
            _worldViews.try_emplace(update->Lands.front(), view->TemplateName());
            break;
        }
    }
}

const std::string* WorldViewList::Find(int world) const {
    const auto found = _worldViews.find(world);
    return found == _worldViews.end() ? nullptr : &found->second;
}

const std::string* WorldViewList::GetWorldPrefab(int world) {
    if (const std::string* known = Find(world)) return known;
    // For world 4 the index is asked for "wv_(4)", whereas ReceiveAssetsFromBundle looks for
    // "4_(wv)" in the names of the assets.
    ContentManager::LoadResourcesFromDelayedBundlesPool(fmt::format("wv_({})", world), Pattern("^wv"));
    return Find(world);
}
