#pragma once
#include <cstdint>
#include <string_view>

#include "engine/core/fields.h"

/// The head of the game server's answer. What belongs to the request stands beside it: see `DataOf`.
struct WWWResponseData {
    int error = 0;
    std::int64_t Time = 0, Midnight = 0;  // 0 when the server does not tell them

    static void Describe(auto& f) {
        f("error", &WWWResponseData::error);
        f("Time", &WWWResponseData::Time);
        f("Midnight", &WWWResponseData::Midnight);
    }

    /// The member "data" of an answer that has been read before, byte by byte as it came: whole cities are in there,
    /// and callers read them straight into their records. "null" when there is none.
    static JsonText DataOf(std::string_view answer);
};
