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

/// The files that the game brings along or has downloaded, by names such as "templates/kit/card.json". What was added
/// later goes before what is there, so a download replaces what came with the application. Work in the background may
/// read here too.
class Files : public Current<Files> {
public:
    void AddFolder(std::filesystem::path folder);
    /// The files inside of a bundle, for as long as it is loaded.
    void AddBundle(std::shared_ptr<const BundleFile> bundle);
    void RemoveBundle(const BundleFile& bundle);

    std::optional<std::string> Read(std::string_view name) const;
    /// Reads one file later, even when its bundle has been unloaded by then. Empty when there is no such file.
    using Reader = std::function<std::optional<std::string>()>;
    Reader ReaderOf(std::string_view name) const;
    bool Has(std::string_view name) const;
    /// For libraries that open files by themselves: only files in folders have a path.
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
