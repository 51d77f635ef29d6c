/*
 * Wraps PCRE2 regular expressions for UTF-8 text. A constructor or `Typed` compiles the pattern
 * into a `Code`, which also holds the match block and the limits that searches reuse. `Search` and
 * `Matches` go through `Run`, while `Replace` calls the library itself, and both ways report
 * failures to `LogFailure`. Without a `Code`, they answer with a failure at once.
 */
#include "engine/core/text/pattern.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <fmt/format.h>
#include <pcre2.h>

#include <utility>

#include "engine/core/log.h"

namespace {
// Limits for one search with a regular expression, which keep it to about ten milliseconds of work.
constexpr unsigned MostSteps = 200'000, MostKilobytes = 4096;

// An empty view may hold a null pointer, so the library gets the address of an empty string
// instead.
PCRE2_SPTR Bytes(std::string_view text) {
    return reinterpret_cast<PCRE2_SPTR>(text.empty() ? "" : text.data());
}

std::string Explain(int error) {
    PCRE2_UCHAR words[200] = {};
    pcre2_get_error_message(error, words, sizeof words);
    return reinterpret_cast<const char*>(words);
}
}  // namespace

// Owns the PCRE2 objects of one pattern. Searches write into the shared `match` even though they
// are const, so two of them must not run on the same `Pattern` at the same time.
struct Pattern::Code {
    explicit Code(pcre2_code* compiled) : code(compiled) {
        pcre2_set_match_limit(limits, MostSteps);
        pcre2_set_heap_limit(limits, MostKilobytes);
    }
    ~Code() {
        pcre2_match_data_free(match);
        pcre2_match_context_free(limits);
        pcre2_code_free(code);
    }
    Code(const Code&) = delete;
    Code& operator=(const Code&) = delete;

    pcre2_code* code;
    // Made from `code`, which must therefore stay declared before it.
    pcre2_match_data* match = pcre2_match_data_create_from_pattern(code, nullptr);
    pcre2_match_context* limits = pcre2_match_context_create(nullptr);
    bool hasLogged = false;
};

/// Compiles the pattern, and answers what is wrong with it, if anything.
std::string Pattern::Compile(unsigned options) {
    int error = 0;
    PCRE2_SIZE place = 0;
    // PCRE2_MATCH_INVALID_UTF lets a search run over text with broken bytes, which match nothing,
    // instead of failing on it.
    pcre2_code* code = pcre2_compile(Bytes(_pattern), _pattern.size(), options | PCRE2_UTF | PCRE2_MATCH_INVALID_UTF,
                                     &error, &place, nullptr);
    if (!code) return fmt::format("{} at byte {}", Explain(error), place);
    _code = std::make_unique<Code>(code);
    return {};
}

// Makes classes such as \w and \d follow Unicode, and refuses \C, which could cut a character in
// two.
constexpr unsigned PatternOptions = PCRE2_UCP | PCRE2_NEVER_BACKSLASH_C;

Pattern::Pattern(std::string_view pattern, Case letters) : _pattern(pattern) {
    const std::string mistake = Compile(PatternOptions | (letters == Case::Ignored ? PCRE2_CASELESS : 0));
    if (!mistake.empty()) Log::Error("pattern {}: {}", _pattern, mistake);
}
Pattern Pattern::Typed(std::string_view text) {
    Pattern pattern;
    pattern._pattern = text;
    // A failed first attempt leaves `_code` empty, so the second can fill it. PCRE2 allows few
    // other options beside PCRE2_LITERAL, which is why `PatternOptions` is missing there.
    if (!pattern.Compile(PatternOptions | PCRE2_CASELESS).empty()) pattern.Compile(PCRE2_LITERAL | PCRE2_CASELESS);
    return pattern;
}
// These stand here because std::unique_ptr needs the complete `Code` to delete it, and the header
// merely declares that type.
Pattern::~Pattern() = default;
Pattern::Pattern(Pattern&&) noexcept = default;
Pattern& Pattern::operator=(Pattern&&) noexcept = default;

void Pattern::LogFailure(int error) const {
    if (!std::exchange(_code->hasLogged, true)) Log::Error("pattern {}: {}", _pattern, Explain(error));
}

PatternMatch Pattern::Run(std::string_view text, std::size_t from, unsigned options) const {
    if (!_code) return {PatternMatch::End::Failed, {}};
    // A start beyond the end counts as nothing found, not as a failure to log. A start exactly at
    // the end is still searched, since a pattern may match the empty text.
    if (from > text.size()) return {};
    const int count = pcre2_match(_code->code, Bytes(text), text.size(), from, options, _code->match, _code->limits);
    if (count == PCRE2_ERROR_NOMATCH) return {};
    if (count < 0) {
        LogFailure(count);
        return {PatternMatch::End::Failed, {}};
    }
    PatternMatch found{PatternMatch::End::Found, {}};
    const PCRE2_SIZE* places = pcre2_get_ovector_pointer(_code->match);
    // There is a place for each group of the pattern, but `count` reaches just past the last group
    // that took part. With "(a)|(b)" on "a" it is 2 of 3, and the third view stays empty.
    found.Groups.resize(pcre2_get_ovector_count(_code->match));
    for (std::size_t i = 0; i < std::size_t(count); ++i) {
        const PCRE2_SIZE begin = places[2 * i], end = places[2 * i + 1];
        // Groups that took no part are unset, and \K in a lookahead can put the begin after the
        // end. Both would make `substr` go wrong.
        if (begin != PCRE2_UNSET && begin <= end) found.Groups[i] = text.substr(begin, end - begin);
    }
    return found;
}

PatternMatch Pattern::Search(std::string_view text, std::size_t from) const {
    return Run(text, from, 0);
}

bool Pattern::Matches(std::string_view text) const {
    // Anchoring both ends makes the library try the other alternatives too: "a|ab" matches the
    // whole of "ab", though a plain search would stop at "a".
    return bool(Run(text, 0, PCRE2_ANCHORED | PCRE2_ENDANCHORED));
}

std::optional<std::string> Pattern::Replace(std::string_view text, std::string_view with) const {
    if (!_code) return std::nullopt;
    std::string result(text.size() * 2 + 64, '\0');
    for (;;) {
        PCRE2_SIZE length = result.size();
        const int count = pcre2_substitute(
            _code->code, Bytes(text), text.size(), 0,
            PCRE2_SUBSTITUTE_GLOBAL | PCRE2_SUBSTITUTE_UNSET_EMPTY | PCRE2_SUBSTITUTE_OVERFLOW_LENGTH, _code->match,
            _code->limits, Bytes(with), with.size(), reinterpret_cast<PCRE2_UCHAR*>(result.data()), &length);
        // PCRE2_SUBSTITUTE_OVERFLOW_LENGTH makes the library report the size it needs, closing
        // zero included, so the next round has room. Running out of memory in another way does not
        // raise `length` and ends as a failure below.
        if (count == PCRE2_ERROR_NOMEMORY && length > result.size()) {
            result.resize(length);
            continue;
        }
        if (count < 0) {
            LogFailure(count);
            return std::nullopt;
        }
        // On success `length` leaves out the closing zero.
        result.resize(length);
        return result;
    }
}
