#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Times, sizes, names and counted words as the game's windows show them.
namespace StringExtension {

/// Writes a time as countdowns do: "01:02:05". Whole days are left out, and a time below 0 counts as 0.
std::string ToClock(std::int64_t seconds);

/// Writes a time span in its largest three units. Each has room for three characters, so that a running timer does not
/// jump: "1h 5m ", "12h30m", "1d 2h 3m ". Units that are 0 are left out; `minTimeTypes` shows seconds (from 1), minutes
/// (from 2), hours (from 3) and days (from 4) nevertheless.
std::string ToStringWithShortFormat(std::int64_t seconds, int minTimeTypes = 0);

/// Cuts a text to at most `length` characters, the last three being dots when something was cut off.
std::string Ellipsis(std::string_view text, int length);
/// Cuts a text for a field of fixed width: it ends in dots if it is longer than `desiredAmount` - 3.
std::string CutTo(std::string_view text, int desiredAmount);

/// Writes a number of bytes as "1.5 KB", in steps of 1024; from 1000 on it takes the next unit.
std::string SizeSuffix(std::int64_t bytes, int decimalPlaces = 3);

bool IsValidEmail(std::string_view email);
/// True for a valid player's name: `least` to `most` UTF-16 units long, and readable for everybody.
bool IsValidName(std::string_view name, int least, int most);

/// Picks the form in "[one|few|many]" that goes with a number, if there are forms, and puts the number in place of
/// "%d".
std::string DeclensionOfWord(std::string_view locale, int number);

}  // namespace StringExtension
