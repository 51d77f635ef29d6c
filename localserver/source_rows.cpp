/*
 * Edits a named list inside JSON text by cutting and inserting characters, so that everything
 * outside of the touched rows keeps its form. `WithRows` first replaces or removes rows that the
 * list already has, then appends those that are left over. All places are offsets into the text,
 * so each edit must either leave the needed ones valid or be followed by a new search.
 */
#include "localserver/source_rows.h"

#include <algorithm>

#include "engine/core/json_parts.h"

namespace {

constexpr int Indent = 4;

/// Writes a value as the design data's sources lay it out: a row on one line, but rows within it on their own.
std::string Written(const Json& value, std::size_t indent) {
    // Bytes that are not valid UTF-8 are replaced here instead of making the dump throw.
    if (value.empty() || !value.is_structured()) return value.dump(-1, ' ', false, Json::error_handler_t::replace);
    // The first element alone decides whether a list is broken into lines. With an indent of 4, a
    // list of objects puts each one on a line with 8 spaces and its closing bracket after 4.
    const bool isObject = value.is_object(), isBroken = !isObject && value[0].is_object();
    const std::string lineStart = "\n" + std::string(indent + Indent, ' ');
    std::string text;
    for (const auto& [key, part] : value.items()) {
        if (!text.empty()) text += isBroken ? "," : ", ";
        if (isBroken) text += lineStart;
        if (isObject) text += Json(key).dump() + ": ";
        text += Written(part, isBroken ? indent + Indent : indent);
    }
    if (isObject) return "{ " + text + " }";
    return "[" + text + (isBroken ? "\n" + std::string(indent, ' ') : "") + "]";
}

// Counts the spaces that begin the line around `place`, even when other text stands between them
// and `place`. A line of nothing but spaces up to the end of the text counts in full.
std::size_t IndentAt(std::string_view text, std::size_t place) {
    const std::size_t line = text.rfind('\n', place) + 1;  // npos + 1 is 0: the first line
    return std::min(text.find_first_not_of(' ', line), text.size()) - line;
}

JsonPart ListIn(std::string_view text, std::string_view name) {
    for (const JsonPart& part : JsonPartsOf(text))
        if (part.Key == name && text[part.Begin] == '[') return part;
    throw JsonError(std::string(name) + ": there is no such list");
}

}  // namespace

std::string WithRows(std::string text, std::string_view list, const std::string& nameMember, const SourceRows& rows) {
    // The result is dropped: the call is there to throw on damaged text before any place is looked
    // up.
    ParseJson(text);
    // Rows found in the text are taken out of this copy; what remains is new and goes to the end.
    SourceRows added = rows;
    std::vector<JsonPart> old = JsonPartsOf(text, ListIn(text, list).Begin);
    for (std::size_t i = old.size(); i-- > 0;) {  // from the end, so that the places of earlier rows stay right
        const auto change = rows.find(ParseJson(old[i].In(text)).value(nameMember, ""));
        if (change == rows.end()) continue;
        added.erase(change->first);
        std::size_t begin = old[i].Begin, end = old[i].End;
        if (!change->second) {  // removes the row with the comma before it, or, for the first row, after it
            if (i > 0)
                begin = old[i - 1].End;
            else if (old.size() > 1)
                end = old[1].Begin;
        }
        const std::string row = change->second ? Written(*change->second, IndentAt(text, begin)) : "";
        text.replace(begin, end - begin, row);
        // The first row's removal reads `old[1]` and the size, which must be current. When A and B
        // are removed from A, B, C, B goes first, and A must then be cut up to C.
        if (!change->second) old = JsonPartsOf(text, ListIn(text, list).Begin);
    }

    const JsonPart place = ListIn(text, list);
    old = JsonPartsOf(text, place.Begin);
    const std::size_t indent = old.empty() ? IndentAt(text, place.Begin) + Indent : IndentAt(text, old.back().Begin);
    std::string tail;
    for (const auto& [name, row] : added) {
        // A removal whose name the list does not have needs no work.
        if (!row) continue;
        if (!old.empty() || !tail.empty()) tail += ",";
        tail += "\n" + std::string(indent, ' ') + Written(*row, indent);
    }
    if (tail.empty()) return text;
    if (old.empty()) tail += "\n" + std::string(indent - Indent, ' ');
    return text.insert(old.empty() ? place.Begin + 1 : old.back().End, tail);
}
