#pragma once
#include "engine/assets/bundle.h"

/// Collects one kind of asset from the content bundles, such as all pictures, so that they can be looked up by name or
/// id.
class BaseBundlesAssetContainer {
public:
    virtual ~BaseBundlesAssetContainer() = default;
    /// Looks through all assets of a bundle, and takes those of this container's kind.
    virtual void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) = 0;
    /// Forgets assets that have been destroyed, as when their bundle was unloaded.
    virtual void RefreshList() {}
    virtual void UnloadAssets() = 0;
};
