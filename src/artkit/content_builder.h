// Turns the folder that people edit into the folder that the game loads.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace artkit {

struct BuildReport {
    std::vector<std::string> Errors;  // one line each, "file:line:column: what" where there is a place
    int Built = 0, Unchanged = 0;     // atlases, fonts, animations and copied files
};

// pictures/NAME/ becomes the atlas pictures/NAME.json with its pages, fonts/ and animations/ what they describe,
// sounds/ what the synthesiser makes of them; everything else is copied, JSON files without their comments. Only what
// changed since the last build is built again, and what no longer has a source is removed. A broken source is reported
// and left out, and the rest goes on. `toolDigest` stands for the version of the tool: another one builds everything
// anew.
BuildReport BuildContent(const std::filesystem::path& source, const std::filesystem::path& out,
                         const std::string& toolDigest);

}  // namespace artkit
