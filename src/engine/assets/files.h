#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <shared_mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/current.h"

class BundleFile;

/// The files that the game brings along or has downloaded, by names such as "templates/kit/card.json". Folders and
/// bundles added later are searched first, so a download replaces what came with the application. Threads in the
/// background may read files, too.
class Files : public Current<Files> {
public:
    void AddFolder(std::filesystem::path folder);
    /// Adds the files inside a bundle, for as long as the bundle is open.
    void AddBundle(std::shared_ptr<const BundleFile> bundle);
    void RemoveBundle(const BundleFile& bundle);

    std::optional<std::string> Read(std::string_view name) const;
    /// A function that reads one file later, even after the file's bundle was unloaded. `ReaderOf` answers an empty one
    /// when there is no such file.
    using Reader = std::function<std::optional<std::string>()>;
    Reader ReaderOf(std::string_view name) const;
    bool Has(std::string_view name) const;
    /// The path of a file, for libraries that open files by themselves. Files in bundles have none.
    std::optional<std::filesystem::path> Find(std::string_view name) const;
    /// Names of all files in a folder and below, in alphabetical order.
    std::vector<std::string> List(std::string_view folder) const;

private:
    struct Source {
        std::filesystem::path folder;
        std::shared_ptr<const BundleFile> bundle;  // instead of a folder
    };
    mutable std::shared_mutex _mutex;
    std::vector<Source> _sources;
};
