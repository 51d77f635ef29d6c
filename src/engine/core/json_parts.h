#pragma once
#include <cstddef>
#include <string_view>
#include <vector>

/// One member of an object, or one element of a list, in a JSON text that people write. Whoever changes such a text
/// replaces only the parts that differ, so that comments, order and layout stay.
struct JsonPart {
    std::string_view Key;            // as it is written; empty in a list
    std::size_t Begin = 0, End = 0;  // of its value

    std::string_view In(std::string_view text) const { return text.substr(Begin, End - Begin); }
};

/// The parts of the object or list that begins at that place, or behind spaces and comments there. None when it is
/// something else. The text must be known to be right: see `ParseJson`.
std::vector<JsonPart> JsonPartsOf(std::string_view text, std::size_t at = 0);
