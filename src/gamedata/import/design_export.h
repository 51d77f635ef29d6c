#pragma once
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/json.h"

/// The designers' export: one large document by sections, which many files bring. It knows of every row where it was
/// written.
class DesignExport {
public:
    struct File {
        std::string Name;  // as messages give it
        std::string Text;

        /// Empty when there is no such file.
        static File Read(const std::filesystem::path& path);
    };
    /// All files of a folder and those below it, in the order of their names.
    static std::vector<File> ReadFolder(const std::filesystem::path& folder);

    /// Files that cannot be read are left out, and so are members that there are already; `errors` tells of them.
    DesignExport(std::vector<File> files, std::vector<std::string>& errors);

    const Json& Root() const { return _root; }
    /// Null when no file brings it.
    const Json* Section(const std::string& name) const;
    /// Complains of each that nobody has asked for: its name is misspelt.
    std::vector<std::string> UnreadSections() const;

    /// "houses.json:12:20: storage.101.devel.1.time: expected a whole number": a complaint with its place. It may begin
    /// with a path of its own, as a `JsonError`'s does; `path` leads to what that begins at.
    std::string Complaint(std::string path, std::string_view complaint) const;

private:
    /// A row's place in its file; lists of several files are counted on.
    struct Origin {
        std::size_t file = 0;
        std::string row;
    };
    void Join(std::size_t file, const std::string& section, Json&& value, std::vector<std::string>& errors);

    std::vector<File> _files;
    Json _root = Json::object();
    std::map<std::pair<std::string, std::string>, Origin> _origins;  // by section and row
    mutable std::set<std::string> _asked;
};
