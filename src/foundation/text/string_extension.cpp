/*
 * Formats times, shortens texts, checks names and email addresses, and picks word forms. The
 * functions do not depend on each other and keep no state but patterns, which are compiled at
 * first use. Cutting counts characters, while the check of a player's name counts UTF-16 units.
 */
#include "foundation/text/string_extension.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/text/host_name.h"
#include "engine/core/text/pattern.h"
#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"
#include "engine/render/text.h"

namespace StringExtension {

std::string ToClock(std::int64_t seconds) {
    seconds = std::max<std::int64_t>(seconds, 0);
    // Hours wrap at a day: 90000 seconds are 25 hours and give "01:00:00".
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

std::string ToStringWithShortFormat(std::int64_t seconds, int minTimeTypes) {
    seconds = std::max<std::int64_t>(seconds, 0);
    struct Part {
        std::int64_t value;
        char unit;
        bool isForced;
    };
    const Part parts[] = {{seconds / 86400, 'd', minTimeTypes > 3},
                          {seconds / 3600 % 24, 'h', minTimeTypes > 2},
                          {seconds / 60 % 60, 'm', minTimeTypes > 1},
                          {seconds % 60, 's', minTimeTypes > 0}};
    std::string text;
    int shown = 0;
    for (const Part& part : parts) {
        // Skipped units do not count towards the three: 86405 seconds give "1d 5s ". Once three
        // are written, smaller units are dropped, even forced ones.
        if ((part.value == 0 && !part.isForced) || shown == 3) continue;
        text += fmt::format("{}{}{}", part.value, part.unit, part.value < 10 ? " " : "");
        ++shown;
    }
    return text;
}

std::string Ellipsis(std::string_view text, int length) {
    if (CharacterCount(text) <= length) return std::string(text);
    return std::string(FirstCharacters(text, std::max(0, length - 3))) + "...";
}

std::string CutTo(std::string_view text, int desiredAmount) {
    const int count = CharacterCount(text);
    // With a `desiredAmount` of 10, a text of 7 characters stays whole, while one of 8 becomes its
    // first 7 and the dots. At least one character is kept, however small the amount.
    if (count == 0 || desiredAmount - 3 >= count) return std::string(text);
    return std::string(FirstCharacters(text, std::max(1, desiredAmount - 3))) + "...";
}

bool IsValidName(std::string_view name, int least, int most) {
    const int length = Utf16Length(name);
    // A character beyond the first 65536 code points, such as most emoji, counts as two units.
    return length >= least && length <= most && Fonts::Get().CanShow(name);
}

bool IsValidEmail(std::string_view email) {
    // An email address is a name, an at sign, and a host: an IP address in brackets, or labels with dots between. Hosts
    // with letters of other alphabets are checked in the form that the network uses.
    static const Pattern quoted(R"("(?:[^"\\]|\\.)*")");
    // A name without quotes begins and ends with a letter or digit, and has no two dots in a row.
    static const Pattern plain(R"([0-9a-z](?:(?:\.(?!\.)|[-!#$%&'*+/=?^`{}|~\w])*[0-9a-z])?)", Pattern::Case::Ignored);
    static const Pattern address(R"(\[\d{1,3}\.\d{1,3}\.\d{1,3}\.\d{1,3}\])");
    static const Pattern host(R"((?:[0-9a-z][-0-9a-z]*\.)+[0-9a-z][-0-9a-z]{0,22}[0-9a-z])", Pattern::Case::Ignored);

    // The last at sign divides the address, since a quoted name may contain one itself.
    const std::size_t at = email.rfind('@');
    if (at == email.npos) return false;
    const std::string_view name = email.substr(0, at), domain = email.substr(at + 1);
    if (!plain.Matches(name) && !quoted.Matches(name)) return false;
    if (address.Matches(domain)) return true;
    // A host that cannot be converted makes the address invalid, as does one that fails the
    // pattern.
    const auto ascii = AsciiHostName(domain);
    return ascii && host.Matches(*ascii);
}

std::string DeclensionOfWord(std::string_view locale, int number) {
    static const Pattern threeForms(R"(\[[^\n]+\|[^\n]+\|[^\n]+\])");
    // A text without three forms comes back as it is; a "%d" in it is not replaced.
    if (!threeForms.Matches(locale)) return std::string(locale);

    const std::string inside = Replace(Replace(locale, "[", ""), "]", "");
    const auto forms = Split(inside, "|");
    const int last = number % 10, lastTwo = number % 100;
    // The last digits decide: 1, 21 and 101 take the first form, 2 to 4 and 22 to 24 the second,
    // and 0, 5 to 20 and 111 the third. The checks of the last two digits keep 11 to 14 out of the
    // first two forms.
    const int form = last == 1 && lastTwo != 11 ? 0 : last >= 2 && last <= 4 && (lastTwo < 12 || lastTwo > 14) ? 1 : 2;
    return Replace(forms[form], "%d", std::to_string(number));
}

}  // namespace StringExtension
