#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "content/loaded_content.h"
#include "foundation/lifecycle/manager.h"
#include "gamedata/game_data.h"
#include "save/savable.h"

/// What this device has of the content server.
class AssetBundlesDataUser final : public SaveRecord<AssetBundlesDataUser> {
public:
    /// Each start with a server counts, so that manifests are fetched anew then.
    const OrderedMap<std::string, unsigned>& BundleNameVersionDictionary() const { return _versions; }
    void SetVersion(const std::string& manifest, unsigned version);
    /// Numbers of the content updates that have come, sorted.
    const std::vector<int>& DownloadedUpdates() const { return _downloadedUpdates; }
    void AddUpdates(const std::vector<int>& orders);

    /// What a visit to a friend brings is not the player's.
    void MarkSavable();
    std::string GetSaveKey() const override { return SaveKeys::User("ContentManager"); }
    static void Describe(Fields<AssetBundlesDataUser>& f);

private:
    OrderedMap<std::string, unsigned> _versions;
    std::vector<int> _downloadedUpdates;
};

/// Brings the game's content in bundles, and keeps it:
///
///     const Sprite* icon = ContentManager::LoadedBundles<AtlasList>().GetSprite(AtlasPackingTag::IC, "bread");
///
/// Bundles belong to one of two manifests: "Data" with the design data and texts, "Art" with all the rest. A first set
/// comes with the application, so that a new player can begin at once.
class ContentManager final : public SingleSavableRepresentative<ContentManager, AssetBundlesDataUser>, public IManager {
public:
    /// The container of a kind, see `content/containers/`. It is there before the manager.
    template <class T>
    static T& LoadedBundles() {
        return LoadedContent::Get().Containers.Get<T>();
    }

    // ---- the runs, each until everything is there
    /// How large the bundles are, for the loading screen.
    static Routine InitSizeData();
    static Routine TryLoadBundlesWithAdminDataByStart();
    static Routine TryLoadBundlesWithArtByStart();
    /// What belongs to the current world.
    static Routine TryLoadBundlesWithArtByMap();
    /// Fetches what a world needs while the player is still in another. He may give up: then it answers false, and
    /// everything is as it was.
    static Task<bool> TryFetchBundlesBeforeJourney(WorldName world);

    /// While the application is so new that it takes the first set, which lies inside of it.
    static bool IsFirstLoad();
    /// The number under which a manifest is kept. It grows with every start that has a server.
    static unsigned CheckAssetBundlesVersion(const std::string& manifestName);
    /// The player's answer in the bundle-reload window, for which a run waits.
    static void SetUserChooseTryAgain(bool value = true) { LoadedContent::Get().IsUserChooseTryAgain = value; }

    /// For containers that miss something: hands them what its bundle holds, if one of those whose names match does.
    static void LoadResourcesFromDelayedBundlesPool(std::string_view resName, const Pattern& regex);
    /// The same without loading anything.
    static bool IsResourceInBundles(std::string_view resName, const Pattern& regex);

    // ---- content updates, by their order
    static const std::vector<int>& DownloadedUpdates() { return Instance()->SaveContainer.DownloadedUpdates(); }
    static const std::vector<int>& DownloadedUpdatesRelatedToCurrentWorld() { return Instance()->_worldUpdates; }
    static const std::vector<std::string>& DownloadedUpdatesIdRelatedToCurrentWorld() {
        return Instance()->_worldUpdateIds;
    }
    /// Updates come with the world's bundles, and never one by one.
    static constexpr int CurrentlyDownloadingUpdate = 0;
    static bool IsThisCurrentlyDownloadingUpdate(int order) { return order == CurrentlyDownloadingUpdate; }

    void LoadData() override;
    Routine Load(GameState state) override;

private:
    void InitUpdates();
    static void UnloadNotUsedBundles();
    void LogSave() const;

    bool _isInitialBundlesComplete = false;  // those of the first world are there
    std::vector<int> _worldUpdates;
    std::vector<std::string> _worldUpdateIds;
};
