#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "content/containers/manifest_list.h"
#include "content/loaded_content.h"
#include "engine/assets/bundle_cache.h"
#include "engine/scene/routine.h"
#include "gamedata/world_name.h"

class AssetBundlesReceiver;

/// Loads all bundles of one manifest that the game needs. A failed attempt can be repeated; what has come stays.
class AssetBundleProcessingSessionBase {
public:
    struct ParamsModel {
        std::string ManifestName;
        AssetContainers* Containers;  // they receive the assets, and their table says when
        const BundleNameSizeData* SizeData;
        /// `IncrementProgress` begins a stage of the loading screen's progress, and says whether it is shown as a
        /// download. `IncrementSubProgress` adds to this stage.
        std::function<void(int total, bool isShowDownloadProgress)> IncrementProgress;
        std::function<void(int amount)> IncrementSubProgress;
    };
    explicit AssetBundleProcessingSessionBase(ParamsModel params) : _params(std::move(params)) {}
    virtual ~AssetBundleProcessingSessionBase() = default;

    /// Makes one attempt to load the bundles, and answers whether all of them are there.
    Task<bool> TryLoadBundles();

protected:
    virtual bool IsNeeded(const std::string& bundleName) const = 0;
    /// Returns the version under which the manifest is kept. With a new version the manifest is fetched anew.
    virtual unsigned GetBundlesVersion();
    const BundleGroupData* GroupOf(std::string_view bundleName) const;
    /// True for a session that only fetches missing bundles, and loads nothing of them.
    virtual bool IsForLater() const { return false; }
    /// True for a session that loads the content for players: they begin with what came with the application, and may
    /// go on with older content offline.
    virtual bool IsForPlayers() const { return true; }

private:
    // The steps of an attempt to load the bundles. Each throws when a bundle does not come.
    Routine TryLoadManifest();
    Routine LoadNeeded();
    Routine EndOf(AssetBundlesReceiver* receiver);
    Routine HandOver(AssetBundlesReceiver* receiver);

    /// How much a bundle counts on the loading screen: its bytes when it has to be downloaded, else one step.
    struct Steps {
        std::int64_t all = 1, done = 0;
    };
    using Progress = std::map<std::string, Steps>;  // by the bundles' names

    std::vector<BundleRequest> GetNeededBundles() const;
    /// Tells the loading screen how much there is to load.
    Progress BeginProgress(const std::vector<BundleRequest>& bundles) const;
    /// True for a bundle that comes with the application, and not from the server.
    bool IsLocal(const std::string& bundleName) const;
    std::string GetBundleUrl(const std::string& bundleName) const;
    void LogArrival(const std::string& bundleName, std::int64_t downloadedBytes) const;

    ParamsModel _params;
    bool _isManifestOutdated = false;  // true when the server's content has changed since the manifest came
};

/// Loads the bundles that the game needs at each start.
class AssetBundleSessionByStartup final : public AssetBundleProcessingSessionBase {
public:
    using AssetBundleProcessingSessionBase::AssetBundleProcessingSessionBase;

protected:
    bool IsNeeded(const std::string& bundleName) const override;
};

/// Loads the bundles that a world needs besides those of each start.
class AssetBundleSessionByMap : public AssetBundleProcessingSessionBase {
public:
    AssetBundleSessionByMap(ParamsModel params, WorldName world)
        : AssetBundleProcessingSessionBase(std::move(params)), _world(world) {}

protected:
    bool IsNeeded(const std::string& bundleName) const override;

private:
    WorldName _world;
};

class AssetBundleSessionBeforeJourney final : public AssetBundleSessionByMap {
public:
    using AssetBundleSessionByMap::AssetBundleSessionByMap;

protected:
    bool IsForLater() const override { return true; }
};

/// Fetches a content update: all of its bundles belong to one world, so the session for that world fetches them.
using AssetBundleSessionByUpdate = AssetBundleSessionByMap;

/// Loads everything that the units constructor, a tool for artists, can show, by its own manifest and bundle groups.
class AssetBundleSessionForUnitsConstructor final : public AssetBundleProcessingSessionBase {
public:
    using AssetBundleProcessingSessionBase::AssetBundleProcessingSessionBase;

protected:
    bool IsNeeded(const std::string& bundleName) const override { return GroupOf(bundleName); }
    unsigned GetBundlesVersion() override;
    bool IsForPlayers() const override { return false; }
};
