/*
 * Works out from a bundle's name alone which group it falls into, which world it belongs to, and
 * whether it comes with the application.
 */
#include "gamedata/bundles/bundle_groups.h"

#include <algorithm>

bool BundleGroupData::Matches(std::string_view bundleName) const {
    // The pattern is kept together with its source text, so it is compiled once and again only
    // after `RegularString` has changed.
    if (!_regularEx || _regularEx->text != RegularString)
        _regularEx = Compiled{RegularString, Pattern(RegularString, Pattern::Case::Ignored)};
    return bool(_regularEx->pattern.Search(bundleName));
}

void BundleGroupData::Describe(Fields<BundleGroupData>& f) {
    using G = BundleGroupData;
    f("RegularString", &G::RegularString);
    f("TypeAssetContainer", &G::TypeAssetContainer);
    f("DownloadBehavior", &G::DownloadBehavior, ByName);
    f("UnpackBehavior", &G::UnpackBehavior, ByName);
}

// The order of the table matters: a broad pattern placed early hides later ones.
const BundleGroupData* BundleGroupDataModel::FirstFor(std::string_view bundleName) const {
    for (const BundleGroupData& group : Data)
        if (group.Matches(bundleName)) return &group;
    return nullptr;
}

std::string_view WorldTokenOf(std::string_view bundleName) {
    // Leading underscores are skipped, so "__2_units" gives "2". A name that is empty or has only
    // underscores gives an empty token.
    bundleName.remove_prefix(std::min(bundleName.find_first_not_of('_'), bundleName.size()));
    return bundleName.substr(0, bundleName.find('_'));
}

bool IsInFirstSet(const BundleGroupDataModel& groups, std::string_view bundleName) {
    // Bundles of world 1 and those for all worlds belong to the set whatever their groups say. The
    // underscore keeps "10_units" from counting as world 1.
    return bundleName.starts_with("0_") || bundleName.starts_with("1_") ||
           std::ranges::any_of(groups.Data, [&](const BundleGroupData& group) {
               return group.DownloadBehavior == DownloadBehavior::AtStartUp && group.Matches(bundleName);
           });
}
