#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

/// Writes numbers and web addresses the way all of the game does.
namespace ObjectExtensions {

/// Groups the digits of a number: 1200000 becomes "1 200 000".
std::string ToStringWithThousandSeparator(std::int64_t value);

/// Writes an amount: 15000 becomes "x15 000".
std::string Times(std::int64_t value);

/// Writes a number for small fields: whole while it has at most `length` characters, else with K, M or B and one digit
/// after the point, cut so that it never shows more than there is: 12345 becomes "12.3K".
std::string Abbreviate(std::int64_t value, int length = 4);

/// Adds path segments to a web address or folder, each after exactly one slash.
std::string Append(std::string_view uri, std::initializer_list<std::string_view> paths);

}  // namespace ObjectExtensions
