#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "content/loaded_content.h"
#include "foundation/lifecycle/manager.h"
#include "gamedata/game_data.h"
#include "save/savable.h"

/// The record of what this device has got from the content server.
class AssetBundlesDataUser final : public SaveRecord<AssetBundlesDataUser> {
public:
    /// Returns the version of each manifest. It grows at each start with the server in reach, so that the manifest is
    /// fetched anew.
    const OrderedMap<std::string, unsigned>& BundleNameVersionDictionary() const { return _versions; }
    void SetVersion(const std::string& manifest, unsigned version);
    /// Returns the numbers of the content updates that this device has got, sorted.
    const std::vector<int>& DownloadedUpdates() const { return _downloadedUpdates; }
    void AddUpdates(const std::vector<int>& orders);

    /// Lets the record be saved, except during a visit to a friend, whose content is not the player's.
    void MarkSavable();
    std::string GetSaveKey() const override { return SaveKeys::User("ContentManager"); }
    static void Describe(Fields<AssetBundlesDataUser>& f);

private:
    OrderedMap<std::string, unsigned> _versions;
    std::vector<int> _downloadedUpdates;
};

/// Loads the game's content in bundles, and keeps it:
///
///     const Sprite* icon = ContentManager::LoadedBundles<AtlasList>().GetSprite(AtlasPackingTag::IC, "bread");
///
/// Bundles belong to one of two manifests: "Data" with the design data and texts, "Art" with all the rest. A first set
/// comes with the application, so that a new player can begin at once.
class ContentManager final : public SingleSavableRepresentative<ContentManager, AssetBundlesDataUser>, public IManager {
public:
    /// Returns the container of one kind of asset, see `content/containers/`. It exists before the manager does.
    template <class T>
    static T& LoadedBundles() {
        return LoadedContent::Get().Containers.Get<T>();
    }

    // ---- loads, each of which ends when everything is there
    /// Fetches the sizes of all bundles, for the loading screen.
    static Routine InitSizeData();
    static Routine TryLoadBundlesWithAdminDataByStart();
    static Routine TryLoadBundlesWithArtByStart();
    static Routine TryLoadBundlesWithArtByMap();
    /// Fetches what a world needs while the player is still in another one. False if the player gives up; everything is
    /// then as it was.
    static Task<bool> TryFetchBundlesBeforeJourney(WorldName world);

    /// True for a new installation, until the game has started twice with the server in reach. Until then it takes the
    /// bundles that come with the application.
    static bool IsFirstLoad();
    /// Returns the version under which a manifest is kept, which grows at each start with the server in reach.
    static unsigned CheckAssetBundlesVersion(const std::string& manifestName);
    /// Sets the player's answer in the window that offers to load the bundles again, for which a load waits.
    static void SetUserChooseTryAgain(bool value = true) { LoadedContent::Get().IsUserChooseTryAgain = value; }

    /// Finds an asset that is not loaded yet in the bundles that match `regex`, and hands out all assets of its bundle.
    static void LoadResourcesFromDelayedBundlesPool(std::string_view resName, const Pattern& regex);
    /// Whether one of the bundles whose names match `regex` holds the asset. Loads nothing.
    static bool IsResourceInBundles(std::string_view resName, const Pattern& regex);

    // ---- content updates, by their order
    static const std::vector<int>& DownloadedUpdates() { return Instance()->SaveContainer.DownloadedUpdates(); }
    static const std::vector<int>& DownloadedUpdatesRelatedToCurrentWorld() { return Instance()->_worldUpdates; }
    static const std::vector<std::string>& DownloadedUpdatesIdRelatedToCurrentWorld() {
        return Instance()->_worldUpdateIds;
    }
    /// The update that is being downloaded: always none, since updates come with the world's bundles.
    static constexpr int CurrentlyDownloadingUpdate = 0;
    static bool IsThisCurrentlyDownloadingUpdate(int order) { return order == CurrentlyDownloadingUpdate; }

    void LoadData() override;
    Routine Load(GameState state) override;

private:
    void InitUpdates();
    static void UnloadNotUsedBundles();
    void LogSave() const;

    bool _isInitialBundlesComplete = false;  // true when the bundles of the first world are there
    std::vector<int> _worldUpdates;
    std::vector<std::string> _worldUpdateIds;
};
