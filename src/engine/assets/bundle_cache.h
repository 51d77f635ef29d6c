#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/assets/bundle.h"
#include "engine/core/current.h"

/// One version of a bundle, named by its hash or, where that is not known before, by a number.
struct BundleRequest {
    std::string Name;
    std::string Address;  // http(s), the name of one of the game's own files, or a path
    std::string Hash = {};
    unsigned Version = 0;     // used without a hash
    bool IsForLater = false;  // only kept on the device, and not opened
    /// Hears once a frame how many bytes have come, while it is downloaded.
    std::function<void(std::int64_t bytes)> Arriving = {};
};

struct BundleResult {
    bool IsNetworkError = false, IsHttpError = false;
    bool IsThere = false;              // whole, on the device
    bool IsAnotherVersion = false;     // the server has no bundle with the hash asked for, or no longer
    bool IsStorageError = false;       // the device is to blame: it could not keep what came
    std::string Error;                 // also when what came was no bundle, or another one
    std::int64_t DownloadedBytes = 0;  // 0 when it was in the cache
    Ref<::Bundle> Bundle;              // null when it is for later
};

/// Keeps the bundles that the installation has loaded, several versions of each, so that nothing is loaded twice.
class BundleCache : public Current<BundleCache> {
public:
    explicit BundleCache(std::filesystem::path folder);

    /// Takes the bundle from the cache while it is whole there, or loads and keeps it. It is then open.
    ///
    ///     BundleResult result = co_await BundleCache::Load(request);
    static Task<BundleResult> Load(BundleRequest request);

    /// All calls are complete when they return: nobody has to wait for the cache.
    std::vector<std::string> Hashes(const std::string& name) const;
    void DeleteAllBut(const std::string& name, const std::string& hash);
    void DeleteAll(const std::string& name);
    /// All versions of all bundles; open ones stay open.
    void Clear();
    /// The cached versions of a bundle that is named by a number; the largest comes last.
    std::vector<unsigned> Versions(const std::string& name) const;
    void DeleteVersion(const std::string& name, unsigned version);

private:
    std::filesystem::path FolderOf(const std::string& name) const;

    std::filesystem::path _folder;
    int _downloads = 0;  // names unfinished files
};
