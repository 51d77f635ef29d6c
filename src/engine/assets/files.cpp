/*
 * Looks up files by name in a stack of folders and bundles, from the newest source to the oldest.
 * `ReaderOf` makes the choice under the lock and answers a function that does the reading later
 * without it; `Read` simply calls that function at once. Lookups share the lock, while adding or
 * removing a source takes it alone. Names that could lead out of the folders are turned away
 * before a folder is searched.
 */
#include "engine/assets/files.h"

#include <algorithm>
#include <mutex>
#include <set>

#include "engine/assets/bundle_file.h"
#include "engine/assets/data_file.h"
#include "engine/core/log.h"

namespace {
/// Whether a file's name stays within the game's folders: names come from data too, and must not lead out.
bool IsInside(std::string_view name) {
    const std::filesystem::path path(name);
    return !name.empty() && path.is_relative() && std::find(path.begin(), path.end(), "..") == path.end();
}

// Turns a broken part into a missing file, with an entry in the log, so that callers of a `Reader`
// have one kind of failure to handle.
std::optional<std::string> ReadPart(const BundleFile& bundle, const BundleFile::Part& part) {
    try {
        return bundle.Read(part);
    } catch (const BundleError& error) {
        Log::Error("{}", error.what());
        return std::nullopt;
    }
}
}  // namespace

void Files::AddFolder(std::filesystem::path folder) {
    std::unique_lock lock(_mutex);
    _sources.push_back({std::move(folder), nullptr});
}

void Files::AddBundle(std::shared_ptr<const BundleFile> bundle) {
    std::unique_lock lock(_mutex);
    _sources.push_back({{}, std::move(bundle)});
}

void Files::RemoveBundle(const BundleFile& bundle) {
    std::unique_lock lock(_mutex);
    // Compares addresses, not content, and does nothing when the bundle is not there. Readers made
    // earlier still share the bundle, so its file stays open until the last of them is gone.
    std::erase_if(_sources, [&](const Source& source) { return source.bundle.get() == &bundle; });
}

std::optional<std::string> Files::Read(std::string_view name) const {
    const Reader read = ReaderOf(name);
    // An empty `Reader` must not be called: it would throw `std::bad_function_call`.
    return read ? read() : std::nullopt;
}

Files::Reader Files::ReaderOf(std::string_view name) const {
    if (!IsInside(name)) return nullptr;
    std::shared_lock lock(_mutex);
    for (auto source = _sources.rbegin(); source != _sources.rend(); ++source) {
        std::error_code error;
        if (source->bundle) {
            // `part` points into the bundle, so the function below must hold the shared pointer as
            // well; the pointer alone would dangle once the bundle is gone.
            if (const BundleFile::Part* part = source->bundle->Find(name))
                return [bundle = source->bundle, part] { return ReadPart(*bundle, *part); };
        } else if (const auto path = source->folder / name; std::filesystem::is_regular_file(path, error)) {
            return [path] { return DataFile::Read(path); };
        }
    }
    return nullptr;
}

bool Files::Has(std::string_view name) const {
    // `Find` takes and releases the lock itself, so it must be called before the lock below: a
    // thread may not lock a `std::shared_mutex` that it already holds.
    if (Find(name)) return true;
    std::shared_lock lock(_mutex);
    return std::ranges::any_of(_sources,
                               [&](const Source& source) { return source.bundle && source.bundle->Find(name); });
}

std::optional<std::filesystem::path> Files::Find(std::string_view name) const {
    if (!IsInside(name)) return std::nullopt;
    std::shared_lock lock(_mutex);
    for (auto source = _sources.rbegin(); source != _sources.rend(); ++source) {
        std::error_code error;
        if (source->bundle) continue;
        if (const auto path = source->folder / name; std::filesystem::is_regular_file(path, error)) return path;
    }
    return std::nullopt;
}

std::vector<std::string> Files::List(std::string_view folder) const {
    // Names found in several sources appear once, and the set keeps them sorted.
    std::set<std::string> names;
    if (!IsInside(folder)) return {};
    // The empty step adds a closing slash: "templates" becomes "templates/", which does not match
    // "templates2/card.json".
    const std::string prefix = (std::filesystem::path(folder) / "").generic_string();
    std::shared_lock lock(_mutex);
    for (const Source& source : _sources) {
        std::error_code error;
        if (source.bundle) {
            for (const BundleFile::Part& part : source.bundle->Parts())
                if (part.Name.starts_with(prefix)) names.insert(part.Name);
            continue;
        }
        // A source without this folder sets `error` and gives an empty range instead of throwing.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(source.folder / folder, error))
            if (entry.is_regular_file(error))
                names.insert(entry.path().lexically_relative(source.folder).generic_string());
    }
    return {names.begin(), names.end()};
}
