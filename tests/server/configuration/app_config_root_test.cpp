/*
 * Checks how the configuration builds its addresses from JSON, and that the one shipped with the
 * application loads with its cipher and version check on. The first test feeds in its own fields
 * and needs no files; the second adds the content folder first, because Load takes the
 * configuration from there.
 */
#include "server/configuration/app_config_root.h"

#include <gtest/gtest.h>

#include "engine/assets/files.h"

namespace {

TEST(AppConfigRoot, BuildsItsAddresses) {
    AppConfigRoot config;
    FromJson(R"({"AssetBundleVersion": 3, "AppVersion": 41, "ServerVersion": 12, "CachedBranchName": "B",
                 "DevelopmentServerRootUrl": "http://dev", "ProductionServerRootUrl": "http://live",
                 "AppleMarketUrl": "http://apple",
                 "BuildProfile": {"GameDataUrl": "Production", "BundleRemoteUrl": "Static"}})",
             config);
    config.StaticServerRootUrl = "http://static";
    EXPECT_EQ(config.RequestUrl(), "http://dev");
    EXPECT_EQ(config.GameDataUrl(), "http://live/app/12/data/json/game.json");
    EXPECT_EQ(config.GetServerVersion(ServerType::Static), "app");
    // "Static" picks the static root, B is the cached branch, and 3.41 joins AssetBundleVersion 3
    // with AppVersion 41.
    EXPECT_EQ(config.RemoteBundleUrl(), "http://static/resources/AssetBundles/B/Android/3.41/");
    EXPECT_EQ(config.ContentOperationUrl(), "http://dev/receivers/bundles/static.php");
    config.CurrentAppStore = AppConfigRoot::AppStore::Apple;
    EXPECT_EQ(config.GetMarketUrl(), "http://apple");
    // A store without an address ends in an exception, not in an empty string.
    config.CurrentAppStore = AppConfigRoot::AppStore(2);
    EXPECT_THROW(config.GetMarketUrl(), std::out_of_range);
}

TEST(AppConfigRoot, ComesWithTheApplication) {
    Files files;
    files.AddFolder("content");
    AppConfigRoot config;
    config.Load();
    EXPECT_TRUE(config.BuildProfile.IsCipher());
    EXPECT_TRUE(config.BuildProfile.IsNeedCheckVersion());
    EXPECT_FALSE(config.RequestUrl().empty());
}

}  // namespace
