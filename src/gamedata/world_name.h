#pragma once
#include "engine/core/fields.h"

/// The worlds of the game. Their names are part of stored keys and their numbers part of bundle names.
enum class WorldName { Undefined, Brannock, ReraDed, Riruriviz, VavoveduvIriz };
inline auto Names(WorldName) {
    using enum WorldName;
    return EnumNames<WorldName>{{"Undefined", Undefined},
                                {"Brannock", Brannock},
                                {"ReraDed", ReraDed},
                                {"Riruriviz", Riruriviz},
                                {"VavoveduvIriz", VavoveduvIriz}};
}
