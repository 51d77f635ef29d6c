#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Functions that turn numbers into texts and back, the same on every device and in every language unless a decimal
/// mark is given.

/// A whole number with its thousands set apart: 24350 is "24 350".
std::string GroupedNumber(std::int64_t value, std::string_view separator = " ");
/// A number with exactly `digits` digits after the decimal mark. What reads as a half rounds away from zero: 2.675 is
/// "2.68".
std::string FixedNumber(double value, int digits, char decimalMark = '.');
/// A number of single precision in at most seven digits, with an exponent where that is shorter: 0.1, 1234567, 1E+07.
std::string GeneralNumber(float value);

/// Reads a whole text as a number. Blanks may stand around it, but nothing between its thousands; no value when the
/// text is no number.
std::optional<double> ParseNumber(std::string_view text, char decimalMark = '.');

/// A length of time as hh:mm:ss.fffffff; the hours go on after 99.
std::string ElapsedTime(double seconds);
