#include "engine/core/text/host_name.h"

#include <algorithm>

#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"

namespace {
/// Punycode (RFC 3492): the plain letters, then the others as numbers that tell where each one goes.
std::string Punycode(std::u32string_view letters) {
    constexpr unsigned base = 36, smallest = 1, largest = 26, skew = 38, damp = 700;
    std::string text;
    for (char32_t c : letters)
        if (c < 0x80) text += char(c);
    const unsigned plain = unsigned(text.size());
    if (plain) text += '-';

    unsigned bias = 72, delta = 0, done = plain;
    for (char32_t next = 0x80; done < letters.size(); ++next, ++delta) {
        char32_t lowest = ~char32_t(0);
        for (char32_t c : letters)
            if (c >= next) lowest = std::min(lowest, c);
        delta += unsigned(lowest - next) * (done + 1);
        next = lowest;
        for (char32_t c : letters) {
            if (c < next) ++delta;
            if (c != next) continue;
            unsigned rest = delta;
            for (unsigned k = base;; k += base) {
                const unsigned limit = k <= bias ? smallest : std::min(k - bias, largest);
                const bool isLast = rest < limit;
                const unsigned digit = isLast ? rest : limit + (rest - limit) % (base - limit);
                text += char(digit < 26 ? 'a' + digit : '0' + digit - 26);
                if (isLast) break;
                rest = (rest - limit) / (base - limit);
            }
            // The numbers that follow are likely as large as this one; the next bias makes those short.
            delta = done == plain ? delta / damp : delta / 2;
            ++done;
            delta += delta / done;
            unsigned steps = 0;
            for (; delta > (base - smallest) * largest / 2; steps += base) delta /= base - smallest;
            bias = steps + (base - smallest + 1) * delta / (delta + skew);
            delta = 0;
        }
    }
    return text;
}
}  // namespace

std::optional<std::string> AsciiHostName(std::string_view name) {
    if (!IsUtf8(name)) return std::nullopt;
    std::string result;
    for (std::string_view part : Split(name, ".")) {
        const bool isAscii = std::all_of(part.begin(), part.end(), [](char c) { return (c & 0x80) == 0; });
        std::u32string letters;
        // Longer ones than any host's name could not come out short enough, and would take long.
        if (part.size() > 255) return std::nullopt;
        for (std::string_view rest = part; !rest.empty();) letters += ToLower(TakeCharacter(rest));
        const std::string ascii = isAscii ? ToLower(part) : "xn--" + Punycode(letters);
        if (ascii.empty() || ascii.size() > 63) return std::nullopt;
        if (!result.empty()) result += '.';
        result += ascii;
    }
    return result.size() <= 253 ? std::optional(result) : std::nullopt;
}
