/*
 * Writes grouped numbers and amounts through the engine's number formatting, and joins parts of
 * addresses with single slashes.
 */
#include "foundation/text/object_extensions.h"

#include <algorithm>

#include "engine/core/text/numbers.h"

namespace ObjectExtensions {

std::string ToStringWithThousandSeparator(std::int64_t value) {
    return GroupedNumber(value);
}

std::string Times(std::int64_t value) {
    return "x" + ToStringWithThousandSeparator(value);
}

std::string Append(std::string_view uri, std::initializer_list<std::string_view> paths) {
    std::string result(uri);
    for (std::string_view path : paths) {
        // If the result is empty or has only slashes, the search gives `npos`; adding 1 wraps to
        // 0, and everything is erased.
        result.erase(result.find_last_not_of('/') + 1);
        // The minimum covers a path without any other character than slashes, which becomes empty
        // but still adds one slash.
        path.remove_prefix(std::min(path.find_first_not_of('/'), path.size()));
        result.append("/").append(path);
    }
    return result;
}

}  // namespace ObjectExtensions
