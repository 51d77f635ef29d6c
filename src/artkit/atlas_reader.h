#pragma once

// Reads the folder pictures/, where each atlas has a folder of its own: drawings, descriptions, and its atlas.json.

#include <set>
#include <string>
#include <vector>

#include "artkit/atlas.h"
#include "artkit/source_file.h"

namespace artkit {

struct AtlasFolders {
    std::vector<AtlasSource> Atlases;                // by their names
    std::set<std::string, std::less<>> SpriteNames;  // by which the game finds pictures without their atlas
    std::set<std::string> Broken;                    // atlases with descriptions that cannot be read
    std::vector<std::string> Errors;
};

bool IsPicture(const SourceFile& source);

/// Of all sources, those of the pictures. What cannot be read is told in `Errors` and left out.
AtlasFolders ReadAtlases(const std::vector<SourceFile>& sources);

}  // namespace artkit
