/*
 * Holds the settings of one build: which server serves each purpose, how statistics are sent, and
 * a group of parameters for each pipeline step. `AppConfigRoot` has a `BuildProfile` as a member
 * and lists it in its own `Describe`, so the groups nest in the JSON as they nest here. Each
 * `Describe` pairs a JSON key with a member pointer. Values that the JSON leaves out keep the
 * defaults written beside the members.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"

enum class ServerType { Development, Production, Static };
inline auto Names(ServerType) {
    using enum ServerType;
    // These texts are data as well as labels. Profiles store them, and
    // `AppConfigRoot::ContentOperationUrl` lower-cases them into the name of a script, so
    // "Production" leads to "production.php". Renaming one affects both.
    return EnumNames<ServerType>{{"Development", Development}, {"Production", Production}, {"Static", Static}};
}

/// Whether analytics events are sent, and whether they count as a test's or as real players'.
enum class StatisticsSendingType { None, Testing, Production };
inline auto Names(StatisticsSendingType) {
    using enum StatisticsSendingType;
    // Profiles store the mode by these texts, so a renamed one no longer matches files written
    // with the old name.
    return EnumNames<StatisticsSendingType>{{"None", None}, {"Testing", Testing}, {"Production", Production}};
}

// ---- settings for the steps of the build pipeline. Only `BuildPlayerPipelineTaskParams` is read while the game runs.

struct UpdateDataPipelineTaskParams {
    std::vector<std::string> PathesToLookup{"Assets/Resources", "Assets/BundledAssets/GameDataSO",
                                            "Assets/Editor/ScriptableObjects", "Assets/Resources/RuntimeModels"};
    // Switches start as false, so a profile has to name each one that it wants on.
    bool ReimportingAssets = false, UpdatingLocales = false, UpdatingGameData = false, Logging = false,
         StrictMode = false;

    static void Describe(auto& f) {
        using P = UpdateDataPipelineTaskParams;
        // The key repeats the unusual spelling of the member. Correcting it here alone would stop
        // it matching files that hold the old key.
        f("PathesToLookup", &P::PathesToLookup);
        f("ReimportingAssets", &P::ReimportingAssets);
        f("UpdatingLocales", &P::UpdatingLocales);
        f("UpdatingGameData", &P::UpdatingGameData);
        f("Logging", &P::Logging);
        f("StrictMode", &P::StrictMode);
    }
};

struct UpdateTexturePipelineTaskParams {
    // The last member is spelled with Latin letters only, while its key is not. Searching the code
    // for the key as copied from a profile therefore does not lead to this member.
    bool IsNeedWipeOldTextures = false, UpdateStaticIcons = false, CopyIconsByUpdate = false,
         UpdateSpriteAtlasesForIconsByUpdate = false;

    static void Describe(auto& f) {
        using P = UpdateTexturePipelineTaskParams;
        f("IsNeedWipeOldTextures", &P::IsNeedWipeOldTextures);
        f("UpdateStaticIcons", &P::UpdateStaticIcons);
        f("CopyIconsByUpdate", &P::CopyIconsByUpdate);
        // The first "a" in this field's name is a Cyrillic letter, as in the existing build profiles.
        f("Upd\u0430teSpriteAtlasesForIconsByUpdate", &P::UpdateSpriteAtlasesForIconsByUpdate);
    }
};

struct BuildBundlesPipelineTaskParams {
    bool IsNeedConstructArtReport = false, IsForceAssetsBuild = false;
    std::vector<std::string> DataAssetBundleNames{"gd_all", "languages"};

    static void Describe(auto& f) {
        using P = BuildBundlesPipelineTaskParams;
        f("IsNeedConstructArtReport", &P::IsNeedConstructArtReport);
        f("IsForceAssetsBuild", &P::IsForceAssetsBuild);
        f("DataAssetBundleNames", &P::DataAssetBundleNames);
    }
};

struct DeployBundlePipelineTaskParams {
    bool IsWipeContentOnServerBeforeUpload = false;

    static void Describe(auto& f) {
        f("IsWipeContentOnServerBeforeUpload", &DeployBundlePipelineTaskParams::IsWipeContentOnServerBeforeUpload);
    }
};

// `BuildProfile` forwards five of these switches through short getters. The other members,
// `CipherKey` among them, are reached through `BuildPlayerPipelineParams` itself.
struct BuildPlayerPipelineTaskParams {
    std::string BuildPath;
    bool IsNeedIncrementAndroidBundleVersionCode = false, IsNeedIncrementPlayerVersion = false,
         IsNeedIncrementBundleVersion = false;
    bool IsNeedCheckVersion = false;  // asks the server whether the game is new enough
    // `IsNeedDebug` is one of two conditions for the map editor:
    // `AppConfigRoot::IsMapEditorEnabled` also wants the choice from the command line.
    bool IsCrashReportCollectionEnabled = false, IsNeedObfuscate = false, IsNeedDebug = false;
    bool IsLogEnable = false, IsStatisticLogEnable = false;
    bool IsNeedAndroidAppBundle = false, IsSplitApplicationBinary = false;
    // Decides only how records are written. Turning it on or off between builds keeps older
    // records readable, as long as `CipherKey` stays the same.
    bool IsCipher = false;  // disguises stored records
    // Ten bits hold 0 to 1023, so keys that differ by a multiple of 1024 are equivalent: 0x780 has
    // the same lower ten bits as 0x380.
    int CipherKey = 0x380;  // the same in all builds that read the same store; only its lower ten bits count
    bool IsDeployOnServer = false;

    // A member that is added above also needs a line here, or the JSON cannot set it.
    static void Describe(auto& f) {
        using P = BuildPlayerPipelineTaskParams;
        f("BuildPath", &P::BuildPath);
        f("IsNeedIncrementAndroidBundleVersionCode", &P::IsNeedIncrementAndroidBundleVersionCode);
        f("IsNeedIncrementPlayerVersion", &P::IsNeedIncrementPlayerVersion);
        f("IsNeedIncrementBundleVersion", &P::IsNeedIncrementBundleVersion);
        f("IsNeedCheckVersion", &P::IsNeedCheckVersion);
        f("IsCrashReportCollectionEnabled", &P::IsCrashReportCollectionEnabled);
        f("IsNeedObfuscate", &P::IsNeedObfuscate);
        f("IsNeedDebug", &P::IsNeedDebug);
        f("IsLogEnable", &P::IsLogEnable);
        f("IsStatisticLogEnable", &P::IsStatisticLogEnable);
        f("IsNeedAndroidAppBundle", &P::IsNeedAndroidAppBundle);
        f("IsSplitApplicationBinary", &P::IsSplitApplicationBinary);
        f("IsCipher", &P::IsCipher);
        f("CipherKey", &P::CipherKey);
        f("IsDeployOnServer", &P::IsDeployOnServer);
    }
};

/// Which servers a build talks to and which behaviours it switches on.
class BuildProfile {
public:
    std::string GitBranchRegex;
    // The three choices are independent, so a build can send requests to one server and fetch
    // bundles from another. `GameDataUrl` leads to the data for tools and `RequestUrl` to the
    // game's requests. `BundleRemoteUrl` serves two purposes: it picks the download root and also
    // the receiver for uploads, so changing it moves both.
    ServerType GameDataUrl = ServerType::Development;
    ServerType RequestUrl = ServerType::Development;
    ServerType BundleRemoteUrl = ServerType::Development;
    StatisticsSendingType StatisticSendingType = StatisticsSendingType::None;

    UpdateDataPipelineTaskParams UpdateDataPipelineParams;
    UpdateTexturePipelineTaskParams UpdateTexturePipelinesParams;
    BuildBundlesPipelineTaskParams BuildBundlesPipelineParams;
    DeployBundlePipelineTaskParams DeployBundlePipelineParams;
    BuildPlayerPipelineTaskParams BuildPlayerPipelineParams;

    bool IsNeedCheckVersion() const { return BuildPlayerPipelineParams.IsNeedCheckVersion; }
    bool IsNeedDebug() const { return BuildPlayerPipelineParams.IsNeedDebug; }
    bool IsLogEnable() const { return BuildPlayerPipelineParams.IsLogEnable; }
    bool IsStatisticLogEnable() const { return BuildPlayerPipelineParams.IsStatisticLogEnable; }
    bool IsCipher() const { return BuildPlayerPipelineParams.IsCipher; }

    static void Describe(auto& f) {
        using P = BuildProfile;
        f("GitBranchRegex", &P::GitBranchRegex);
        // `ByName` ties these four fields to the texts from `Names`, so a profile says
        // "Production" and not a number. The order of the enumerators can then change without
        // altering what a profile means.
        f("GameDataUrl", &P::GameDataUrl, ByName);
        f("RequestUrl", &P::RequestUrl, ByName);
        f("BundleRemoteUrl", &P::BundleRemoteUrl, ByName);
        f("StatisticSendingType", &P::StatisticSendingType, ByName);
        f("UpdateDataPipelineParams", &P::UpdateDataPipelineParams);
        // The plural "Pipelines" occurs in this key only, and a profile has to repeat it exactly.
        f("UpdateTexturePipelinesParams", &P::UpdateTexturePipelinesParams);
        f("BuildBundlesPipelineParams", &P::BuildBundlesPipelineParams);
        f("DeployBundlePipelineParams", &P::DeployBundlePipelineParams);
        f("BuildPlayerPipelineParams", &P::BuildPlayerPipelineParams);
    }
};
