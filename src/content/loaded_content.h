#pragma once
#include <map>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "engine/assets/bundle.h"
#include "engine/core/current.h"
#include "gamedata/bundles/bundle_groups.h"
#include "gamedata/bundles/bundle_lists.h"

class AnimationsList;
class AtlasList;
class AudioList;
class BaseBundlesAssetContainer;
class GameData;
class LocalesList;
class ManifestList;
class UnitsList;
class WorldReceiver;
class WorldViewList;

/// One container for each kind of asset, and the table that tells which of them receive a bundle's assets.
class AssetContainers {
public:
    /// `groups` is the name of the file with the table of bundle groups, such as "RuntimeModels/BundleGroupsMain".
    explicit AssetContainers(const std::string& groups);
    ~AssetContainers();

    template <class T>
    T& Get() {
        return *std::get<std::unique_ptr<T>>(_all);
    }
    const BundleGroupDataModel& Groups() const { return *_groups; }
    /// Returns the containers that get a bundle's assets: those of all groups that match it, in the table's order.
    std::vector<BaseBundlesAssetContainer*> For(std::string_view bundleName) const;
    /// Makes all containers forget destroyed assets, after bundles were unloaded.
    void RefreshList();

private:
    std::tuple<std::unique_ptr<GameData>, std::unique_ptr<AnimationsList>, std::unique_ptr<AtlasList>,
               std::unique_ptr<AudioList>, std::unique_ptr<LocalesList>, std::unique_ptr<ManifestList>,
               std::unique_ptr<UnitsList>, std::unique_ptr<WorldReceiver>, std::unique_ptr<WorldViewList>>
        _all;
    std::map<std::string_view, BaseBundlesAssetContainer*> _byName;
    const BundleGroupDataModel* _groups;
};

/// All content that this run of the game has loaded. It exists before any manager, for the texts of the first loading
/// screen, and outlives the managers when the game reloads.
class LoadedContent : public Current<LoadedContent> {
public:
    LoadedContent();
    ~LoadedContent();

    AssetContainers Containers;
    BundleNameSizeData Sizes;  // of the bundles of both manifests

    /// Bundles that are open, and unpacked only when something in them is wanted.
    std::map<std::string, Ref<Bundle>, std::less<>> DelayedBundlesPool;
    std::vector<std::string> LoadedBundlesFromDelayedPool;  // names of the delayed bundles that were unpacked
    std::vector<std::string> DownloadedBundles;             // names of all bundles that have come into the game

    std::map<std::string, unsigned> ManifestVersions;  // the versions that this run of the game uses
    bool IsUserChooseTryAgain = false;                 // the player's answer in the bundle-reload window
    bool IsOutOfSpace = false;                         // true when a bundle could not be stored
};
