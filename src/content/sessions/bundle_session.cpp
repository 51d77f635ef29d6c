/*
 * Brings the bundles of one manifest into memory, or only onto the device, in an attempt that can
 * be repeated. TryLoadBundles first gets the manifest when none is held or the held one is
 * outdated. LoadNeeded then picks the bundles, fetches them through an AssetBundlesReceiver and
 * passes their assets to the containers. Failures travel as exceptions up to TryLoadBundles, which
 * logs them and answers false. Between attempts, _isManifestOutdated and the list of taken bundles
 * in LoadedContent remember what to fetch anew and what to skip. The session classes at the end
 * decide which bundles count as needed.
 */
#include "content/sessions/bundle_session.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <utility>

#include "content/content_manager.h"
#include "content/sessions/bundles_receiver.h"
#include "engine/store/store.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/scene/coroutine_hosts.h"
#include "foundation/text/object_extensions.h"
#include "foundation/text/string_extension.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "server/reachability/internet_reachability_manager.h"

namespace {

bool IsTaken(const std::string& bundleName) {
    const auto& taken = LoadedContent::Get().DownloadedBundles;
    return std::ranges::find(taken, bundleName) != taken.end();
}
bool IsOnDevice(const std::string& bundleName, const std::string& hash) {
    const auto hashes = BundleCache::Get().Hashes(bundleName);
    return std::ranges::find(hashes, hash) != hashes.end();
}

/// Closes a bundle, but not its assets, after a few seconds: code that has just got them may still need it open.
Routine CloseLater(Ref<Bundle> bundle) {
    co_await Seconds(5);
    // The bundle may have been destroyed during the wait, so the reference is checked only now.
    if (bundle) bundle->Unload(Bundle::With::NoAssets);
}

}  // namespace

Task<bool> AssetBundleProcessingSessionBase::TryLoadBundles() {
    try {
        if (_isManifestOutdated || !_params.Containers->Get<ManifestList>().GetManifest(_params.ManifestName))
            co_await TryLoadManifest();
        co_await LoadNeeded();
        co_return true;
    } catch (const std::exception& e) {
        Log::Error("{}: {}", _params.ManifestName, e.what());
    }
    co_return false;
}

Routine AssetBundleProcessingSessionBase::EndOf(AssetBundlesReceiver* receiver) {
    const auto hasEnded = [receiver] { return receiver->IsDownloadingComplete() || receiver->IsFailed(); };
    co_await Until(hasEnded);
    // Sets the mark before the throw, so that the next attempt starts with a new manifest instead
    // of asking again by the old one.
    if (receiver->HasMetAnotherVersion()) _isManifestOutdated = true;
    if (receiver->IsFailed()) throw std::runtime_error("bundles are missing");
}

// ---- the manifest

unsigned AssetBundleProcessingSessionBase::GetBundlesVersion() {
    return ContentManager::CheckAssetBundlesVersion(_params.ManifestName);
}

Routine AssetBundleProcessingSessionBase::TryLoadManifest() {
    const std::string& name = _params.ManifestName;
    BundleCache& cache = BundleCache::Get();
    if (_isManifestOutdated) LoadedContent::Get().ManifestVersions.erase(name);
    const unsigned version = GetBundlesVersion();  // from version 2 on, the manifest comes from the server
    BundleRequest request{name, GetBundleUrl(name), {}, version};
    const std::vector<unsigned> cached = cache.Versions(name);
    // Offline players get the last version in the cache's list. With 3 and 4 cached and 5 wanted,
    // the request is for 4, and the loop at the end deletes only 3, because it compares with the
    // request's version.
    if (IsForPlayers() && !InternetReachabilityManager::IsOnline() && !cached.empty()) request.Version = cached.back();

    AssetBundlesReceiver receiver({request}, {});
    co_await EndOf(&receiver);
    const Ref<Bundle> bundle = receiver.First();
    const auto* manifest = bundle->Load<BundleManifest>("BundleManifest");
    if (!manifest) {
        // Removes the unreadable copy, so that the next attempt does not get it from the cache
        // again. The receiver still owns the bundle and closes it when the exception leaves this
        // method.
        cache.DeleteVersion(name, request.Version);
        throw std::runtime_error("the manifest cannot be read");
    }
    ManifestList& manifests = _params.Containers->Get<ManifestList>();
    // The mark is cleared only here, after the new manifest could be read: an attempt that fails
    // earlier leaves it set, and the next one fetches the manifest again.
    if (std::exchange(_isManifestOutdated, false)) manifests.Forget(name);
    manifests.ReceiveAssetsFromBundle(name, *manifest, bundle->Load<BundlesResources>("BundlesResources"));
    // Takes the bundle from the receiver first, since its destructor would unload the bundle
    // together with the assets just handed to the list.
    receiver.TakeFirst();
    bundle->Unload(Bundle::With::NoAssets);
    // Deletes the older manifests only now that the new one could be read, since the game may need them until then.
    for (const unsigned old : cached)
        if (old != request.Version) cache.DeleteVersion(name, old);
}

// ---- the manifest's bundles

const BundleGroupData* AssetBundleProcessingSessionBase::GroupOf(std::string_view bundleName) const {
    return _params.Containers->Groups().FirstFor(bundleName);
}

std::vector<BundleRequest> AssetBundleProcessingSessionBase::GetNeededBundles() const {
    std::vector<BundleRequest> needed;
    // A session for later compares hashes with the cache, so a bundle whose content has changed is
    // fetched again. The others go by name, so a bundle that an earlier attempt handed over is
    // skipped. The manifest is used without a check for null, so it must have been loaded before.
    for (const auto& [name, hash] : *_params.Containers->Get<ManifestList>().GetManifest(_params.ManifestName))
        if (IsNeeded(name) && !(IsForLater() ? IsOnDevice(name, hash) : IsTaken(name)))
            needed.push_back({.Name = name, .Address = GetBundleUrl(name), .Hash = hash, .IsForLater = IsForLater()});
    return needed;
}

bool AssetBundleProcessingSessionBase::IsLocal(const std::string& bundleName) const {
    return IsForPlayers() && ContentManager::IsFirstLoad() &&
           (bundleName == _params.ManifestName || IsInFirstSet(LoadedContent::Get().Containers.Groups(), bundleName));
}

std::string AssetBundleProcessingSessionBase::GetBundleUrl(const std::string& bundleName) const {
    const AppConfigRoot& config = AppConfigRoot::Get();
    return IsLocal(bundleName)
               ? ObjectExtensions::Append(config.LocalBundleUrl(), {_params.ManifestName, bundleName})
               : ObjectExtensions::Append(config.RemoteBundleUrl(), {_params.ManifestName, bundleName + ".zip"});
}

void AssetBundleProcessingSessionBase::LogArrival(const std::string& bundleName, std::int64_t downloadedBytes) const {
    if (!AppConfigRoot::Get().BuildProfile.IsLogEnable()) return;
    CloudServicesManager::CrashReport.DoubleLog(
        downloadedBytes == 0 ? "Loaded from cache - " + bundleName
                             : fmt::format("Downloaded from {} - {} with size of {}\n{}",
                                           IsLocal(bundleName) ? "Streaming Assets" : "server", bundleName,
                                           StringExtension::SizeSuffix(downloadedBytes, 1), GetBundleUrl(bundleName)));
}

// Gives each bundle its share of the stage and returns these shares for counting arrivals. A
// bundle of 5000 bytes to download and two cached ones make a total of 5002. A download without an
// entry in the size data counts as one step.
AssetBundleProcessingSessionBase::Progress AssetBundleProcessingSessionBase::BeginProgress(
    const std::vector<BundleRequest>& bundles) const {
    Progress progress;
    std::string downloads;
    std::int64_t total = 0;
    for (const BundleRequest& bundle : bundles) {
        Steps& steps = progress[bundle.Name];
        if (!IsOnDevice(bundle.Name, bundle.Hash)) {
            // Drops cached copies with other hashes before the new content is fetched.
            BundleCache::Get().DeleteAllBut(bundle.Name, bundle.Hash);
            if (const BundleNameSize* size = _params.SizeData->Find(bundle.Name)) steps.all = size->BytesSize;
            downloads += "\n " + bundle.Name;
        }
        total += steps.all;
    }
    Log::Info("Bundles Not Present InCache\n[{}]", downloads);
    // The total is summed in 64 bits and capped, since the callback takes an int.
    _params.IncrementProgress(int(std::min<std::int64_t>(total, std::numeric_limits<int>::max())), !downloads.empty());
    return progress;
}

Routine AssetBundleProcessingSessionBase::LoadNeeded() {
    std::vector<BundleRequest> bundles = GetNeededBundles();
    // Only a session for later ends here. The others still begin a stage, with a total of 0, when
    // nothing is left to load.
    if (bundles.empty() && IsForLater()) co_return;
    const auto arrival = [progress = BeginProgress(bundles), this](const std::string& name, std::int64_t bytes,
                                                                   bool isThere) mutable {
        Steps& steps = progress[name];
        // Holds back the last step until the bundle is there, even if more bytes come than the
        // size data says. For 1000 steps, 400 bytes add 400, 1000 bytes add 599 more, and the
        // arrival adds the last 1. A cached bundle has a single step, which counts on arrival.
        const std::int64_t now = isThere ? steps.all : std::min(bytes, steps.all - 1);
        // Reports only growth, so a byte count that falls back does not move the progress
        // backwards.
        if (now > steps.done) _params.IncrementSubProgress(int(now - std::exchange(steps.done, now)));
        if (isThere) LogArrival(name, bytes);
    };
    co_await InternetReachabilityManager::Verification(!IsForLater(), true);
    AssetBundlesReceiver receiver(std::move(bundles), arrival);
    co_await EndOf(&receiver);
    co_await HandOver(&receiver);
}

/// Hands the bundles' assets to the containers that collect them, one bundle after another, so that only one bundle's
/// assets are being made at a time.
Routine AssetBundleProcessingSessionBase::HandOver(AssetBundlesReceiver* receiver) {
    LoadedContent& content = LoadedContent::Get();
    // Looks at the bundle without taking it: if loading its assets throws, the receiver still owns
    // and closes it, and its name is not yet in the list of taken bundles.
    while (const Ref<Bundle> bundle = receiver->First()) {
        const std::string name = bundle->Name();
        // The group is not null here, because each session's IsNeeded accepts only bundles that
        // have one.
        if (GroupOf(name)->UnpackBehavior == UnpackBehavior::Delayed) {
            content.DelayedBundlesPool[name] = bundle;
        } else {
            const Bundle::AssetList assets = co_await bundle->LoadAllInFrames();
            for (BaseBundlesAssetContainer* container : _params.Containers->For(name))
                container->ReceiveAssetsFromBundle(assets);
            Log::Info("Loaded assets count: {}, from bundle {}", assets.size(), name);
            CoroutineManager::StartNewCoroutine(CloseLater(bundle));
        }
        content.DownloadedBundles.push_back(name);
        receiver->TakeFirst();
    }
}

// ---- what is needed

bool AssetBundleSessionByStartup::IsNeeded(const std::string& bundleName) const {
    const BundleGroupData* group = GroupOf(bundleName);
    return group && group->DownloadBehavior == DownloadBehavior::AtStartUp;
}

bool AssetBundleSessionByMap::IsNeeded(const std::string& bundleName) const {
    const BundleGroupData* group = GroupOf(bundleName);
    // Bundles with the token "0" belong to every world. For a world with the number 2, the tokens
    // "0" and "2" pass and "1" does not.
    const std::string_view world = WorldTokenOf(bundleName);
    return group && group->DownloadBehavior == DownloadBehavior::ByUpdate &&
           (world == "0" || world == std::to_string(int(_world)));
}

// Counts up a stored number at each call, so every manifest load asks for a version one higher
// than the last, such as 5 after 4.
unsigned AssetBundleSessionForUnitsConstructor::GetBundlesVersion() {
    constexpr const char* Key = "ManifestVersion";
    Store::Get().SetInt(Key, Store::Get().GetInt(Key) + 1);
    return unsigned(Store::Get().GetInt(Key));
}
