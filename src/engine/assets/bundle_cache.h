#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/assets/bundle.h"
#include "engine/core/current.h"

/// Asks for one version of a bundle, named by its hash or, where the hash is not known before, by a number.
struct BundleRequest {
    std::string Name;
    std::string Address;  // http(s), the name of one of the game's own files, or a path
    std::string Hash = {};
    unsigned Version = 0;     // used without a hash
    bool IsForLater = false;  // only kept on the device, and not opened
    /// Called once a frame while the bundle is downloaded, with the number of bytes so far.
    std::function<void(std::int64_t bytes)> Arriving = {};
};

struct BundleResult {
    bool IsNetworkError = false, IsHttpError = false;
    bool IsThere = false;              // the whole bundle is on the device
    bool IsAnotherVersion = false;     // the server has no bundle with the hash asked for, or no longer
    bool IsStorageError = false;       // the device could not store what was downloaded
    std::string Error;                 // what went wrong, also when the download was no bundle or the wrong one
    std::int64_t DownloadedBytes = 0;  // 0 when the bundle was in the cache
    Ref<::Bundle> Bundle;              // null when the bundle is only wanted for later
};

/// Keeps downloaded bundles on the device, several versions of each, so that nothing is downloaded twice.
class BundleCache : public Current<BundleCache> {
public:
    explicit BundleCache(std::filesystem::path folder);

    /// Opens a bundle, and downloads it first if the cache does not have all of it.
    ///
    ///     BundleResult result = co_await BundleCache::Load(request);
    static Task<BundleResult> Load(BundleRequest request);

    /// The hashes of all cached versions of a bundle.
    std::vector<std::string> Hashes(const std::string& name) const;
    void DeleteAllBut(const std::string& name, const std::string& hash);
    void DeleteAll(const std::string& name);
    /// Deletes all versions of all bundles from the cache; bundles that are open stay open.
    void Clear();
    /// The cached versions of a bundle that are named by numbers; the largest comes last.
    std::vector<unsigned> Versions(const std::string& name) const;
    void DeleteVersion(const std::string& name, unsigned version);

private:
    std::filesystem::path FolderOf(const std::string& name) const;

    std::filesystem::path _folder;
    int _downloads = 0;  // counts downloads, to name their unfinished files
};
