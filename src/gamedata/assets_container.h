#pragma once
#include "engine/assets/bundle.h"

/// Collects one kind of asset from the content bundles, such as pictures, to look them up by name or id.
class BaseBundlesAssetContainer {
public:
    virtual ~BaseBundlesAssetContainer() = default;
    /// Takes the assets of this container's kind from a bundle.
    virtual void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) = 0;
    /// Forgets assets that have been destroyed, as when their bundle was unloaded.
    virtual void RefreshList() {}
    virtual void UnloadAssets() = 0;
};
