#pragma once

// One folder of pictures becomes one atlas: pages that the game loads as textures, and the list of what lies where.

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "artkit/kit/description.h"

namespace artkit {

/// Where a sprite comes from.
struct SpriteSource {
    std::string Name;
    std::filesystem::path File;  // for messages
    std::size_t Offset = 0;      // of the sprite in that file
    std::string Svg;             // the drawing's text, or
    Json Description;            // what the kit draws, written out
    Json Settings;               // from atlas.json's "sprites": "border", "tile", "pivot", "cut"
    double Zoom = 1;             // how much larger than the atlas' others the kit draws it
};

struct AtlasSource {
    std::string Name;
    double Density = 2;    // px per unit
    double Scale = 1;      // how much larger than they are drawn the game takes the sprites, borders included
    int Padding = 4;       // free px between sprites; what smaller copies of the pages can be divided by
    bool IsWorld = false;  // world sprites are trimmed and can be tapped by their outline
    std::vector<SpriteSource> Sprites;

    std::string Digest() const;  // changes when any picture of the atlas would
};

/// Writes the atlas into the folder `out`, and returns the files written. Sprites that cannot be drawn are left out,
/// one message each in `errors`; or, if only a whole atlas will do, nothing is written then.
std::vector<std::string> BuildAtlas(const AtlasSource& source, const std::filesystem::path& out, bool onlyWhole,
                                    std::vector<std::string>& errors);

}  // namespace artkit
