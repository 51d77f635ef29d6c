// Writes numbers with the decimal mark of the player's language.
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/text/numbers.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/text/object_extensions.h"
#include "foundation/text/string_extension.h"

std::string ObjectExtensions::Abbreviate(std::int64_t value, int length) {
    const std::string text = std::to_string(value);
    // A minus sign counts as a character: with a `length` of 4, 1234 stays whole, but -1234 has
    // five and becomes "-1.2K".
    if (int(text.size()) <= length) return ToStringWithThousandSeparator(value);

    struct Step {
        std::size_t digits;  // the most digits that a number with this suffix has
        std::int64_t divisor;
        const char* suffix;
    };
    static constexpr Step Steps[] = {{3, 1, ""}, {6, 1'000, "K"}, {9, 1'000'000, "M"}, {12, 1'000'000'000, "B"}};
    const std::size_t digits = text.size() - (value < 0);
    const Step* step =
        std::find_if(std::begin(Steps), std::end(Steps), [&](const Step& s) { return digits <= s.digits; });
    // Numbers of more than 12 digits have no suffix here, and those of up to 3 digits need none.
    // Both are written whole, even if that is longer than `length`.
    if (step == std::end(Steps) || step->divisor == 1) return ToStringWithThousandSeparator(value);

    // The divisor was chosen by the count of digits, so this part is never 0 and keeps the minus
    // sign.
    const std::int64_t whole = value / step->divisor;
    // Integer division cuts instead of rounding: 999999 leaves 999999 % 1000 = 999, and 9990 /
    // 1000 gives 9, so the text is "999.9K".
    const std::int64_t tenths = std::abs(value % step->divisor) * 10 / step->divisor;
    return ToStringWithThousandSeparator(whole) +
           (tenths ? fmt::format("{}{}", CountedWords::DecimalMark(), tenths) : "") + step->suffix;
}

std::string StringExtension::SizeSuffix(std::int64_t bytes, int decimalPlaces) {
    static constexpr const char* SizeSuffixes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
    if (decimalPlaces < 0) throw std::out_of_range("decimalPlaces");
    if (bytes < 0) return "-" + SizeSuffix(-std::max(bytes, -INT64_MAX));

    int unit = 0;
    double scaled = double(bytes);
    // The largest 64-bit number comes to 8 EB, so `unit` stays within the list.
    for (; scaled >= 1024; scaled /= 1024) ++unit;
    const double places = std::pow(10.0, decimalPlaces);
    // Tests the rounded value, because 999.9996 KB would be written with four digits before the
    // mark. 1000 bytes move on to about 0.98 KB.
    if (std::nearbyint(scaled * places) / places >= 1000) {
        scaled /= 1024;
        ++unit;
    }
    return FixedNumber(scaled, decimalPlaces, CountedWords::DecimalMark()) + " " + SizeSuffixes[unit];
}
