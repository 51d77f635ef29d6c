#pragma once
#include <cstdint>
#include <string_view>

#include "engine/core/fields.h"

/// The head of the game server's answer. The requested data stands beside it: see `DataOf`.
struct WWWResponseData {
    int error = 0;
    std::int64_t Time = 0, Midnight = 0;  // 0 when the server does not tell them

    static void Describe(auto& f) {
        f("error", &WWWResponseData::error);
        f("Time", &WWWResponseData::Time);
        f("Midnight", &WWWResponseData::Midnight);
    }

    /// The text of the member "data" in an answer that is known to be valid JSON; "null" when there is none. It may
    /// hold a whole city, which callers read straight into their records.
    static JsonText DataOf(std::string_view answer);
};
