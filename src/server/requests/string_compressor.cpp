/*
 * Puts the length of the unpacked text before the deflated bytes, so that both travel as one text.
 */
#include "server/requests/string_compressor.h"

#include <cstdint>

#include "engine/core/codec.h"

std::string StringCompressor::CompressString(std::string_view text) {
    std::string packed;
    // Appends the lowest byte, then shifts the next one down: a length of 300 gives 44, 1, 0, 0.
    for (std::uint32_t length = std::uint32_t(text.size()), i = 0; i < 4; ++i, length >>= 8) packed += char(length);
    return ToBase64(packed + Deflate(text));
}
