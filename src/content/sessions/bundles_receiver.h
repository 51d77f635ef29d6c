#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/assets/bundle_cache.h"

/// Fetches several bundles at a time, from the cache, the application's folder or the content server. When one does not
/// come, the whole receiver has failed. It owns the bundles until they are taken: its destruction closes those that are
/// left and stops those under way.
class AssetBundlesReceiver : public RoutineHost {
public:
    static constexpr int SimultaneousLoadCount = 10;

    /// Called with how much of a bundle has come, and when it is there.
    using Arrival = std::function<void(const std::string& name, std::int64_t bytes, bool isThere)>;
    AssetBundlesReceiver(std::vector<BundleRequest> bundles, Arrival arrival);
    ~AssetBundlesReceiver() override;

    bool IsDownloadingComplete() const { return !_isFailed && _requests == 0 && _waiting.empty(); }
    bool IsFailed() const { return _isFailed; }
    /// True when a bundle is gone from the server, or came in another version than its manifest names.
    bool HasMetAnotherVersion() const { return _hasMetAnotherVersion; }

    /// Returns the next bundle in the order of arrival, or null.
    Bundle* First() const { return _loadedBundles.empty() ? nullptr : _loadedBundles.front().Get(); }
    /// Makes the caller the owner of the bundle that `First` answers.
    void TakeFirst() { _loadedBundles.pop_front(); }

private:
    void StartNext();
    Routine LoadBundle(BundleRequest request);
    void Fail(const std::string& address);
    void CloseAll();

    std::deque<BundleRequest> _waiting;
    Arrival _arrival;
    int _requests = 0;  // requests under way
    bool _isFailed = false, _hasMetAnotherVersion = false;
    std::deque<Ref<Bundle>> _loadedBundles;
};
