#pragma once
#include <map>
#include <string>
#include <string_view>

#include "gamedata/assets_container.h"
#include "gamedata/bundles/bundle_lists.h"

/// The bundles of each manifest with their hashes, and which of them holds what. Manifests come by themselves, not
/// among a bundle's assets.
class ManifestList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.ManifestList";

    using Manifest = OrderedMap<std::string, std::string>;  // hashes by bundle

    /// The first one of a name stays. Bundles whose names could be anything but a name are left out. Null resources:
    /// the manifest has no index of its own.
    void ReceiveAssetsFromBundle(const std::string& name, const BundleManifest& manifest,
                                 const BundlesResources* resources);
    /// Makes room for a newer one.
    void Forget(const std::string& name) { _manifests.erase(name); }
    /// Which bundle holds which picture, by the newest manifest that tells. Null when none does.
    const BundlesResources* Resources() const { return _resources.Get(); }
    /// Null when it has not come yet.
    const Manifest* GetManifest(const std::string& name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList&) override {}
    void UnloadAssets() override { *this = {}; }

private:
    std::map<std::string, Manifest> _manifests;
    Ref<const BundlesResources> _resources;
};
