/*
 * Checks and converts the words of an operation's call. A `Usage` splits its text once into a name
 * and groups of declared words, and `Check` walks a call's words along these groups to settle
 * their number and fixed choices. Whether a word is a number shows only later, when the operation
 * reads it.
 */
#include "engine/app/words.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "engine/core/text/strings.h"

namespace {

template <class T>
std::optional<T> NumberIn(const std::string& word) {
    T value{};
    const char* end = word.data() + word.size();
    const auto [stop, error] = std::from_chars(word.data(), end, value);
    // The whole word has to be used up, so `12a` fails, and so does an empty word. `inf` and `nan`
    // do parse as a double, and are refused for not being finite.
    if (stop != end || error != std::errc() || !std::isfinite(double(value))) return std::nullopt;
    return value;
}

bool IsPartOfName(std::string_view word) {
    return word.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") == word.npos;
}

// Only choices in small letters, such as `on|off`, are binding. One in capitals is a placeholder,
// and leaves the check to the operation.
void CheckChoice(const std::string& declared, const std::string& given) {
    const auto choices = Split(declared, "|");
    if (choices.size() > 1 && std::ranges::all_of(choices, IsPartOfName) && !std::ranges::count(choices, given))
        throw WrongWords(fmt::format("expected {}, not \"{}\"", declared, given));
}

}  // namespace

bool Words::IsNumber(std::size_t at) const {
    return Has(at) && NumberIn<double>(_words[at]);
}

const std::string& Words::Text(std::size_t at) const {
    if (!Has(at)) throw WrongWords("a word is missing");
    return _words[at];
}

int Words::Int(std::size_t at) const {
    if (const auto value = NumberIn<int>(Text(at))) return *value;
    Refuse(at, "a whole number");
}

double Words::Number(std::size_t at) const {
    if (const auto value = NumberIn<double>(Text(at))) return *value;
    Refuse(at, "a number");
}

Words::PairList Words::Pairs(std::size_t from) const {
    PairList pairs;
    // With an odd number of words, the last `Int(at + 1)` throws that a word is missing.
    for (std::size_t at = from; Has(at); at += 2) {
        const int first = Int(at);
        pairs.emplace_back(first, Int(at + 1));
    }
    return pairs;
}

std::string Words::Rest(std::size_t from) const {
    std::string text;
    for (std::size_t at = from; Has(at); ++at) text += (at > from ? " " : "") + _words[at];
    return text;
}

void Words::Refuse(std::size_t at, const std::string& expected) const {
    throw WrongWords(fmt::format("expected {}, not \"{}\"", expected, _words[at]));
}

Usage::Usage(std::string text) : _text(std::move(text)) {
    for (std::string_view word : Split(_text, " ")) {
        // `focus on|off` is named `focus`, because `|` cannot be in a name. Once a group is open,
        // even a word in small letters joins it.
        if (_groups.empty() && IsPartOfName(word)) {
            _name += (_name.empty() ? "" : " ") + std::string(word);
            continue;
        }
        if (_groups.empty() || word.starts_with('[')) _groups.push_back({{}, word.starts_with('[')});
        if (word.starts_with('[')) word.remove_prefix(1);
        if (word.ends_with(']')) word.remove_suffix(1);
        if (word.ends_with("...")) {
            _groups.back().repeats = true;
            word.remove_suffix(3);
        }
        _groups.back().words.emplace_back(word);
    }
}

void Usage::Check(const Words& words) const {
    std::size_t at = 0;
    for (const Group& group : _groups) {
        if (group.isOptional && !words.Has(at)) return;
        // For `SID COUNT...` the call `1 5 2` starts a second round with 2 and fails there, since
        // COUNT is missing.
        do {
            for (const std::string& declared : group.words) {
                if (!words.Has(at)) throw WrongWords(declared + " is missing");
                CheckChoice(declared, words.Text(at++));
            }
        } while (group.repeats && words.Has(at));
    }
    if (words.Has(at)) throw WrongWords(fmt::format("\"{}\" is too much", words.Rest(at)));
}
