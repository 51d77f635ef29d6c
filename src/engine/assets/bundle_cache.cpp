/*
 * Keeps bundles as files named "bundles/NAME/VERSION" below the cache folder. Load first tries the
 * stored file on a worker thread. If that gives nothing, it brings the bundle into the
 * "unfinished" folder, checks it there and only then renames it to its stored name, so a partial
 * download never takes that name. The result is opened through Assets unless it is only wanted for
 * later. The remaining methods find versions by their file names alone, without opening them.
 */
#include "engine/assets/bundle_cache.h"

#include <algorithm>
#include <charconv>

#include "engine/assets/background.h"
#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "engine/net/http.h"

namespace {
constexpr const char* Unfinished = "unfinished";
constexpr std::int64_t LargestBundle = 1 << 30;

/// Turns any text into a harmless file name: the names and hashes of bundles come from a server.
std::string SafeName(std::string_view text) {
    std::string safe;
    for (const char c : text) {
        // Other characters become a percent sign and two hex digits: "ui/main.1" turns into
        // "ui%2fmain%2e1", so a name can neither add a folder nor mean the parent folder. The
        // percent sign is escaped as well, which keeps different texts apart. The cast is needed
        // because isalnum is undefined for negative values.
        const bool isPlain =
            std::isalnum(static_cast<unsigned char>(c)) || std::string_view("_-(),").find(c) != std::string_view::npos;
        safe += isPlain ? std::string(1, c) : fmt::format("%{:02x}", static_cast<unsigned char>(c));
    }
    return safe;
}

std::string VersionName(const BundleRequest& request) {
    // The first letter keeps hashes and numbers apart: version 12 is "v12", while the hash "12" is
    // "h12".
    return request.Hash.empty() ? fmt::format("v{}", request.Version) : "h" + SafeName(request.Hash);
}

using OpenFile = std::shared_ptr<const BundleFile>;

/// Thrown for a bundle that is whole, but not the version asked for.
struct AnotherVersion : BundleError {
    using BundleError::BundleError;
};

OpenFile OpenChecked(const std::filesystem::path& path, const std::string& hash) {
    auto file = std::make_shared<const BundleFile>(path);
    // Compared before the full check, so that a different bundle is reported as another version.
    // An empty hash accepts whatever version the file holds.
    if (!hash.empty() && file->Hash() != hash)
        throw AnotherVersion(fmt::format("bundle {}: is {} instead of {}", path.string(), file->Hash(), hash));
    file->Check();
    return file;
}
}  // namespace

BundleCache::BundleCache(std::filesystem::path folder) : _folder(std::move(folder)) {
    std::error_code ignored;  // errors show when a bundle is stored
    if (std::filesystem::exists(_folder, ignored) && !std::filesystem::is_directory(_folder, ignored))
        throw std::runtime_error(_folder.string() +
                                 " is a file. Remove it: the game keeps its downloads in a folder"
                                 " of that name.");
    // Removes what downloads of an earlier run left behind. The counter starts again at 0 with
    // each cache object, so old files could otherwise have the names of new ones.
    std::filesystem::remove_all(_folder / Unfinished, ignored);
    std::filesystem::create_directories(_folder / Unfinished, ignored);
}

std::filesystem::path BundleCache::FolderOf(const std::string& name) const {
    return _folder / "bundles" / SafeName(name);
}

Task<BundleResult> BundleCache::Load(BundleRequest request) {
    BundleResult result;
    const std::filesystem::path stored = Get().FolderOf(request.Name) / VersionName(request);
    OpenFile file;
    // The lambda holds copies of the path and the hash because it runs on another thread. A null
    // result means that the bundle has to be fetched.
    auto openStored = [stored, hash = request.Hash]() -> OpenFile {
        if (!std::filesystem::exists(stored)) return nullptr;
        try {
            return OpenChecked(stored, hash);
        } catch (const BundleError&) {
            std::filesystem::remove(stored);  // the broken bundle is downloaded again
            return nullptr;
        }
    };
    file = co_await Background::Run(openStored);

    if (!file) {
        // Each fetch gets its own number, so two requests for the same bundle at the same time do
        // not write to one file.
        const std::filesystem::path unfinished = Get()._folder / Unfinished / std::to_string(++Get()._downloads);
        // For a download the source stays equal to the unfinished file; for a local address it
        // becomes the original. The store step compares the two to decide whether a copy is
        // needed.
        std::filesystem::path source = unfinished;
        if (request.Address.starts_with("http")) {
            HttpRequest download;
            download.Url = request.Address;
            download.SaveTo = unfinished;
            download.LargestBody = LargestBundle;
            HttpCall call(std::move(download));
            // Goes frame by frame instead of awaiting the call straight away, so that Arriving can
            // report the progress.
            for (call.Start(); !call.IsDone(); co_await NextFrame())
                if (request.Arriving) request.Arriving(call.Received());
            const HttpResult answer = co_await call;
            result.IsNetworkError = answer.IsNetworkError;
            result.IsHttpError = answer.IsHttpError;
            result.IsStorageError = answer.IsStorageError;
            // Only a request with a hash can tell this from a 404; for a numbered version it stays
            // a plain HTTP error.
            result.IsAnotherVersion = answer.Code == 404 && !request.Hash.empty();
            result.Error = answer.Error;
            result.DownloadedBytes = answer.Bytes;
        } else {
            // The address is looked up among the game's own files first, and taken as a path if it
            // is not found there.
            source = Files::Get().Find(request.Address).value_or(request.Address);
            std::error_code error;
            const auto size = std::filesystem::file_size(source, error);
            // A local file that cannot be found or measured counts as a network error, so callers
            // handle it like a failed download.
            result.IsNetworkError = bool(error);
            if (error)
                result.Error = fmt::format("{}: {}", source.string(), error.message());
            else
                result.DownloadedBytes = std::int64_t(size);
        }
        if (result.IsNetworkError || result.IsHttpError) {
            std::error_code ignored;
            std::filesystem::remove(unfinished, ignored);
            co_return result;
        }
        auto store = [stored, unfinished, source, hash = request.Hash] {
            try {
                if (source != unfinished) std::filesystem::copy_file(source, unfinished);
                // The check comes before the rename, so a bundle that fails it is removed and
                // never reaches its stored name.
                OpenFile whole = OpenChecked(unfinished, hash);
                std::filesystem::create_directories(stored.parent_path());
                std::filesystem::rename(unfinished, stored);
                return whole;
            } catch (...) {
                std::error_code ignored;
                std::filesystem::remove(unfinished, ignored);
                throw;
            }
        };
        try {
            file = co_await Background::Run(store);
        } catch (const std::exception& error) {
            // A filesystem error means that the device failed to store the bundle; other
            // exceptions leave this flag false, and the wrong version has a flag of its own.
            result.IsStorageError = dynamic_cast<const std::filesystem::filesystem_error*>(&error);
            result.Error = error.what();
            result.IsAnotherVersion = dynamic_cast<const AnotherVersion*>(&error) != nullptr;
            Log::Error("{} from {}", error.what(), request.Address);
            co_return result;
        }
    }
    result.IsThere = true;
    if (!request.IsForLater) result.Bundle = &Assets::Get().Open(request.Name, file);
    co_return result;
}

std::vector<std::string> BundleCache::Hashes(const std::string& name) const {
    std::vector<std::string> hashes;
    std::error_code none;
    // With an error code instead of an exception, a bundle that has no folder yet simply gives an
    // empty list.
    for (const auto& entry : std::filesystem::directory_iterator(FolderOf(name), none))
        if (const std::string version = entry.path().filename().string(); version[0] == 'h')
            hashes.push_back(version.substr(1));
    std::ranges::sort(hashes);
    return hashes;
}

void BundleCache::DeleteAllBut(const std::string& name, const std::string& hash) {
    std::error_code error;
    // An empty hash keeps nothing, which DeleteAll relies on. Versions named by numbers are
    // deleted in either case, as their names start with "v" and never equal one with "h".
    for (const auto& entry : std::filesystem::directory_iterator(FolderOf(name), error))
        if (hash.empty() || entry.path().filename() != "h" + SafeName(hash))
            std::filesystem::remove(entry.path(), error);
}

void BundleCache::DeleteAll(const std::string& name) {
    DeleteAllBut(name, {});
}

void BundleCache::Clear() {
    std::error_code error;
    // Deletes the cached files but not their folders, because a new bundle may just be on its way into one of them.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder / "bundles", error))
        if (entry.is_regular_file(error)) std::filesystem::remove(entry.path(), error);
}

std::vector<unsigned> BundleCache::Versions(const std::string& name) const {
    std::vector<unsigned> versions;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(FolderOf(name), none)) {
        const std::string version = entry.path().filename().string();
        unsigned number = 0;
        // A bare "v" leaves no digits to read and a number too large for unsigned is an error, so
        // both are left out.
        if (version[0] == 'v' &&
            std::from_chars(&version[1], version.data() + version.size(), number).ec == std::errc())
            versions.push_back(number);
    }
    // Sorted as numbers, so 9 comes before 10, which sorting the file names would turn round.
    std::ranges::sort(versions);
    return versions;
}

void BundleCache::DeleteVersion(const std::string& name, unsigned version) {
    std::error_code ignored;
    // The name must have the same form as in VersionName. Deleting a version that is not stored
    // does nothing.
    std::filesystem::remove(FolderOf(name) / fmt::format("v{}", version), ignored);
}
