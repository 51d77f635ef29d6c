#pragma once
#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/json.h"

/// What can be asked of the running game and done to it by name: drives use it, and developers in the game's console.
/// Each part of the game adds its own when it starts.
class Operations : public Current<Operations> {
public:
    using Words = std::vector<std::string>;

    /// `get wallet`: one JSON object. An answer may take the words behind the name.
    template <class Answer>
    void AddQuestion(std::string name, Answer answer) {
        if constexpr (std::is_invocable_v<Answer, const Words&>)
            _questions[std::move(name)] = std::move(answer);
        else
            _questions[std::move(name)] = [answer = std::move(answer)](const Words&) { return answer(); };
    }
    /// `do give 101 50`. What it throws ends the drive with its words.
    void AddAction(std::string name, std::function<void(const Words&)> action) {
        _actions[std::move(name)] = std::move(action);
    }
    /// `wait loaded`.
    void AddCondition(std::string name, std::function<bool()> holds) {
        _conditions[std::move(name)] = std::move(holds);
    }
    /// A command of its own with words behind it: `server offline`.
    void AddCommand(std::string name, std::function<void(const Words&)> action) {
        _commands[std::move(name)] = std::move(action);
    }

    const std::function<Json(const Words&)>* Question(const std::string& name) const { return Find(_questions, name); }
    const std::function<void(const Words&)>* Action(const std::string& name) const { return Find(_actions, name); }
    const std::function<bool()>* Condition(const std::string& name) const { return Find(_conditions, name); }
    const std::function<void(const Words&)>* Command(const std::string& name) const { return Find(_commands, name); }

private:
    template <class T>
    using Named = std::map<std::string, T>;
    template <class T>
    static const T* Find(const Named<T>& items, const std::string& name) {
        const auto found = items.find(name);
        return found == items.end() ? nullptr : &found->second;
    }
    Named<std::function<Json(const Words&)>> _questions;
    Named<std::function<void(const Words&)>> _actions, _commands;
    Named<std::function<bool()>> _conditions;
};
