#pragma once

// One folder of pictures becomes one atlas: pages that the game loads as textures, and the list of what lies where.

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "artkit/kit/description.h"

namespace artkit {

/// A sprite's source: a drawing or a description, and the settings for it.
struct SpriteSource {
    std::string Name;
    std::filesystem::path File;  // the file with the source, for error messages
    std::size_t Offset = 0;      // where the sprite begins in that file
    std::string Svg;             // the text of a drawing; empty when there is a description
    Json Description;            // what the drawing kit draws, with all that it uses written out
    Json Settings;               // the sprite's entry in atlas.json: "border", "tile", "pivot", "cut"
    double Zoom = 1;             // how much larger than the atlas's other sprites the kit draws this one
};

struct AtlasSource {
    std::string Name;
    double Density = 2;    // pixels per unit of the game's world, or of an SVG drawing
    double Scale = 1;      // how much larger than drawn the game shows the sprites, borders included
    int Padding = 4;       // free pixels between sprites, and how many times smaller copies of the pages may be
    bool IsWorld = false;  // whether the sprites stand in the world: they are trimmed, and tapped by their outline
    std::vector<SpriteSource> Sprites;

    std::string Digest() const;  // changes when any picture of the atlas would
};

/// Writes the atlas into the folder `out`, and returns the names of the files. Sprites that cannot be drawn are left
/// out, with a message each in `errors`; with `onlyWhole`, nothing is written then.
std::vector<std::string> BuildAtlas(const AtlasSource& source, const std::filesystem::path& out, bool onlyWhole,
                                    std::vector<std::string>& errors);

}  // namespace artkit
