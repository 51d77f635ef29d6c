#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/fields.h"

/// The words that follow an operation's name, counted from 0. Their number has been checked against the operation's
/// `Usage`; reading a word of the wrong kind throws `WrongWords`.
class Words {
public:
    explicit Words(std::vector<std::string> words = {}) : _words(std::move(words)) {}

    std::size_t Count() const { return _words.size(); }
    /// Whether there is a word at this position: those that the operation's usage has in [brackets] may be left out.
    bool Has(std::size_t at) const { return at < _words.size(); }
    bool IsNumber(std::size_t at) const;

    const std::string& Text(std::size_t at) const;
    int Int(std::size_t at) const;
    double Number(std::size_t at) const;
    float Float(std::size_t at) const { return float(Number(at)); }
    template <Named E>
    E Enum(std::size_t at) const {
        if (const auto value = FromName<E>(Text(at))) return *value;
        std::vector<std::string> names;
        for (const auto& entry : NamesOf<E>()) names.emplace_back(entry.first);
        Refuse(at, "one of " + Words(names).Rest());
    }

    /// Pairs of whole numbers, which convert to a list of any type made of two numbers.
    struct PairList : std::vector<std::pair<int, int>> {
        template <class Pair>
        operator std::vector<Pair>() const {
            std::vector<Pair> pairs;
            for (const auto& [a, b] : *this) pairs.push_back({a, b});
            return pairs;
        }
    };
    /// Reads the words as pairs of whole numbers: "101 50 5 1" are the pairs 101 50 and 5 1.
    PairList Pairs(std::size_t from = 0) const;
    /// All words from position `from` on, with blanks between them.
    std::string Rest(std::size_t from = 0) const;
    const std::vector<std::string>& All() const { return _words; }

private:
    [[noreturn]] void Refuse(std::size_t at, const std::string& expected) const;
    std::vector<std::string> _words;
};

/// Thrown when an operation is called with words that it does not take. `OperationTable::Run` adds the operation's
/// usage to the message.
struct WrongWords : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Describes how to write an operation: its name in small letters, then the words that follow it.
///
///     build SID [X Y]       a group in brackets is given whole or not at all
///     give SID COUNT...     dots repeat their group: once or more without brackets, any number of times within
///     focus on|off          one of these words
class Usage {
public:
    explicit Usage(std::string text);

    const std::string& Text() const { return _text; }
    const std::string& Name() const { return _name; }
    /// Throws `WrongWords` unless the words of a call fit this usage.
    void Check(const Words& words) const;

private:
    struct Group {
        std::vector<std::string> words;
        bool isOptional = false, repeats = false;
    };
    std::string _text, _name;
    std::vector<Group> _groups;
};
