#pragma once
#include <stdexcept>

#include "engine/core/fields.h"
#include "foundation/logging/debug_logger.h"
#include "foundation/text/string_color_extension.h"

/// Checked conversions into enums that have `Names`.
namespace EnumExtensions {

/// Converts a number to an enum's member. Throws `std::invalid_argument` for a number that no member has.
template <class T>
T ToEnum(int value) {
    for (const auto& [name, member] : Names(T{}))
        if (int(member) == value) return member;
    using StringColorExtension::ToBlue;
    throw std::invalid_argument("Value " + ToBlue(std::to_string(value)) + " is not defined in enum " +
                                ToBlue(DebugLogger::NameOfType(typeid(T))));
}

}  // namespace EnumExtensions
