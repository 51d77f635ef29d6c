#pragma once
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/app/words.h"
#include "engine/core/current.h"
#include "engine/core/json.h"

/// Functions by name, each with the words that it takes. See `Operations` below.
class OperationTable {
public:
    /// `get wallet`: answers with JSON.
    template <class F>
    void AddQuestion(const std::string& usage, F answer) {
        Add("get " + usage, Wrap(std::move(answer)));
    }
    /// `do give 101 50`.
    template <class F>
    void AddAction(const std::string& usage, F action) {
        Add("do " + usage, Wrap(std::move(action)));
    }
    /// `wait loaded`: answers whether the waiting is over.
    template <class F>
    void AddCondition(const std::string& usage, F holds) {
        Add("wait " + usage, Wrap(std::move(holds)));
    }
    /// A step of its own: `server offline`.
    template <class F>
    void AddCommand(const std::string& usage, F action) {
        Add(usage, Wrap(std::move(action)));
    }

    /// Whether a line, such as {"do", "give", "101", "50"}, begins with an operation's name.
    bool Knows(const std::vector<std::string>& line) const { return Find(line) != nullptr; }
    /// Runs a line and gives its answer, null where there is none. Throws when it is unknown or its words are wrong.
    Json Run(const std::vector<std::string>& line) const;
    /// Those that begin so, in alphabetical order.
    std::vector<std::string> Usages(std::string_view beginning = {}) const;

private:
    using Function = std::function<Json(Words&)>;
    struct Operation {
        Usage usage;
        Function function;
    };

    template <class F>
    static Function Wrap(F function) {
        return [function = std::move(function)]([[maybe_unused]] Words& words) -> Json {
            const auto call = [&] {
                if constexpr (std::is_invocable_v<const F&>)
                    return function();
                else
                    return function(words);
            };
            if constexpr (std::is_void_v<decltype(call())>)
                return call(), Json();
            else
                return call();
        };
    }
    void Add(std::string usage, Function function);
    const Operation* Find(const std::vector<std::string>& line) const;

    std::map<std::string, Operation> _operations;
};

/// What can be asked of the running game and done to it by name: drives use it, and developers in the game's console.
/// Each folder adds its own in its `<folder>_start.cpp`, each with its `Usage`:
///
///     operations.AddAction("give SID COUNT...", [](const Words& words) { Give(words.Pairs()); });
///     operations.AddQuestion("level", [] { return Json{{"user", UserLevel()}}; });
///
/// A function that needs no words takes none. What it throws ends the drive. No name can be added twice.
class Operations : public OperationTable, public Current<Operations> {
public:
    /// Whether drives may change the game by `do`. Builds for players refuse it.
    bool TakesActions = true;
};
