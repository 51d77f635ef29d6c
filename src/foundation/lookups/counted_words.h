#pragma once
#include <fmt/format.h>

#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"

/// Levels, numbers and times as texts in the player's language.
namespace CountedWords {

/// The text for a level, such as "Lvl %d". A translation without "%d" gets the number in front.
inline std::string LevelWording(std::string_view key = "flash:1496045987966") {
    const std::string text = PointerHelper::LoadLocale(key);
    return text.find("%d") == text.npos ? "%d " + text : text;
}
/// A level or several as a text: "Lvl 7", "Lvl 2 - 5".
inline std::string Level(std::string_view number, std::string_view key = "flash:1496045987966") {
    return Replace(LevelWording(key), "%d", number);
}
inline std::string Level(int level) {
    return Level(std::to_string(level));
}

/// Picks the form of a counted text that goes with the number: "21 days", but "21 день".
std::string Counted(std::string_view key, int number);
/// A number of days as a text: "2 days".
inline std::string Days(int count) {
    return Counted("flash:1507804510073", count);
}
/// The time left, as a text: "01:02:05", or only the days from one day on. For how long something will take, see
/// `UnixTime::SecondsToShortDate`.
inline std::string TimeLeft(std::int64_t seconds) {
    constexpr int Day = 86400;
    return seconds < Day ? StringExtension::ToClock(seconds) : Days(int(seconds / Day));
}
/// The time between two payments of a building as a text for small fields: "40m", "1h 30m".
std::string Period(std::int64_t seconds);

/// The mark between whole numbers and their tenths: a point in English, else a comma.
char DecimalMark();

}  // namespace CountedWords
