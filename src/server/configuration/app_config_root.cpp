/*
 * Fills the build's configuration from JSON and derives from it the addresses of servers, bundles,
 * game data and store pages. `Load` lays up to three layers over the member defaults, and later
 * ones win: the main file, the shipped profile, and the addresses of a running development server.
 * The address methods read the fields anew at each call, so call them after `Load`.
 */
#include "server/configuration/app_config_root.h"

#include <stdexcept>

#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "server/configuration/development_server.h"
#include "server/configuration/tool_choice.h"

void AppConfigRoot::Load() {
    constexpr const char* File = "RuntimeModels/AppConfigRoot.json";
    if (const auto text = Files::Get().Read(File))
        FromJson(*text, *this);
    else
        Log::Error("{} is missing", File);
    // Here a missing file is not just logged: `value()` throws. The profile is read into the whole
    // configuration, so it can replace root fields as well as those of `BuildProfile`.
    if (ToolChoice::Has(&ToolChoice::IsShipped))
        FromJson(Files::Get().Read("RuntimeModels/ShippedProfile.json").value(), *this);
    // Comes last, because both files can set these two addresses and the server started for this
    // run has to win.
    if (!DevelopmentServer::Exists()) return;
    DevelopmentServerRootUrl = DevelopmentServer::Get().RootUrl;
    ConnectivityCheckUrl = DevelopmentServer::Get().ConnectivityCheckUrl;
}

bool AppConfigRoot::IsMapEditorEnabled() const {
    return BuildProfile.IsNeedDebug() && ToolChoice::Has(&ToolChoice::IsMapEditor);
}

const std::string& AppConfigRoot::GetRootUrl(ServerType type) const {
    switch (type) {
        case ServerType::Static:
            return StaticServerRootUrl;
        case ServerType::Production:
            return ProductionServerRootUrl;
        default:
            return DevelopmentServerRootUrl;
    }
}

std::string AppConfigRoot::GetServerVersion(ServerType type) const {
    return type == ServerType::Production ? "app/" + std::to_string(ServerVersion) : "app";
}

std::string AppConfigRoot::GetDataRootUrl() const {
    const ServerType type = BuildProfile.GameDataUrl;
    // With `ServerVersion` 12, the production root is followed by "/app/12/data", and any other
    // root by "/app/data".
    return GetRootUrl(type) + "/" + GetServerVersion(type) + "/data";
}

std::string AppConfigRoot::RemoteBundleUrl() const {
    // Branch "main" with versions 3 and 7 ends in "/resources/AssetBundles/main/Android/3.7/". The
    // closing slash is part of the result, so a bundle's name can follow directly.
    return fmt::format("{}/resources/AssetBundles/{}/{}/{}.{}/", GetRootUrl(BuildProfile.BundleRemoteUrl),
                       CachedBranchName, Platform, AssetBundleVersion, AppVersion);
}

std::string AppConfigRoot::ContentOperationUrl() const {
    const ServerType server = BuildProfile.BundleRemoteUrl;
    // The target server shows only in the script's name: "develop", "production" or "static". The
    // host stays the development server.
    const std::string receiver = server == ServerType::Development ? "develop" : ToLower(NameOf(server));
    return receiver.empty() ? "" : fmt::format("{}/receivers/bundles/{}.php", DevelopmentServerRootUrl, receiver);
}

const std::string& AppConfigRoot::GetMarketUrl() const {
    switch (CurrentAppStore) {
        case AppStore::Android:
            return AndroidMarketUrl;
        case AppStore::Apple:
            return AppleMarketUrl;
    }
    // Reached when the field holds a number other than 1 or 8.
    throw std::out_of_range("CurrentAppStore");
}

void AppConfigRoot::Describe(Fields<AppConfigRoot>& f) {
    using C = AppConfigRoot;
    f("AssetBundleVersion", &C::AssetBundleVersion);
    f("AppVersion", &C::AppVersion);
    f("ServerVersion", &C::ServerVersion);
    f("AndroidBundleVersionCode", &C::AndroidBundleVersionCode);
    f("CurrentAppStore", &C::CurrentAppStore);
    f("CachedBranchName", &C::CachedBranchName);
    f("StaticServerRootUrl", &C::StaticServerRootUrl);
    f("ProductionServerRootUrl", &C::ProductionServerRootUrl);
    f("DevelopmentServerRootUrl", &C::DevelopmentServerRootUrl);
    f("PrivacyLink", &C::PrivacyLink);
    f("AndroidMarketUrl", &C::AndroidMarketUrl);
    f("AppleMarketUrl", &C::AppleMarketUrl);
    f("CommunityLink", &C::CommunityLink);
    f("SupportMail", &C::SupportMail);
    f("ConnectivityCheckUrl", &C::ConnectivityCheckUrl);
    f("RequestSalt", &C::RequestSalt);
    f("IsOlderTutorial", &C::IsOlderTutorial);
    f("BuildProfile", &C::BuildProfile);
}
