/*
 * Fetches a list of bundle sizes and then loads the bundles into `_containers`, from which
 * `LoadedBundles` hands them out. The sizes come first, since the session needs them and a server
 * that can't be reached ends the attempt early. Both steps work on the members of the current
 * instance, to which the session gets pointers.
 */
#include "tools/units_constructor/core/bundles_service.h"

#include <algorithm>
#include <limits>

#include "content/sessions/bundle_session.h"
#include "engine/core/random.h"
#include "engine/net/http.h"
#include "foundation/text/object_extensions.h"
#include "server/configuration/app_config_root.h"

namespace UnitsConstructor {

Task<bool> BundlesService::TryLoadBundlesForUnitsConstructor(Progress progress) {
    BundlesService* self = &Get();
    const bool answers = co_await self->DownloadSizeData();
    if (!answers) co_return false;
    AssetBundleProcessingSessionBase::ParamsModel params;
    params.ManifestName = AppConfigRoot::UnitsConstructorAssetManifestName;
    params.Containers = &self->_containers;
    params.SizeData = &self->_bundleNameSizeData;
    params.IncrementProgress = [self](int total, bool) {
        self->_allSize = total;
        self->_loadedSize = 0;  // another try counts anew
    };
    params.IncrementSubProgress = [self, progress](int amount) {
        self->_loadedSize += amount;
        // Stays between 0 and 1: 150 bytes loaded of 100 count as 100 / 100, and a total of 0
        // gives 0 / 1 instead of a division by zero.
        progress(float(double(std::min(self->_loadedSize, self->_allSize)) /
                       double(std::max<std::int64_t>(1, self->_allSize))));
    };
    AssetBundleSessionForUnitsConstructor session(params);
    bool isThere = co_await session.TryLoadBundles();
    // One more try with the same session before the failure is reported.
    if (!isThere) isThere = co_await session.TryLoadBundles();
    co_return isThere;
}

Task<bool> BundlesService::DownloadSizeData() {
    constexpr int Timeout = 15;  // seconds, for a small file
    // Sizes from an earlier call must not mix with those of this one.
    _bundleNameSizeData = {};
    const std::string address =
        ObjectExtensions::Append(AppConfigRoot::Get().RemoteBundleUrl(),
                                 {AppConfigRoot::UnitsConstructorAssetManifestName, "UnitsConstructorSize.zip"}) +
        fmt::format("?v={}", Random::Get().Int(0, std::numeric_limits<int>::max() - 1));  // so that no cache answers
    Log::Info("Try load {}", address);
    const HttpResult result = co_await Http::Get(address, Timeout);
    if (!result.IsOk()) {
        Log::Error("Error loading {}", address);
        // An error status, such as 404, still shows that the server can be reached, so loading
        // goes on without sizes. Only a network error returns false.
        co_return !result.IsNetworkError;
    }
    try {
        FromJson(result.Body, _bundleNameSizeData);
    } catch (const JsonError& e) {
        // Unreadable sizes are logged but don't stop the loading, since the server did answer.
        Log::Error("{}: {}", address, e.what());
    }
    co_return true;
}

}  // namespace UnitsConstructor
