#pragma once
#include "engine/assets/bundle.h"

/// Keeps one kind of what content bundles bring, for look-ups by name or id.
class BaseBundlesAssetContainer {
public:
    virtual ~BaseBundlesAssetContainer() = default;
    /// Takes the assets of its kind out of all that one bundle has.
    virtual void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) = 0;
    /// Forgets what has been destroyed meanwhile.
    virtual void RefreshList() {}
    virtual void UnloadAssets() = 0;
};
