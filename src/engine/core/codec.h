#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

/// The digest in lower-case hexadecimal digits.
std::string Md5(std::string_view data);

/// Raw Deflate, without any header.
std::string Deflate(std::string_view data);
/// No value when the data is broken, cut off or would grow beyond `mostBytes`: it may come from anywhere.
std::optional<std::string> Inflate(std::string_view data, std::size_t mostBytes);

std::string ToBase64(std::string_view data);
/// Line ends and missing "=" at the end are accepted; anything else that is no Base64 gives no value.
std::optional<std::string> FromBase64(std::string_view text);
