// Writes durations in the player's language.
#include <algorithm>

#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "server/time/unix_time.h"

using CountedWords::Counted;

namespace {

// Splits a number of seconds, which must not be negative: 93784 gives 1 day, 2 hours, 3 minutes
// and 4 seconds.
struct Parts {
    explicit Parts(std::int64_t total)
        : days(int(total / 86400)),
          hours(int(total / 3600 % 24)),
          minutes(int(total / 60 % 60)),
          seconds(int(total % 60)) {}
    int days, hours, minutes, seconds;
};

// `shortKey` names the sign that follows a number in a pair, `wordKey` the counted word for a unit
// that stands alone.
struct Unit {
    const char* shortKey;
    const char* wordKey;
};
constexpr const char* DayWord = "flash:1507804510073";
constexpr Unit Day{"flash:1495784236245", DayWord}, Hour{"flash:1603450858", "flash:1603450894"},
    Minute{"flash:1495784773727", "flash:1603450530"}, Second{"flash:1603450375", "flash:1495784857247"};

std::string Pair(int larger, Unit unit, int smaller, Unit next) {
    if (smaller == 0) {
        const std::string word = Counted(unit.wordKey, larger);
        // Compares addresses, not letters: it works because `Day` is made from `DayWord` itself.
        return unit.wordKey == DayWord ? word : fmt::format("{} {}", larger, word);  // the text for days has its number
    }
    return fmt::format("{}{} {}{}", larger, PointerHelper::LoadLocale(unit.shortKey), smaller,
                       PointerHelper::LoadLocale(next.shortKey));
}

}  // namespace

// Below one day both hours and minutes are shown, even when they are 0, and `onlyDay` has no
// effect: 300 seconds give 0 hours and 5 minutes. Seconds are left out.
std::string UnixTime::SecondsToDate(std::int64_t seconds, bool onlyDay) {
    const Parts parts(std::max<std::int64_t>(0, seconds));
    const auto hours = [&] { return Counted("flash:1605713629", parts.hours); };
    const auto minutes = [&] { return Counted("flash:1562227658", parts.minutes); };
    if (parts.days == 0) return hours() + " " + minutes();
    std::string text = Counted(DayWord, parts.days);
    if (onlyDay) return text;
    if (parts.hours > 0) text += " " + hours();
    // Once hours are shown, minutes follow even if they are 0.
    if (parts.hours > 0 || parts.minutes > 0) text += " " + minutes();
    return text;
}

// Shows the largest unit that is not 0 and the one below it. A day and 59 minutes give just the
// day, since its hours are 0.
std::string UnixTime::SecondsToShortDate(std::int64_t seconds) {
    const Parts parts(std::max<std::int64_t>(0, seconds));
    if (parts.days > 0) return Pair(parts.days, Day, parts.hours, Hour);
    if (parts.hours > 0) return Pair(parts.hours, Hour, parts.minutes, Minute);
    if (parts.minutes > 0) return Pair(parts.minutes, Minute, parts.seconds, Second);
    // The 0 makes `Pair` write the seconds alone, also for a duration of 0.
    return Pair(parts.seconds, Second, 0, Second);
}
