#pragma once
#include <deque>
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/fields.h"

/// An option in the developers' console: a value to change or an action to run. Values are read and written as texts.
struct ConsoleOption {
    enum class Kinds { Action, Switch, Number, Text, Choice };
    std::string Category, Name;
    Kinds Kind = Kinds::Action;
    std::vector<std::string> Choices;
    std::function<std::string()> Read;  // "on" or "off", a number, a text, one of the choices
    /// Sets the option's value from a text, and throws when the text does not suit. Actions run whatever the text.
    std::function<void(const std::string&)> Write;
};

/// All options that the developers' console shows, in the order in which they were added:
///
///     options.In("Camera Scale");
///     options.Add("ZoomSpeed", values.ZoomSpeed);       // a switch, number, text or enum with names
///     options.Add("MinRef", [] { return Clamp().MinReferance; }, [](float value) { SetMinRef(value); });
///     options.AddAction("ResetCamera", [] { ... });
class ConsoleOptions {
public:
    /// Begins a category, to which the options added next belong; "" is none.
    void In(std::string category) { _category = std::move(category); }

    template <class T>
    void Add(std::string name, T& value) {
        Add(
            std::move(name), [&value] { return value; }, [&value](T changed) { value = std::move(changed); });
    }
    template <class Get, class Set>
    requires std::invocable<Get>
    void Add(std::string name, Get get, Set set) {
        using T = std::remove_cvref_t<decltype(get())>;
        ConsoleOption& option = AddEmpty(std::move(name));
        option.Kind = std::is_same_v<T, bool>   ? ConsoleOption::Kinds::Switch
                      : std::is_enum_v<T>       ? ConsoleOption::Kinds::Choice
                      : std::is_arithmetic_v<T> ? ConsoleOption::Kinds::Number
                                                : ConsoleOption::Kinds::Text;
        if constexpr (Named<T>)
            for (const auto& entry : NamesOf<T>()) option.Choices.emplace_back(entry.first);
        option.Read = [get] { return ToText(get()); };
        option.Write = [set](const std::string& text) { set(FromText<T>(text)); };
    }
    /// Adds a choice between names, whose value is the index of the chosen name.
    void AddChoice(std::string name, int& value, std::vector<std::string> choices);
    void AddAction(std::string name, std::function<void()> run);

    const std::deque<ConsoleOption>& All() const { return _all; }
    /// The option called `name`; null when there is none.
    const ConsoleOption* Find(std::string_view name) const;
    /// The names of all categories, in order; the options without one come last, as "".
    std::vector<std::string> Categories() const;

private:
    ConsoleOption& AddEmpty(std::string name);

    /// The text that the console shows for an option's value; for an enum's value without a name, its number.
    template <class T>
    static std::string ToText(const T& value) {
        if constexpr (std::is_same_v<T, std::string>)
            return value;
        else if constexpr (std::is_same_v<T, bool>)
            return value ? "on" : "off";
        else if constexpr (std::is_enum_v<T>)
            return NameOf(value).empty() ? std::to_string(int(value)) : std::string(NameOf(value));
        else
            return NumberText(double(value));
    }
    template <class T>
    static T FromText(const std::string& text) {
        if constexpr (std::is_same_v<T, std::string>) {
            return text;
        } else if constexpr (std::is_same_v<T, bool>) {
            return IsOn(text);
        } else if constexpr (std::is_enum_v<T>) {
            const auto value = FromName<T>(text);
            return value ? *value : T(int(Number(text, true)));
        } else {
            return T(Number(text, std::is_integral_v<T>));
        }
    }
    /// Reads "on" or "off". Throws `std::invalid_argument` for anything else.
    static bool IsOn(const std::string& text);
    static std::string NumberText(double value);
    /// Reads a number with either decimal mark. Throws `std::invalid_argument` for what is no number or too large.
    static double Number(const std::string& text, bool isWhole);

    std::string _category;
    std::deque<ConsoleOption> _all;
};
