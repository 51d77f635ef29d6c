#pragma once
#include <fmt/format.h>

#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"

/// Numbers and times as the player's language writes them.
namespace CountedWords {

/// "Lvl %d". The number stands where the text has it; a text without "%d" follows its number.
inline std::string LevelWording(std::string_view key = "flash:1496045987966") {
    const std::string text = PointerHelper::LoadLocale(key);
    return text.find("%d") == text.npos ? "%d " + text : text;
}
/// "Lvl 7", and for several levels "Lvl 2 - 5".
inline std::string Level(std::string_view number, std::string_view key = "flash:1496045987966") {
    return Replace(LevelWording(key), "%d", number);
}
inline std::string Level(int level) {
    return Level(std::to_string(level));
}

/// The form of a counted text that goes with the number, in the player's language: "21 days", but "21 день".
std::string Counted(std::string_view key, int number);
/// "2 days"
inline std::string Days(int count) {
    return Counted("flash:1507804510073", count);
}
/// What is left of anything that runs: "01:02:05", and from a day on only the days. How long something takes before it
/// begins is `UnixTime::SecondsToShortDate`.
inline std::string TimeLeft(std::int64_t seconds) {
    constexpr int Day = 86400;
    return seconds < Day ? StringExtension::ToClock(seconds) : Days(int(seconds / Day));
}
/// How often something pays, for small fields: "40m", "1h 30m".
std::string Period(std::int64_t seconds);

/// Between whole numbers and their tenths.
char DecimalMark();

}  // namespace CountedWords
