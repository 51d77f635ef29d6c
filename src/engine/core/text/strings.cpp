/*
 * Changes, compares and cuts UTF-8 texts. Changes of case decode one character at a time and look
 * it up in a single table of capitals, which serves both directions. Trimming, splitting and
 * replacing work on bytes and need no decoding.
 */
#include "engine/core/text/strings.h"

#include "engine/core/text/utf8.h"

namespace {
/// A range of capital letters in Unicode whose small letters stand `distance` further on; in ranges with step 2 capital
/// and small letters alternate.
struct CaseRange {
    char32_t first, last;
    int step, distance;
};
// One entry has a negative distance: U+0178 has its small letter 121 places earlier, at U+00FF.
// The gap at U+00D7 leaves out the multiplication sign.
constexpr CaseRange Capitals[] = {
    {0x41, 0x5a, 1, 32},   {0xc0, 0xd6, 1, 32},   {0xd8, 0xde, 1, 32},     {0x100, 0x12e, 2, 1}, {0x132, 0x136, 2, 1},
    {0x139, 0x147, 2, 1},  {0x14a, 0x176, 2, 1},  {0x178, 0x178, 1, -121}, {0x179, 0x17d, 2, 1}, {0x218, 0x21a, 2, 1},
    {0x400, 0x40f, 1, 80}, {0x410, 0x42f, 1, 32}, {0x460, 0x480, 2, 1},    {0x48a, 0x4be, 2, 1}, {0x4c0, 0x4c0, 1, 15},
    {0x4c1, 0x4cd, 2, 1},  {0x4d0, 0x52e, 2, 1},
};
constexpr bool Has(const CaseRange& range, char32_t c) {
    // In a range with step 2 this passes over the small letters between the capitals: U+0100
    // belongs to it, U+0101 does not.
    return c >= range.first && c <= range.last && (c - range.first) % char32_t(range.step) == 0;
}

// Broken bytes come out as U+FFFD, three bytes for one, so the result can outgrow the reserved
// size.
template <class Change>
std::string Changed(std::string_view text, Change change) {
    std::string result;
    result.reserve(text.size());
    while (!text.empty()) AppendCharacter(result, change(TakeCharacter(text)));
    return result;
}
}  // namespace

char32_t ToLower(char32_t c) {
    for (const CaseRange& range : Capitals)
        if (Has(range, c)) return char32_t(int(c) + range.distance);
    return c;
}

char32_t ToUpper(char32_t c) {
    // Steps back by the distance and asks whether a capital stands there: 0x61 - 32 is 0x41. For
    // characters smaller than the distance the result wraps to a huge value, which lies in no
    // range.
    for (const CaseRange& range : Capitals)
        if (const auto capital = char32_t(int(c) - range.distance); Has(range, capital)) return capital;
    return c;
}

std::string ToUpper(std::string_view text) {
    return Changed(text, [](char32_t c) { return ToUpper(c); });
}
std::string ToLower(std::string_view text) {
    return Changed(text, [](char32_t c) { return ToLower(c); });
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    // Both views shrink in step. If one still has characters when the other is used up, the texts
    // differ.
    while (!a.empty() && !b.empty())
        if (ToLower(TakeCharacter(a)) != ToLower(TakeCharacter(b))) return false;
    return a.empty() && b.empty();
}

// Removes ASCII blanks alone, so a no-break space stays. The result points into `text`.
std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> parts;
    std::size_t end = std::string_view::npos;
    // An empty separator would be found at 0 forever. The guard makes the whole text one part
    // instead.
    while (!separator.empty() && (end = text.find(separator)) != std::string_view::npos) {
        parts.push_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    // The rest is added even when empty: "a." gives "a" and "", and an empty text gives one empty
    // part.
    parts.push_back(text);
    return parts;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    std::string result;
    std::size_t at = std::string_view::npos;
    while (!what.empty() && (at = text.find(what)) != std::string_view::npos) {
        result.append(text.substr(0, at)).append(with);
        // Goes on behind the match, so inserted text is not searched again, and replacing "a" by
        // "aa" comes to an end.
        text.remove_prefix(at + what.size());
    }
    return result.append(text);
}
