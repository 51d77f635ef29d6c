#pragma once
#include <string>

#include "engine/core/current.h"
#include "engine/core/fields.h"
#include "server/configuration/build_profile.h"

/// What a build is: its versions, its store, and the servers that it talks to. It comes with the application as
/// "RuntimeModels/AppConfigRoot.json". Passwords and keys for signing and uploading are no part of it: tools read them
/// from the environment.
class AppConfigRoot : public Current<AppConfigRoot> {
public:
    static constexpr const char* AdminDataManifestName = "Data";
    static constexpr const char* ArtAssetManifestName = "Art";
    static constexpr const char* UnitsConstructorAssetManifestName = "UnitsConstructor";
    static constexpr const char* Platform = "Android";

    /// The app stores, with the numbers that the purchasing service gives them.
    enum class AppStore { Android = 1, Apple = 8 };

    /// Reads the file "RuntimeModels/AppConfigRoot.json", if there is one, over the defaults below. Throws `JsonError`.
    void Load();

    int AssetBundleVersion = 1, AppVersion = 1, ServerVersion = 1;
    int AndroidBundleVersionCode = 1;
    AppStore CurrentAppStore = AppStore::Android;
    std::string CachedBranchName;  // the source branch that the build was made of
    std::string StaticServerRootUrl, ProductionServerRootUrl, DevelopmentServerRootUrl;
    std::string PrivacyLink, AndroidMarketUrl, AppleMarketUrl;
    std::string CommunityLink;  // the game's page on the social network
    std::string SupportMail;    // the address that letters to support go to
    /// An address that answers 204 wherever the internet works. It tells whether only the game server is down.
    std::string ConnectivityCheckUrl;
    /// The secret text with which requests are signed. The game server has the same.
    std::string RequestSalt;
    /// True when new players get the older main tutorial, which needs content of its own: "overlays/older_tutorial/".
    bool IsOlderTutorial = false;
    std::string StreamingAssets;  // the application's folder with its first set of content; set by the application
    ::BuildProfile BuildProfile;

    bool IsLoadFromRemote() const { return true; }
    bool IsAdminModeEnabled() const { return false; }
    /// True when the program was started as the map editor, as no player can: see `ToolChoice`.
    bool IsMapEditorEnabled() const;
    bool IsOfflineDebug() const { return false; }

    const std::string& GetRootUrl(ServerType type) const;
    /// The folder with a server's data: "app/12" on the production server, which keeps the data of several versions,
    /// else "app".
    std::string GetServerVersion(ServerType type) const;

    const std::string& RequestUrl() const { return GetRootUrl(BuildProfile.RequestUrl); }
    std::string RequestUrlUnitsConstructor() const { return RequestUrl() + "/unitsconstructor.php"; }
    /// Where content bundles are downloaded from. `LocalBundleUrl` leads to those that come with the application.
    std::string RemoteBundleUrl() const;
    std::string LocalBundleUrl() const { return StreamingAssets + "/AssetBundles"; }
    /// The game's page in the app store of this build. Throws `std::out_of_range` for a store without one.
    const std::string& GetMarketUrl() const;

    // ---- for tools
    std::string GetDataRootUrl() const;
    std::string GameDataUrl() const { return GetDataRootUrl() + "/json/game.json"; }
    std::string AnimationMandatoryData() const { return GetDataRootUrl() + "/jsonArtData/AnimationMandatoryData.json"; }
    std::string JsonWorldDataUrl() const { return DevelopmentServerRootUrl + "/app/data/jsonWorldData"; }
    std::string SpritesOffset() const { return DevelopmentServerRootUrl + "/app/data/jsonArtData/SpritesOffset.json"; }
    std::string CompositionCollection() const {
        return DevelopmentServerRootUrl + "/app/data/jsonArtData/CompositionCollection.json";
    }
    /// The address for uploads of content to all three servers; it runs on the development server.
    std::string ContentOperationUrl() const;

    static void Describe(Fields<AppConfigRoot>& f);
};
