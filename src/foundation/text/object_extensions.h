#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

/// Numbers and addresses as the game writes them everywhere.
namespace ObjectExtensions {

/// 1200000 is "1 200 000".
std::string ToStringWithThousandSeparator(std::int64_t value);

/// How many of a thing one gets or has: 15000 is "x15 000".
std::string Times(std::int64_t value);

/// The short form for small fields: whole while it has at most `length` characters, else with K, M or B and one digit
/// after the point, cut and not rounded, so that it never shows more than there is: 12345 is "12.3K".
std::string Abbreviate(std::int64_t value, int length = 4);

/// An address with more path segments behind it, each after exactly one slash.
std::string Append(std::string_view uri, std::initializer_list<std::string_view> paths);

}  // namespace ObjectExtensions
