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

/// One attempt to bring all bundles that are needed from one manifest into the game. It may be tried again; what has
/// come stays.
class AssetBundleProcessingSessionBase {
public:
    struct ParamsModel {
        std::string ManifestName;
        AssetContainers* Containers;  // who receives what comes, and the table that says when
        const BundleNameSizeData* SizeData;
        /// Opens a stage of the loading screen, as a download or not, and moves it on.
        std::function<void(int total, bool isShowDownloadProgress)> IncrementProgress;
        std::function<void(int amount)> IncrementSubProgress;
    };
    explicit AssetBundleProcessingSessionBase(ParamsModel params) : _params(std::move(params)) {}
    virtual ~AssetBundleProcessingSessionBase() = default;

    /// Answers whether everything is there.
    Task<bool> TryLoadBundles();

protected:
    virtual bool IsNeeded(const std::string& bundleName) const = 0;
    /// Under which the manifest is kept: another number fetches it anew.
    virtual unsigned GetBundlesVersion();
    const BundleGroupData* GroupOf(std::string_view bundleName) const;
    /// Fetches what the device does not have yet, and loads nothing of it.
    virtual bool IsForLater() const { return false; }
    /// Players begin with what came with the application, and go on with older content while they are offline.
    virtual bool IsForPlayers() const { return true; }

private:
    // These throw when something does not come.
    Routine TryLoadManifest();
    Routine LoadNeeded();
    Routine EndOf(AssetBundlesReceiver* receiver);
    Routine HandOver(AssetBundlesReceiver* receiver);

    /// What a bundle counts on the loading screen: its bytes when it is to be downloaded, else one step.
    struct Steps {
        std::int64_t all = 1, done = 0;
    };
    using Progress = std::map<std::string, Steps>;  // by bundle

    std::vector<BundleRequest> GetNeededBundles() const;
    /// Tells the loading screen how much is to come.
    Progress BeginProgress(const std::vector<BundleRequest>& bundles) const;
    /// It comes with the application, and not from the server.
    bool IsLocal(const std::string& bundleName) const;
    std::string GetBundleUrl(const std::string& bundleName) const;
    void LogArrival(const std::string& bundleName, std::int64_t downloadedBytes) const;

    ParamsModel _params;
    bool _isManifestOutdated = false;  // the server's content has changed since it came
};

/// What the game needs at each start.
class AssetBundleSessionByStartup final : public AssetBundleProcessingSessionBase {
public:
    using AssetBundleProcessingSessionBase::AssetBundleProcessingSessionBase;

protected:
    bool IsNeeded(const std::string& bundleName) const override;
};

/// What a world needs besides.
class AssetBundleSessionByMap : public AssetBundleProcessingSessionBase {
public:
    AssetBundleSessionByMap(ParamsModel params, WorldName world)
        : AssetBundleProcessingSessionBase(std::move(params)), _world(world) {}

protected:
    bool IsNeeded(const std::string& bundleName) const override;

private:
    WorldName _world;
};

/// The same before the player leaves for that world.
class AssetBundleSessionBeforeJourney final : public AssetBundleSessionByMap {
public:
    using AssetBundleSessionByMap::AssetBundleSessionByMap;

protected:
    bool IsForLater() const override { return true; }
};

/// An update has no bundles apart from those of its world, so fetching it is the same session.
using AssetBundleSessionByUpdate = AssetBundleSessionByMap;

/// Everything that the constructor of units can show, which has a manifest and a table of its own.
class AssetBundleSessionForUnitsConstructor final : public AssetBundleProcessingSessionBase {
public:
    using AssetBundleProcessingSessionBase::AssetBundleProcessingSessionBase;

protected:
    bool IsNeeded(const std::string& bundleName) const override { return GroupOf(bundleName); }
    unsigned GetBundlesVersion() override;
    bool IsForPlayers() const override { return false; }
};
