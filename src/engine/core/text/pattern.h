#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What a search with a `Pattern` has found. The groups point into the text that was searched.
struct PatternMatch {
    enum class End { Found, NotFound, Failed };  // Failed: the pattern is broken or took too long
    End Result = End::NotFound;
    std::vector<std::string_view> Groups;  // the whole match, then its groups in brackets; empty ones took no part

    explicit operator bool() const { return Result == End::Found; }
    std::string_view Text() const { return Groups.empty() ? std::string_view() : Groups[0]; }
};

/// A regular expression, mostly from design data. A pattern that is broken or takes too long answers Failed, is logged
/// once, and never holds up the game.
class Pattern {
public:
    enum class Case { Exact, Ignored };
    explicit Pattern(std::string_view pattern, Case letters = Case::Exact);
    /// Makes a pattern of a typed search text; upper and lower case do not matter. A text that is no valid pattern,
    /// such as "(", is searched for as it stands.
    static Pattern Typed(std::string_view text);
    ~Pattern();
    Pattern(Pattern&&) noexcept;
    Pattern& operator=(Pattern&&) noexcept;

    bool IsValid() const { return _code != nullptr; }

    PatternMatch Search(std::string_view text, std::size_t from = 0) const;
    /// True when the pattern describes the whole text, not only a part of it.
    bool Matches(std::string_view text) const;
    /// The text with all matches replaced by `with`, in which $1 or ${name} stand for groups and $$ for a dollar. No
    /// value when the pattern has failed.
    std::optional<std::string> Replace(std::string_view text, std::string_view with) const;

private:
    struct Code;
    Pattern() = default;
    std::string Compile(unsigned options);
    PatternMatch Run(std::string_view text, std::size_t from, unsigned options) const;
    void LogFailure(int error) const;

    std::string _pattern;
    std::unique_ptr<Code> _code;
};
