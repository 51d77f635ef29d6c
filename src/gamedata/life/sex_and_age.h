#pragma once
#include "engine/core/fields.h"

/// The kinds of citizens, by the names that designers use.
enum class Sex { Woman, Man, Animal };
inline auto Names(Sex) {
    return EnumNames<Sex>{{"woman", Sex::Woman}, {"man", Sex::Man}, {"animal", Sex::Animal}};
}

enum class Age { Adult, Kid };
inline auto Names(Age) {
    return EnumNames<Age>{{"adult", Age::Adult}, {"kid", Age::Kid}};
}
