#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/text/pattern.h"

/// When a bundle is fetched: at each start, or with the world that it belongs to.
enum class DownloadBehavior { AtStartUp, ByUpdate };
inline auto Names(DownloadBehavior) {
    using enum DownloadBehavior;
    return EnumNames<DownloadBehavior>{{"AtStartUp", AtStartUp}, {"ByUpdate", ByUpdate}};
}
/// When a bundle's assets are handed out: once the bundle has come, or when one of them is first wanted.
enum class UnpackBehavior { AtOnce, Delayed };
inline auto Names(UnpackBehavior) {
    using enum UnpackBehavior;
    return EnumNames<UnpackBehavior>{{"AtOnce", AtOnce}, {"Delayed", Delayed}};
}

/// A group of content bundles, known by a pattern that is found in their names.
class BundleGroupData {
public:
    std::string RegularString;
    std::string TypeAssetContainer;  // the full name of the container that receives the assets
    ::DownloadBehavior DownloadBehavior = ::DownloadBehavior::AtStartUp;
    ::UnpackBehavior UnpackBehavior = ::UnpackBehavior::AtOnce;

    bool Matches(std::string_view bundleName) const;
    static void Describe(Fields<BundleGroupData>& f);

private:
    struct Compiled {
        std::string text;
        Pattern pattern;
    };
    mutable std::optional<Compiled> _regularEx;
};

/// The table of all bundle groups. The first group that matches a bundle decides when and how it comes; the containers
/// of all matching groups get its assets.
class BundleGroupDataModel final : public Asset {
public:
    std::vector<BundleGroupData> Data;

    /// Returns the first group that matches the bundle; null when none does.
    const BundleGroupData* FirstFor(std::string_view bundleName) const;
    static void Describe(auto& f) { f("_data", &BundleGroupDataModel::Data); }
};

/// Returns a bundle's world, with which its name begins: "1" of "1_(bs,ic)_units". "0" stands for all worlds.
std::string_view WorldTokenOf(std::string_view bundleName);

/// Whether a bundle comes with the application, so that a new player can begin without a download.
bool IsInFirstSet(const BundleGroupDataModel& groups, std::string_view bundleName);
