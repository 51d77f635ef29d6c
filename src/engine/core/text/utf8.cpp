/*
 * Decodes and encodes UTF-8 and converts it from and to UTF-16. `Read` checks one character, and
 * `Take` builds on it to move through a text, replacing what is broken. The functions that deal in
 * UTF-16 accept surrogates written as three bytes, while the others treat those bytes as broken.
 */
#include "engine/core/text/utf8.h"

namespace {
constexpr char32_t Broken = 0xfffd;
// True for surrogates, the halves of a UTF-16 pair.
constexpr bool IsHalf(char32_t c) {
    return c >= 0xd800 && c < 0xe000;
}

/// Reads the character at the front of a text. Returns its length in bytes, or 0 when there is no valid character.
int Read(std::string_view text, char32_t& character, bool acceptsHalves) {
    // Bytes past the end read as 0, which cannot continue a character, so a character cut off by
    // the end is refused below.
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const unsigned first = byte(0);
    if (first < 0x80) {
        character = first;
        return 1;
    }
    const int length = first >= 0xf0 ? 4 : first >= 0xe0 ? 3 : 2;
    // Refuses bytes that cannot begin a character: continuation bytes, 0xc0 and 0xc1, which would
    // begin needlessly long forms, and those above 0xf4.
    if (first < 0xc2 || first > 0xf4) return 0;
    character = first & (0x7fu >> length);
    for (int i = 1; i < length; ++i) {
        if ((byte(std::size_t(i)) & 0xc0) != 0x80) return 0;
        // Each further byte adds six bits: e2 82 ac grows from 0x2 to 0x82 and then to 0x20ac.
        character = character << 6 | (byte(std::size_t(i)) & 0x3f);
    }
    // The smallest character for each length. It refuses needlessly long forms such as e0 80 80,
    // which would be another spelling of zero.
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    if (character < smallest[length] || character > 0x10ffff || (IsHalf(character) && !acceptsHalves)) return 0;
    return length;
}

char32_t Take(std::string_view& rest, bool acceptsHalves) {
    char32_t character = Broken;
    const int length = Read(rest, character, acceptsHalves);
    // A failure still takes one byte, so loops always move on: a lone e2 82 reads as two U+FFFD.
    // An empty text would read as a zero byte, so callers must test for that first.
    rest.remove_prefix(length ? std::size_t(length) : 1);
    return length ? character : Broken;
}
}  // namespace

char32_t TakeCharacter(std::string_view& rest) {
    return Take(rest, false);
}

void AppendCharacter(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += char(c);
        return;
    }
    // Surrogates are not refused but written as three bytes, on which `FromUtf16` relies to keep
    // unpaired ones.
    const int length = c < 0x800 ? 2 : c < 0x10000 ? 3 : 4;
    constexpr unsigned marks[] = {0, 0, 0xc0, 0xe0, 0xf0};
    text += char(marks[length] | c >> 6 * (length - 1));
    for (int i = length - 2; i >= 0; --i) text += char(0x80 | (c >> 6 * i & 0x3f));
}

bool IsUtf8(std::string_view text) {
    char32_t character;
    while (!text.empty()) {
        const int length = Read(text, character, false);
        if (!length) return false;
        text.remove_prefix(std::size_t(length));
    }
    return true;
}

std::string CleanUtf8(std::string_view text) {
    if (IsUtf8(text)) return std::string(text);
    std::string clean;
    while (!text.empty()) AppendCharacter(clean, TakeCharacter(text));
    return clean;
}

int CharacterCount(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) TakeCharacter(text);
    return count;
}

std::string_view FirstCharacters(std::string_view text, int count) {
    std::string_view rest = text;
    while (count-- > 0 && !rest.empty()) TakeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

int Utf16Length(std::string_view text) {
    int units = 0;
    while (!text.empty()) units += Take(text, true) > 0xffff ? 2 : 1;
    return units;
}

// Keeps `unit` at the UTF-16 place of the next character. If a 1-unit, a 2-unit and a 1-unit
// character follow each other, begin 0 and count 2 give just the first, as the second would end at
// 3. Begin 2 falls inside the second, so the part starts with the third.
std::string_view Utf16Part(std::string_view text, int begin, int count) {
    std::string_view rest = text;
    // The end of the text also means "not found yet": a `begin` past the end gives an empty part,
    // and a long `count` takes all that is left.
    std::size_t from = text.size(), to = text.size();
    for (int unit = 0; !rest.empty();) {
        const std::size_t at = text.size() - rest.size();
        const int next = unit + (Take(rest, true) > 0xffff ? 2 : 1);
        if (unit >= begin && from == text.size()) from = at;
        if (next > begin + count) {
            to = at;
            break;
        }
        unit = next;
    }
    return from < to ? text.substr(from, to - from) : std::string_view();
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    // Enough for any text, since no character has more units than bytes.
    units.reserve(text.size());
    while (!text.empty()) {
        const char32_t c = Take(text, true);
        if (c > 0xffff) {
            // 0xd7c0 is 0xd800 less the 0x40 that 0x10000 leaves after the shift. U+1f600 becomes
            // d83d de00.
            units += char16_t(0xd7c0 + (c >> 10));
            units += char16_t(0xdc00 | (c & 0x3ff));
        } else {
            units += char16_t(c);
        }
    }
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t c = units[i];
        // Joins a high half with the low half right after it and skips the latter. A half without
        // its partner goes on alone.
        if (c >= 0xd800 && c < 0xdc00 && i + 1 < units.size() && units[i + 1] >= 0xdc00 && units[i + 1] < 0xe000)
            c = 0x10000 + ((c & 0x3ff) << 10 | (units[++i] & 0x3ff));
        AppendCharacter(text, c);
    }
    return text;
}
