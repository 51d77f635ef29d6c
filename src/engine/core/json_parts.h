#pragma once
#include <cstddef>
#include <string_view>
#include <vector>

/// One member of an object, or element of a list, in a JSON text that people write. Code that changes the text replaces
/// only the parts that differ, so that comments, order and layout stay.
struct JsonPart {
    std::string_view Key;            // as it is written; empty in a list
    std::size_t Begin = 0, End = 0;  // where the value begins and ends in the text

    std::string_view In(std::string_view text) const { return text.substr(Begin, End - Begin); }
};

/// Finds the parts of the JSON object or list that begins at position `at`, after any spaces and comments. Empty when
/// something else stands there. The text must be valid: see `ParseJson`.
std::vector<JsonPart> JsonPartsOf(std::string_view text, std::size_t at = 0);
