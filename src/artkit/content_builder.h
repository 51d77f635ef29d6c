#pragma once

// Turns the folder that people edit into the folder that the game loads.

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace artkit {

struct BuildReport {
    std::vector<std::string> Errors;  // one line each, "file:line:column: what" where the place is known
    int Built = 0, Unchanged = 0;     // counts of atlases, fonts, animations and copied files
};

/// Makes files out of whole source folders, such as the design data, which are then not copied.
struct Importer {
    struct Result {
        std::map<std::string, std::string> Files;  // the files' contents by their names in the built folder
        std::vector<std::string> Broken;           // names of files that could not be made
        std::vector<std::string> Errors;
    };
    std::vector<std::string> Folders;  // such as "design/"
    std::function<Result(const std::filesystem::path& source)> Import;
    std::string Digest = {};  // stands for the importer's version
};

/// Builds the content. pictures/NAME/ becomes the atlas pictures/NAME.json with its pages, fonts/ and animations/ what
/// they describe, sounds/ what the synthesiser makes of them, cursors/NAME.svg a PNG file; everything else is copied,
/// JSON files without their comments. Only what changed is built again, and what no longer has a source is removed. A
/// broken source is reported and left out. `toolDigest` stands for the tool's version: with another one, everything is
/// built anew but the sounds, which have `soundDigest` for that.
BuildReport BuildContent(const std::filesystem::path& source, const std::filesystem::path& out,
                         const std::string& toolDigest, const Importer& importer = {},
                         const std::string& soundDigest = {});

}  // namespace artkit
