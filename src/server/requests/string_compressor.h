#pragma once
#include <string>
#include <string_view>

/// Packs a request's text: its length in bytes (32 bits, the lowest first), then Deflate, all in Base64.
namespace StringCompressor {
std::string CompressString(std::string_view text);
}
