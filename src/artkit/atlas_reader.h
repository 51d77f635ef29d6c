#pragma once

// Reads the folder pictures/, where each atlas has a folder of its own: drawings, descriptions, and its atlas.json.

#include <set>
#include <string>
#include <vector>

#include "artkit/atlas.h"
#include "artkit/source_file.h"

namespace artkit {

struct AtlasFolders {
    std::vector<AtlasSource> Atlases;                // sorted by name
    std::set<std::string, std::less<>> SpriteNames;  // the sprites that the game finds without naming their atlas
    std::set<std::string> Broken;                    // names of atlases with descriptions that cannot be read
    std::vector<std::string> Errors;
};

bool IsPicture(const SourceFile& source);

/// Reads the atlases from the pictures among the source files. What cannot be read is left out and listed in `Errors`.
AtlasFolders ReadAtlases(const std::vector<SourceFile>& sources);

}  // namespace artkit
