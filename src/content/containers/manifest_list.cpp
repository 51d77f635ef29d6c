/*
 * Keeps a table of bundle hashes for each manifest name, and one shared index of which bundle
 * holds what. A name is filled once and then stays as it is until Forget or UnloadAssets, so a
 * caller with a newer manifest must call Forget first.
 */
#include "content/containers/manifest_list.h"

#include <algorithm>
#include <cctype>

#include "engine/core/log.h"

namespace {

/// True for a safe name of a bundle: names come from a server and become parts of paths and addresses.
bool IsName(std::string_view name) {
    // The parameter is an unsigned char because std::isalnum is undefined for negative values.
    // Dots and slashes fail the test, so "../x" is refused while "4_(wv)" passes.
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) {
        return std::isalnum(c) || std::string_view("_-(),").find(char(c)) != std::string_view::npos;
    });
}

}  // namespace

void ManifestList::ReceiveAssetsFromBundle(const std::string& name, const BundleManifest& manifest,
                                           const BundlesResources* resources) {
    if (_manifests.contains(name)) return;
    // A manifest without an index leaves the index of an earlier one in place.
    if (resources) _resources = resources;
    Manifest& bundles = _manifests[name];
    for (const auto& [bundle, hash] : manifest.Hashes)
        if (IsName(bundle) && !hash.empty())
            bundles[bundle] = hash;
        else
            Log::Error("manifest {}: \"{}\" is no bundle", name, bundle);
}

const ManifestList::Manifest* ManifestList::GetManifest(const std::string& name) const {
    const auto found = _manifests.find(name);
    return found == _manifests.end() ? nullptr : &found->second;
}
