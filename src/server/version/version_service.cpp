/*
 * Fetches the server's version and compares it with the three numbers in the app config. The
 * answer is kept in the singleton, where a non-empty text means that the question is settled. An
 * empty answer changes nothing, so a later call asks again.
 */
#include "server/version/version_service.h"

#include <array>
#include <charconv>

#include "engine/core/text/strings.h"
#include "foundation/failures/exceptions.h"
#include "server/configuration/app_config_root.h"
#include "server/requests/web_request_service.h"

namespace {

struct GetVersionData {
    AppConfigRoot::AppStore currentAppStore;
    static void Describe(Fields<GetVersionData>& f) { f("currentAppStore", &GetVersionData::currentAppStore); }
};
struct VersionData {
    std::string version;
    static void Describe(Fields<VersionData>& f) { f("version", &VersionData::version); }
};

int Number(std::string_view text) {
    int number = 0;
    // Parsing stops at the first character that does not fit, so "7b" is refused. An empty text
    // leaves nothing unread and needs its own test.
    if (std::from_chars(text.data(), text.data() + text.size(), number).ptr != text.data() + text.size() ||
        text.empty())
        throw std::runtime_error("the server's version cannot be read");
    return number;
}

}  // namespace

Routine VersionService::CheckVersion() {
    const AppConfigRoot& config = AppConfigRoot::Get();
    if (!config.BuildProfile.IsNeedCheckVersion() || !Instance()._versionFromServer.empty()) co_return;

    WWWPostData request("version", "get", ToJson(GetVersionData{config.CurrentAppStore}));
    request.IsNeedCheckVersion = false;
    std::string version;
    request.OnComplete = [&version](const JsonText& data) {
        VersionData answer;
        FromJson(data.Text, answer);
        version = answer.version;
    };
    co_await WebRequestService::SendWebRequest(std::move(request));

    // Several requests may have asked for the version at once: only the first answer is compared.
    if (version.empty() || !Instance()._versionFromServer.empty()) co_return;
    // Kept before the comparison, so that later calls return early even when this one throws.
    Instance()._versionFromServer = version;
    Instance()._isVersionValid = !IsTooOldFor(version);
    if (!IsVersionValid()) throw VersionException();
}

bool VersionService::IsTooOldFor(const std::string& version) {
    const auto parts = Split(version, ".");
    if (parts.size() < 3) throw std::runtime_error("the server's version is incomplete");
    const int bundles = Number(parts[0]), application = Number(parts[1]), server = Number(parts[2]);
    const AppConfigRoot& config = AppConfigRoot::Get();
    // Content and application count as a pair, the protocol alone. Against "3.5.7", with protocol
    // 7, content 4 and application 1 pass, but content 3 and application 4 are too old.
    return config.AssetBundleVersion < bundles ||
           (config.AssetBundleVersion == bundles && config.AppVersion < application) || config.ServerVersion < server;
}
