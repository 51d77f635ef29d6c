#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Times, sizes, names and counted words as the game's windows show them.
namespace StringExtension {

/// "01:02:05", as countdowns read. Whole days are left out, and what is past is 0.
std::string ToClock(std::int64_t seconds);

/// The largest three units of a time span in the room of three characters each, so that a running timer does not jump:
/// "1h 5m ", "12h30m", "1d 2h 3m ". Units that are 0 are left out; `minTimeTypes` shows seconds (1), minutes (2), hours
/// (3) and days (4) nevertheless.
std::string ToStringWithShortFormat(std::int64_t seconds, int minTimeTypes = 0);

/// At most `length` characters, the last three being dots when something was cut off.
std::string Ellipsis(std::string_view text, int length);
/// The same for fixed fields: dots as soon as the text is longer than `desiredAmount` - 3.
std::string CutTo(std::string_view text, int desiredAmount);

/// "1.5 KB" in steps of 1024; from 1000 on it takes the next unit.
std::string SizeSuffix(std::int64_t bytes, int decimalPlaces = 3);

bool IsValidEmail(std::string_view email);
/// A player's name: so many UTF-16 units, which everybody can read.
bool IsValidName(std::string_view name, int least, int most);

/// Picks the form of "[one|few|many]" that goes with a number, and puts the number in place of "%d". Texts without
/// forms stay as they are.
std::string DeclensionOfWord(std::string_view locale, int number);

}  // namespace StringExtension
