#pragma once
#include <functional>

#include "content/loaded_content.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

/// Brings the pictures, animations and design data that the tool shows, which have a manifest of their own. They are
/// all unpacked at once: the tool looks things up without loading them.
class BundlesService : public Current<BundlesService> {
public:
    using Progress = std::function<void(float part)>;  // 0 to 1

    /// Answers whether everything is there. It may be called again.
    static Task<bool> TryLoadBundlesForUnitsConstructor(Progress progress);

    template <class T>
    static T& LoadedBundles() {
        return Get()._containers.Get<T>();
    }

private:
    /// False when the content server does not answer: then the rest need not be tried.
    Task<bool> DownloadSizeData();

    AssetContainers _containers{"RuntimeModels/BundleGroupsUnitsConstructor"};
    BundleNameSizeData _bundleNameSizeData;
    std::int64_t _allSize = 0, _loadedSize = 0;
};

}  // namespace UnitsConstructor
