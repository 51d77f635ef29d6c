#pragma once
#include <functional>

#include "content/loaded_content.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

/// Loads the units constructor's pictures, animations and design data, which have a manifest of their own. Unpacks them
/// all at once, since the tool looks things up without loading them.
class BundlesService : public Current<BundlesService> {
public:
    using Progress = std::function<void(float part)>;  // 0 to 1

    /// Loads everything that the units constructor shows. Returns false after a failure, and may then be called again.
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
