#pragma once
#include "engine/core/fields.h"

/// How events count towards a goal. The design data names one for each goal.
enum class CountingFunction { count, sum, equal, less };
inline auto Names(CountingFunction) {
    using enum CountingFunction;
    return EnumNames<CountingFunction>{{"count", count}, {"sum", sum}, {"equal", equal}, {"less", less}};
}
