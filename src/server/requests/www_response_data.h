#pragma once
#include <cstdint>
#include <string_view>

#include "engine/core/fields.h"

/// The head of the game server's answer. The data that was asked for stands beside it: see `DataOf`.
struct WWWResponseData {
    int error = 0;
    std::int64_t Time = 0, Midnight = 0;  // 0 when the server does not tell them

    static void Describe(auto& f) {
        f("error", &WWWResponseData::error);
        f("Time", &WWWResponseData::Time);
        f("Midnight", &WWWResponseData::Midnight);
    }

    /// Finds the member "data" of an answer that is known to be valid JSON, and returns its text unchanged: it may hold
    /// a whole city, which callers read straight into their records. "null" when there is none.
    static JsonText DataOf(std::string_view answer);
};
