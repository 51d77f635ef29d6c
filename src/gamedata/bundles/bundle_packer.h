#pragma once
#include <filesystem>
#include <string>
#include <vector>

struct PackReport {
    std::vector<std::string> Errors;
    int Built = 0, Unchanged = 0;  // bundles
};

/// The last step of building the content: shares the built files out as "bundles.json" among them says.
///
///     OUT/bundles/Art/0_(ic)_icons.zip        what the content server offers, with manifests and lists of sizes
///     OUT/AssetBundles/Art/0_(ic)_icons       the first set, which comes with the application
///     OUT/templates/kit/card.json             everything that is in no bundle, at its own place
///
/// Only what changed is packed again, and the same files give the same bytes. `toolDigest` stands for the version of
/// the tool: another one packs everything anew.
PackReport PackBundles(const std::filesystem::path& files, const std::filesystem::path& out,
                       const std::string& toolDigest);
