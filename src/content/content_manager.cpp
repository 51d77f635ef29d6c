/*
 * Decides which bundles come into the game and when, and records on the device what has come.
 * Loads run as sessions, which ProcessSession repeats until they succeed or the player turns back;
 * their results go to LoadedContent, which outlives the managers. Bundles in the delayed pool are
 * open, but give out their assets only when LoadResourcesFromDelayedBundlesPool is asked for one
 * of them. When the world changes, Load drops bundles of other worlds before it fetches those of
 * the current one.
 */
#include "content/content_manager.h"

#include <algorithm>
#include <filesystem>

#include "content/containers/content_assets.h"
#include "content/sessions/bundle_session.h"
#include "engine/assets/data_file.h"
#include "engine/core/random.h"
#include "engine/device/device.h"
#include "engine/net/http.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/world/world_characteristic_model.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "server/reachability/internet_reachability_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/bundle_reload_window.h"

// ---- the record

void AssetBundlesDataUser::SetVersion(const std::string& manifest, unsigned version) {
    _versions[manifest] = version;
    SetDirty();
}

void AssetBundlesDataUser::AddUpdates(const std::vector<int>& orders) {
    std::vector<int> all = _downloadedUpdates;
    all.insert(all.end(), orders.begin(), orders.end());
    // std::unique drops only equal neighbours, so the numbers must be sorted first: {3, 5} with
    // {5, 1} added becomes {1, 3, 5}.
    std::ranges::sort(all);
    all.erase(std::unique(all.begin(), all.end()), all.end());
    Change(_downloadedUpdates, all);
}

void AssetBundlesDataUser::MarkSavable() {
    IsSavable = PlayState::CurrentGameState() != GameState::LoadFriendWorld;
}

void AssetBundlesDataUser::Describe(Fields<AssetBundlesDataUser>& f) {
    f("BundleNameVersionDictionary", &AssetBundlesDataUser::_versions, RowsOrObject);
    f("DownloadedUpdates", &AssetBundlesDataUser::_downloadedUpdates, RowsOrObject);
}

// ---- the manager

void ContentManager::LoadData() {
    SingleSavableRepresentative::LoadData();
    SaveContainer.MarkSavable();
}

Routine ContentManager::Load(GameState state) {
    // Judged anew at each load, since it depends on the current game state, and before InitUpdates
    // changes the record.
    SaveContainer.MarkSavable();
    Initialize(this);
    InitUpdates();
    // Loads the bundles of the current world, but not at the start of the game, when a later step does that. A new save
    // may lead to another world, whose bundles are needed now.
    if (state == GameState::LoadingFromStart || (state == GameState::ReloadWithNewSave && !_isInitialBundlesComplete))
        co_return;
    // Comes before the load, so that the session starts with a pool and lists of names that are
    // rid of other worlds' bundles.
    UnloadNotUsedBundles();
    co_await TryLoadBundlesWithArtByMap();
}

void ContentManager::InitUpdates() {
    _worldUpdates.clear();
    _worldUpdateIds.clear();
    const auto* worlds = Assets::Load<WorldCharacteristicModel>("GameData/WorldCharacteristicModel");
    // When the table or the world is missing, both lists stay empty and the record gains nothing.
    if (const auto* world = worlds ? worlds->GetItem(SaveSystem::CurrentWorld()) : nullptr)
        for (const WorldUpdateData& update : world->AllUpdates) {
            _worldUpdates.push_back(update.Order);
            _worldUpdateIds.push_back(update.Id);
        }
    // Sorts the orders only. The ids keep the order of the table, so the two lists must not be
    // matched by index.
    std::ranges::sort(_worldUpdates);
    // Comes before AddUpdates, so the log shows the record as it was before the updates of this
    // world were added.
    LogSave();
    SaveContainer.AddUpdates(_worldUpdates);
}

void ContentManager::LogSave() const {
    const auto list = [](const std::vector<int>& orders) {
        std::string text;
        for (const int order : orders) text += fmt::format(",{}", order);
        return text;
    };
    const std::string& version = Device::Get().AppVersion();
    Log::Info("ContentManager Load Save: {}\nBundle Version Code - {}", ToJson(SaveContainer),
              version.substr(0, version.find('.')));
    Log::Info("[Downloaded Updates ({})]", list(SaveContainer.DownloadedUpdates()));
    Log::Info("[Updates For Load Related To Current World ({})]", list(_worldUpdates));
}

// ---- versions of manifests

bool ContentManager::IsFirstLoad() {
    // A version grows by at most one in a run, so a single manifest at 2 or more ends the first
    // load. An empty record counts as a first load, because all_of is true when there are no
    // entries.
    return !Instance() || std::ranges::all_of(Instance()->SaveContainer.BundleNameVersionDictionary(),
                                              [](const auto& manifest) { return manifest.second < 2; });
}

unsigned ContentManager::CheckAssetBundlesVersion(const std::string& manifestName) {
    auto& fixed = LoadedContent::Get().ManifestVersions;
    // The version is settled once in a run. Without this, each call would raise it, and one run
    // could use several versions of the same manifest.
    if (const auto known = fixed.find(manifestName); known != fixed.end()) return known->second;
    // Needs a manager, since the record belongs to it; IsFirstLoad, by contrast, also answers
    // without one.
    AssetBundlesDataUser& save = Instance()->SaveContainer;
    // With 4 in the record, a start with the server in reach gives 5, and one without it stays at
    // 4.
    const unsigned version =
        save.BundleNameVersionDictionary().Get(manifestName) + (InternetReachabilityManager::IsOnline() ? 1 : 0);
    save.SetVersion(manifestName, version);
    Log::Info("{} bundle version: {}", manifestName, version);
    Instance()->LogSave();
    return fixed[manifestName] = version;
}

// ---- loads

namespace {

/// The city that a travelling player can still go back to. No value during a load, which has no way back.
using Home = std::optional<SameCity>;

bool IsGone(const Home& home) {
    return home && !*home;
}

/// Lets the player decide when to try to load the content again. False when they go back home instead, or another city
/// has come meanwhile.
Task<bool> AskToTryAgain(Home home = {}) {
    // Cleared before the window opens, so that an old answer cannot end the wait at once, and
    // again after it, so that the next question starts unanswered.
    ContentManager::SetUserChooseTryAgain(false);
    // Held by a shared pointer because the window's callback may outlive this coroutine and would
    // otherwise write to a variable that is gone.
    const auto isGoingBack = std::make_shared<bool>(false);
    BundleReloadWindowParams params;
    if (home) params.GoBack = [isGoingBack] { *isGoingBack = true; };
    WindowManager::AddUnique<BundleReloadWindow>(WindowPriority::OverOtherWindows, std::move(params));
    const auto isOver = [home, isGoingBack] { return *isGoingBack || IsGone(home); };
    const auto isAnswered = [isOver] { return LoadedContent::Get().IsUserChooseTryAgain || isOver(); };
    co_await Until(isAnswered);
    // While this flag is set, ProcessSession asks the player instead of pausing, so it is cleared
    // for the next failure to be judged afresh.
    LoadedContent::Get().IsOutOfSpace = false;
    ContentManager::SetUserChooseTryAgain(false);
    // Checked once more after the wait, so that leaving the city counts even when the player has
    // also chosen to try again.
    co_return !isOver();
}

/// Runs a session again and again until all of its bundles are there. With a network, the first tries go on by
/// themselves, at longer and longer intervals, since the server may just have a bad moment; a player who can go back
/// home is asked sooner. False when the player has gone back.
Task<bool> ProcessSession(std::unique_ptr<AssetBundleProcessingSessionBase> session, Home home = {}) {
    constexpr int Pauses[] = {1, 2, 4, 8, 16, 30};
    // With a home the pauses are 1, 2 and 4 seconds; without one all six are used, 61 seconds
    // together, before the player is asked. The number must not exceed the length of Pauses, which
    // `failures` indexes.
    const std::size_t tries = home ? 3 : std::size(Pauses);
    if (!home) co_await InternetReachabilityManager::Verification(true, true);
    std::size_t failures = 0;
    while (!co_await session->TryLoadBundles()) {
        // Waiting alone brings back neither a network nor free space, so in both cases the player
        // is asked at once.
        const bool mayPass = Device::Get().GetNetwork() != Network::None && !LoadedContent::Get().IsOutOfSpace;
        // Comes before the pause and the window, so that a player who is already in another city
        // is not asked about a journey that is over.
        if (IsGone(home)) co_return false;
        if (failures < tries && mayPass) {
            co_await RealSeconds(Pauses[failures++]);
        } else {
            const bool isTriedAgain = co_await AskToTryAgain(home);
            if (!isTriedAgain) co_return false;
            // After the player's answer the pauses begin again at one second.
            failures = 0;
        }
    }
    co_return true;
}

AssetBundleProcessingSessionBase::ParamsModel Params(const char* manifest, LoadingStageType stage) {
    LoadedContent& content = LoadedContent::Get();
    // The session works directly on LoadedContent through these pointers. The callbacks capture
    // `stage` by value, since they run after this function has returned.
    return {manifest, &content.Containers, &content.Sizes,
            [stage](int total, bool isShowDownloadProgress) {
                LoadingManager::IncrementProgress({stage, total, isShowDownloadProgress});
            },
            [stage](int amount) { LoadingManager::IncrementSubProgress(stage, amount); }};
}

Routine DownloadSizeData(std::string manifestName) {
    const std::string file = manifestName + "Size";
    const AppConfigRoot& config = AppConfigRoot::Get();
    std::optional<std::string> text;
    while (!text) {
        co_await InternetReachabilityManager::Verification(true, true);
        // Without the server the sizes of this manifest are left out and the start goes on.
        if (!InternetReachabilityManager::IsOnline()) co_return;
        // A first load takes the bundles that come with the application, so their sizes are read
        // from there too. A missing file counts as an empty object and is not tried again.
        if (ContentManager::IsFirstLoad()) {
            text =
                DataFile::Read(ObjectExtensions::Append(config.LocalBundleUrl(), {manifestName, file})).value_or("{}");
            break;
        }
        // A random number in the address keeps caches between the game and the server from answering with an old list.
        const std::string address = ObjectExtensions::Append(config.RemoteBundleUrl(), {manifestName, file + ".zip"}) +
                                    fmt::format("?v={}", Random::Get().Int(0, std::numeric_limits<int>::max()));
        const HttpResult answer = co_await Http::Get(address);
        if (answer.IsOk()) {
            text = answer.Body;
        } else {
            Log::Error("Error loading {}", address);
            // The answer is not needed: without a home there is no way back, so the loop simply
            // makes another request.
            co_await AskToTryAgain();
        }
    }
    BundleNameSizeData sizes;
    try {
        FromJson(*text, sizes);
    } catch (const JsonError& e) {
        Log::Error("{}: {}", file, e.what());  // the loading screen counts bundles instead
    }
    // Appended rather than assigned, because both manifests share this list. InitSizeData empties
    // it before the first of them.
    auto& all = LoadedContent::Get().Sizes.NameSizes;
    all.insert(all.end(), sizes.NameSizes.begin(), sizes.NameSizes.end());
}

}  // namespace

Routine ContentManager::InitSizeData() {
    LoadedContent::Get().Sizes = {};
    co_await DownloadSizeData(AppConfigRoot::AdminDataManifestName);
    co_await DownloadSizeData(AppConfigRoot::ArtAssetManifestName);
}

Routine ContentManager::TryLoadBundlesWithAdminDataByStart() {
    co_await ProcessSession(std::make_unique<AssetBundleSessionByStartup>(
        Params(AppConfigRoot::AdminDataManifestName, LoadingStageType::LoadAssetBundlesAdminData)));
}

Routine ContentManager::TryLoadBundlesWithArtByStart() {
    co_await ProcessSession(std::make_unique<AssetBundleSessionByStartup>(
        Params(AppConfigRoot::ArtAssetManifestName, LoadingStageType::LoadAssetBundlesStartup)));
}

Routine ContentManager::TryLoadBundlesWithArtByMap() {
    co_await ProcessSession(std::make_unique<AssetBundleSessionByMap>(
        Params(AppConfigRoot::ArtAssetManifestName, LoadingStageType::LoadAssetBundlesMap),
        SaveSystem::CurrentWorld()));
    // From now on UnloadNotUsedBundles does its work, and a reload with a new save loads the
    // world's bundles at once instead of leaving that to a later step.
    if (Instance()) Instance()->_isInitialBundlesComplete = true;
}

Task<bool> ContentManager::TryFetchBundlesBeforeJourney(WorldName world) {
    const SameCity home;
    // A copy and not a reference, because the session may change the list while it runs.
    const ManifestList before = LoadedBundles<ManifestList>();
    const bool isThere = co_await ProcessSession(
        std::make_unique<AssetBundleSessionBeforeJourney>(
            Params(AppConfigRoot::ArtAssetManifestName, LoadingStageType::LoadAssetBundlesMap), world),
        home);
    // Put back only while the player is still in the same city: once another city has come, the
    // list may already belong to that city's load.
    if (!isThere && home) LoadedBundles<ManifestList>() = before;  // the old manifests tell what the open bundles hold
    co_return isThere;
}

// ---- bundles that are unpacked when they are needed

namespace {

const std::string* BundleOf(std::string_view resName, const Pattern& regex) {
    const BundlesResources* resources = ContentManager::LoadedBundles<ManifestList>().Resources();
    // The index from the design data serves only when no manifest has brought one, not when the
    // manifests' index lacks the asset.
    if (!resources) resources = ContentManager::LoadedBundles<GameData>().GetModel<BundlesResources>();
    return resources ? resources->GetBundleNameByResource(resName, regex) : nullptr;
}

}  // namespace

bool ContentManager::IsResourceInBundles(std::string_view resName, const Pattern& regex) {
    return BundleOf(resName, regex);
}

void ContentManager::LoadResourcesFromDelayedBundlesPool(std::string_view resName, const Pattern& regex) {
    LoadedContent& content = LoadedContent::Get();
    constexpr CrashReportService CrashReport = CloudServicesManager::CrashReport;
    const std::string* name = BundleOf(resName, regex);
    auto& unpacked = content.LoadedBundlesFromDelayedPool;
    // Returns without an error when the index does not know the asset or its bundle was unpacked
    // before, so callers must look into their container afterwards to learn whether the asset is
    // there.
    if (!name || std::ranges::find(unpacked, *name) != unpacked.end()) return;
    const auto bundle = content.DelayedBundlesPool.find(*name);
    // The index names the bundle, but it is not open. The names in the pool go to the crash report
    // to show what was there instead.
    if (bundle == content.DelayedBundlesPool.end() || !bundle->second) {
        for (const auto& [waiting, ignored] : content.DelayedBundlesPool) CrashReport.Log(waiting);
        const std::string message = fmt::format("ERROR bundle on Res/Asset {}/{}", resName, *name);
        CrashReport.Log(message);
        return Log::Error("{}", message);
    }
    CrashReport.DoubleLog(fmt::format("Load Res/Asset {}/{}", resName, *name));
    // Noted before the assets are handed out, so that a container that asks for the same bundle
    // while it receives them does not unpack it a second time.
    unpacked.push_back(*name);
    const Bundle::AssetList assets = bundle->second->LoadAll();
    for (BaseBundlesAssetContainer* container : content.Containers.For(*name))
        container->ReceiveAssetsFromBundle(assets);
}

void ContentManager::UnloadNotUsedBundles() {
    // Nothing is dropped until the bundles of the first world are complete.
    if (!Instance()->_isInitialBundlesComplete) return;
    LoadedContent& content = LoadedContent::Get();
    const std::string world = std::to_string(int(SaveSystem::CurrentWorld()));
    std::erase_if(content.DelayedBundlesPool, [&](const auto& entry) {
        const auto& [name, bundle] = entry;
        const BundleGroupData* group = content.Containers.Groups().FirstFor(name);
        // In world 3, a bundle of a ByUpdate group with the token "4" is dropped and one with "3"
        // stays. Bundles without a group or with another behavior stay in every world.
        if (!group || group->DownloadBehavior != DownloadBehavior::ByUpdate || WorldTokenOf(name) == world)
            return false;
        CloudServicesManager::CrashReport.DoubleLog("Bundle " + name + " is Unloaded");
        std::erase(content.DownloadedBundles, name);
        // If the name stayed here, a bundle opened again later would pass for unpacked, and its
        // assets would not be handed out.
        std::erase(content.LoadedBundlesFromDelayedPool, name);
        if (bundle) bundle->Unload(Bundle::With::Assets);
        return true;
    });
    // Must follow the unloading, since only then are there destroyed assets for the containers to
    // forget.
    content.Containers.RefreshList();
}
