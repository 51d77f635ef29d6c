/*
 * Runs a queue of bundle requests, several at once, and keeps the loaded bundles in order of
 * arrival until the caller takes them. Each finished request starts the next ones, until the queue
 * is empty or a bundle fails to come. The first failure closes what has arrived and stops new
 * requests, while those under way run to their end and drop their results.
 */
#include "content/sessions/bundles_receiver.h"

#include <utility>

#include "content/loaded_content.h"
#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"

AssetBundlesReceiver::AssetBundlesReceiver(std::vector<BundleRequest> bundles, Arrival arrival)
    : _waiting(bundles.begin(), bundles.end()), _arrival(std::move(arrival)) {
    StartNext();
}

AssetBundlesReceiver::~AssetBundlesReceiver() {
    // Stops the routines before closing the bundles, since they use this object and could still
    // add a bundle.
    StopAll();
    CloseAll();
}

void AssetBundlesReceiver::StartNext() {
    while (!_isFailed && !_waiting.empty() && _requests <= SimultaneousLoadCount) {
        ++_requests;
        BundleRequest next = std::move(_waiting.front());
        _waiting.pop_front();
        Start(LoadBundle(std::move(next)));
    }
}

Routine AssetBundlesReceiver::LoadBundle(BundleRequest request) {
    if (_arrival) request.Arriving = [this, name = request.Name](std::int64_t bytes) { _arrival(name, bytes, false); };
    BundleResult result;
    try {
        result = co_await BundleCache::Load(request);
        if (result.IsNetworkError || result.IsHttpError) Log::Error("{}", result.Error);
    } catch (const std::exception& e) {
        // After an exception the result keeps its initial values and passes through the same
        // checks as any other.
        Log::Error("{}", e.what());
    }
    --_requests;
    if (result.IsAnotherVersion) _hasMetAnotherVersion = true;
    if (result.IsStorageError) LoadedContent::Get().IsOutOfSpace = true;
    if (!result.IsThere) {
        Fail(request.Address);
    } else if (_isFailed) {
        if (result.Bundle) result.Bundle->Unload(Bundle::With::Assets);
    } else {
        if (result.Bundle) _loadedBundles.push_back(result.Bundle);
        if (_arrival) _arrival(request.Name, result.DownloadedBytes, true);
        StartNext();
    }
}

void AssetBundlesReceiver::Fail(const std::string& address) {
    CloudServicesManager::CrashReport.DoubleLog("Bundle on URL: " + address + " is NULL");
    _isFailed = true;
    CloseAll();
}

void AssetBundlesReceiver::CloseAll() {
    // Empties the list as it closes the bundles, so a second call, as from the destructor after a
    // failure, finds nothing to unload.
    for (const auto& bundle : std::exchange(_loadedBundles, {}))
        if (bundle && Assets::Exists()) bundle->Unload(Bundle::With::Assets);
}
