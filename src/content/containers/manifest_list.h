#pragma once
#include <map>
#include <string>
#include <string_view>

#include "gamedata/assets_container.h"
#include "gamedata/bundles/bundle_lists.h"

/// The bundles of each manifest with their hashes, and which bundle holds what. Manifests are added one by one, not as
/// assets of the bundles that they list.
class ManifestList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.ManifestList";

    using Manifest = OrderedMap<std::string, std::string>;  // hashes by bundle

    /// Adds a manifest, unless there is one of this name already. Leaves out bundles whose names are not safe in paths.
    /// `resources` is null when the manifest has no index.
    void ReceiveAssetsFromBundle(const std::string& name, const BundleManifest& manifest,
                                 const BundlesResources* resources);
    /// Removes a manifest, so that a newer one can be added.
    void Forget(const std::string& name) { _manifests.erase(name); }
    /// Returns which bundle holds which picture, by the newest manifest that has such an index; null when none has.
    const BundlesResources* Resources() const { return _resources.Get(); }
    /// Returns a manifest's bundles; null when the manifest has not come yet.
    const Manifest* GetManifest(const std::string& name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList&) override {}
    void UnloadAssets() override { *this = {}; }

private:
    std::map<std::string, Manifest> _manifests;
    Ref<const BundlesResources> _resources;
};
