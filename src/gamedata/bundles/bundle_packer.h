#pragma once
#include <filesystem>
#include <string>
#include <vector>

struct PackReport {
    std::vector<std::string> Errors;
    int Built = 0, Unchanged = 0;  // numbers of bundles
};

/// Packs the built files into bundles, as "bundles.json" among them says. This is the last step of the content build.
///
///     OUT/bundles/Art/0_(ic)_icons.zip        what the content server offers, with manifests and lists of sizes
///     OUT/AssetBundles/Art/0_(ic)_icons       the first set, which comes with the application
///     OUT/templates/kit/card.json             everything that is in no bundle, at its own place
///
/// Packs only those bundles again whose files have changed; the same files give the same bytes. `toolDigest` stands for
/// the version of the build tool: a new one packs everything anew.
PackReport PackBundles(const std::filesystem::path& files, const std::filesystem::path& out,
                       const std::string& toolDigest);
