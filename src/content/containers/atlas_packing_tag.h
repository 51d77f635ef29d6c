#pragma once
#include "engine/core/value_types.h"

/// What the pictures of an atlas are for. The atlas's name holds the tag in brackets: "1_buildings_(IM)".
enum class AtlasPackingTag {
    BS,  // large pictures, for windows
    IM,  // buildings on the map
    UI,
    IC,  // icons
    SA   // still parts of animated buildings
};
inline auto Names(AtlasPackingTag) {
    using enum AtlasPackingTag;
    return EnumNames<AtlasPackingTag>{{"BS", BS}, {"IM", IM}, {"UI", UI}, {"IC", IC}, {"SA", SA}};
}
