#pragma once
#include <algorithm>
#include <cstdint>
#include <limits>

/// Limits an amount to what an `int` can hold, so that a very large amount does not turn into a debt.
constexpr int Saturated(std::int64_t amount) {
    using Limits = std::numeric_limits<int>;
    return int(std::clamp<std::int64_t>(amount, Limits::min(), Limits::max()));
}

constexpr void Increase(int& total, int amount = 1) {
    total = Saturated(std::int64_t(total) + amount);
}
