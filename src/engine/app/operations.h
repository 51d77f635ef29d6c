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

/// Functions that scripts and developers call by name, each with the words that it takes. See `Operations` below.
class OperationTable {
public:
    /// Adds a question such as `get wallet`, which answers with JSON.
    template <class F>
    void AddQuestion(const std::string& usage, F answer) {
        Add("get " + usage, Wrap(std::move(answer)));
    }
    /// Adds an action such as `do give 101 50`.
    template <class F>
    void AddAction(const std::string& usage, F action) {
        Add("do " + usage, Wrap(std::move(action)));
    }
    /// Adds a condition such as `wait loaded`, which answers whether the waiting is over.
    template <class F>
    void AddCondition(const std::string& usage, F holds) {
        Add("wait " + usage, Wrap(std::move(holds)));
    }
    /// Adds a command that begins with its own name, such as `server offline`.
    template <class F>
    void AddCommand(const std::string& usage, F action) {
        Add(usage, Wrap(std::move(action)));
    }

    /// Whether a line, such as {"do", "give", "101", "50"}, begins with an operation's name.
    bool Knows(const std::vector<std::string>& line) const { return Find(line) != nullptr; }
    /// Runs a line such as {"get", "wallet"} and gives its answer, null where there is none. Throws when the operation
    /// is unknown or its words are wrong.
    Json Run(const std::vector<std::string>& line) const;
    /// Lists the usages of all operations whose names begin with a text, in alphabetical order.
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

/// What scripts that play the game, and developers in its console, can ask of the running game and do to it by name.
/// Each folder adds its operations in its `<folder>_start.cpp`, each with its `Usage`:
///
///     operations.AddAction("give SID COUNT...", [](const Words& words) { Give(words.Pairs()); });
///     operations.AddQuestion("level", [] { return Json{{"user", UserLevel()}}; });
///
/// An operation's function that needs no words takes none. An exception from it ends the script. No name can be added
/// twice.
class Operations : public OperationTable, public Current<Operations> {
public:
    /// Whether scripts may change the game by `do`. Builds for players refuse it.
    bool TakesActions = true;
};
