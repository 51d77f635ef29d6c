#pragma once
#include <map>
#include <string>
#include <string_view>

#include "gamedata/assets_container.h"

/// The bundles of each manifest with their hashes. Manifests come by themselves, not among a bundle's assets.
class ManifestList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.ManifestList";

    using Manifest = OrderedMap<std::string, std::string>;  // hashes by bundle

    /// The first one of a name stays. Bundles whose names could be anything but a name are left out.
    void ReceiveAssetsFromBundle(const std::string& name, const BundleManifest& manifest);
    /// Makes room for a newer one.
    void Forget(const std::string& name) { _manifests.erase(name); }
    /// Null when it has not come yet.
    const Manifest* GetManifest(const std::string& name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList&) override {}
    void UnloadAssets() override { _manifests.clear(); }

private:
    std::map<std::string, Manifest> _manifests;
};
