#pragma once
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/json.h"

/// The designers' export: one large document of sections, put together from many files. Knows where every row was
/// written.
class DesignExport {
public:
    struct File {
        std::string Name;  // as messages show it
        std::string Text;

        /// Reads a file. The text is empty when there is no such file.
        static File Read(const std::filesystem::path& path);
    };
    /// Reads all JSON files of a folder and of those below it, in the order of their names.
    static std::vector<File> ReadFolder(const std::filesystem::path& folder);

    /// Puts the files of the design data together. Leaves out unreadable files, and members that an earlier file has
    /// already; `errors` tells of both.
    DesignExport(std::vector<File> files, std::vector<std::string>& errors);

    const Json& Root() const { return _root; }
    /// Returns a section of the export by its name; null when no file brings it.
    const Json* Section(const std::string& name) const;
    /// Returns a complaint about each section that nothing has read: its name is misspelt.
    std::vector<std::string> UnreadSections() const;

    /// Adds the file and line of a mistake to the complaint about it: "houses.json:12:20: storage.101.devel.1.time:
    /// expected a whole number". `path` leads to the value that was read; the complaint may begin with the way from
    /// there to the mistake, as a `JsonError` does.
    std::string Complaint(std::string path, std::string_view complaint) const;

private:
    /// Where a row of the design data was written: its file, and its key or number there. The number changes when lists
    /// of files are joined.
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
