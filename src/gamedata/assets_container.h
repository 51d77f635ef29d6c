#pragma once
#include "engine/assets/bundle.h"

/// Keeps one kind of asset out of the content bundles, such as all pictures, for look-ups by name or id.
class BaseBundlesAssetContainer {
public:
    virtual ~BaseBundlesAssetContainer() = default;
    /// Takes the assets that this container keeps out of all that one bundle has.
    virtual void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) = 0;
    /// Forgets assets that have been destroyed, as when their bundle was unloaded.
    virtual void RefreshList() {}
    virtual void UnloadAssets() = 0;
};
