#pragma once
#include "engine/core/fields.h"

/// How events count towards a goal. Design data gives the function by its name.
enum class CountingFunction { count, sum, equal, less };
inline auto Names(CountingFunction) {
    using enum CountingFunction;
    return EnumNames<CountingFunction>{{"count", count}, {"sum", sum}, {"equal", equal}, {"less", less}};
}
