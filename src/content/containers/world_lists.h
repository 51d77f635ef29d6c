#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "gamedata/assets_container.h"
#include "gamedata/world/world_structure_model.h"

/// The ground of each world: cells and territories.
class WorldReceiver final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.WorldReceiver";

    /// Returns the ground of a world by its number; null when there is none. Opens the ground's bundle at the first
    /// call. The ground stays loaded until the player leaves the world.
    const WorldStructureDataItem* operator[](int world);

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _collection.clear(); }

private:
    const WorldStructureDataItem* Find(int world) const;
    std::unordered_map<int, Ref<const WorldStructureModel>> _collection;
};

/// The template that shows each world: its ground, clouds and sounds.
class WorldViewList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.WorldViewList";

    /// Returns the name of the world's template, for `Templates::Create`; null when the world has none.
    const std::string* GetWorldPrefab(int world);

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _worldViews.clear(); }

private:
    const std::string* Find(int world) const;
    std::unordered_map<int, std::string> _worldViews;
};
