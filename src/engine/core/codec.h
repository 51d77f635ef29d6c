#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

/// The MD5 digest of some data, in lower-case hexadecimal digits.
std::string Md5(std::string_view data);

/// Compresses data by raw Deflate, without any header.
std::string Deflate(std::string_view data);
/// Uncompresses raw Deflate data, which may come from anywhere. No value when the data is broken, cut off or would grow
/// beyond `mostBytes`.
std::optional<std::string> Inflate(std::string_view data, std::size_t mostBytes);

std::string ToBase64(std::string_view data);
/// Decodes Base64. Line ends and missing "=" at the end are accepted; any other text that is no Base64 gives no value.
std::optional<std::string> FromBase64(std::string_view text);
