#pragma once
#include <functional>

#include "content/loaded_content.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

/// Loads the pictures, animations and design data that the units constructor shows, which have a manifest of their own.
/// They are all unpacked at once: the tool looks things up without loading them.
class BundlesService : public Current<BundlesService> {
public:
    using Progress = std::function<void(float part)>;  // 0 to 1

    /// Loads everything that the units constructor shows, and returns whether it is all there. It may be called again
    /// after a failure.
    static Task<bool> TryLoadBundlesForUnitsConstructor(Progress progress);

    template <class T>
    static T& LoadedBundles() {
        return Get()._containers.Get<T>();
    }

private:
    /// Downloads the sizes of the bundles. False when the content server does not answer: then the rest need not be
    /// tried.
    Task<bool> DownloadSizeData();

    AssetContainers _containers{"RuntimeModels/BundleGroupsUnitsConstructor"};
    BundleNameSizeData _bundleNameSizeData;
    std::int64_t _allSize = 0, _loadedSize = 0;
};

}  // namespace UnitsConstructor
