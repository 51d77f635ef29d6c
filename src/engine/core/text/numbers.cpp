/*
 * Turns numbers into text with fmt and back with std::from_chars, neither of which follows the
 * device's locale here. The functions share no state. Where another decimal mark is wanted, it is
 * swapped in after formatting and turned back into a point before parsing.
 */
#include "engine/core/text/numbers.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/text/strings.h"

std::string GroupedNumber(std::int64_t value, std::string_view separator) {
    std::string text = fmt::format("{}", value);
    const std::size_t firstDigit = value < 0;
    // Works from the back, so that an insertion never shifts the places still to come: 24350 gets
    // its separator at 2. The sign is not counted as a digit, which keeps -123 from becoming "-
    // 123".
    for (std::size_t at = text.size(); at > firstDigit + 3;) text.insert(at -= 3, separator);
    return text;
}

std::string FixedNumber(double value, int digits, char decimalMark) {
    // Adds a trace to the number, so that 2.675 becomes 2.68: in binary, many such numbers are a trace less than
    // written, and would be rounded down.
    std::string text = fmt::format("{:.{}f}", value * (1 + 1e-15), std::clamp(digits, 0, 30));
    // A small negative number can round to nothing but zeros: -0.001 with two digits gives
    // "-0.00", which loses its minus here.
    if (text.find_first_not_of("-0.") == std::string::npos && text[0] == '-') text.erase(0, 1);
    if (decimalMark != '.') std::replace(text.begin(), text.end(), '.', decimalMark);
    return text;
}

std::string GeneralNumber(float value) {
    // Adding zero turns a negative zero into a plain one, so "-0" is not written.
    return fmt::format("{:.7G}", value + 0.0f);
}

std::optional<double> ParseNumber(std::string_view text, char decimalMark) {
    std::string plain(Trim(text));
    if (decimalMark != '.') {
        if (plain.find('.') != std::string::npos) return std::nullopt;
        std::replace(plain.begin(), plain.end(), decimalMark, '.');
    }
    // std::from_chars accepts no leading plus, so one is skipped. In "+-5" it stays, and the text
    // is refused.
    const char* begin = plain.data() + (plain.size() > 1 && plain[0] == '+' && plain[1] != '-');
    const char* end = plain.data() + plain.size();
    double value = 0;
    const auto [stop, error] = std::from_chars(begin, end, value);
    // std::from_chars also reads "inf" and "nan", hence the test for a finite value.
    if (error != std::errc() || stop != end || !std::isfinite(value)) return std::nullopt;
    return value;
}

std::string ElapsedTime(double seconds) {
    // Rounds once, to ticks of a ten-millionth of a second, before splitting. 59.99999999
    // therefore carries over to 00:01:00.0000000 and never shows 60 seconds. Negative times count
    // as zero.
    const auto ticks = std::int64_t(std::llround(std::max(seconds, 0.0) * 1e7));
    const std::int64_t whole = ticks / 10'000'000;
    return fmt::format("{:02}:{:02}:{:02}.{:07}", whole / 3600, whole / 60 % 60, whole % 60, ticks % 10'000'000);
}
