#include "foundation/text/object_extensions.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/text/numbers.h"

namespace ObjectExtensions {

std::string ToStringWithThousandSeparator(std::int64_t value) {
    return GroupedNumber(value);
}

std::string Abbreviate(std::int64_t value, int length) {
    const std::string text = std::to_string(value);
    if (int(text.size()) <= length) return ToStringWithThousandSeparator(value);

    struct Step {
        std::size_t digits;  // the most that a number of this step has
        std::int64_t divisor;
        const char* suffix;
    };
    static constexpr Step Steps[] = {{3, 1, ""}, {6, 1'000, "K"}, {9, 1'000'000, "M"}, {12, 1'000'000'000, "B"}};
    const std::size_t digits = text.size() - (value < 0);
    const Step* step =
        std::find_if(std::begin(Steps), std::end(Steps), [&](const Step& s) { return digits <= s.digits; });
    if (step == std::end(Steps) || step->divisor == 1) return ToStringWithThousandSeparator(value);

    const std::int64_t whole = value / step->divisor;
    const std::int64_t tenths = std::abs(value % step->divisor) * 10 / step->divisor;
    return ToStringWithThousandSeparator(whole) + (tenths ? fmt::format(".{}", tenths) : "") + step->suffix;
}

std::string Append(std::string_view uri, std::initializer_list<std::string_view> paths) {
    std::string result(uri);
    for (std::string_view path : paths) {
        result.erase(result.find_last_not_of('/') + 1);
        path.remove_prefix(std::min(path.find_first_not_of('/'), path.size()));
        result.append("/").append(path);
    }
    return result;
}

}  // namespace ObjectExtensions
