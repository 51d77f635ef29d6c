#pragma once
#include <deque>
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/fields.h"

/// A line of the developers' console. Values come and go as the words that a developer types.
struct ConsoleOption {
    enum class Kinds { Action, Switch, Number, Text, Choice };
    std::string Category, Name;
    Kinds Kind = Kinds::Action;
    std::vector<std::string> Choices;
    std::function<std::string()> Read;  // "on" or "off", a number, a text, one of the choices
    /// Throws when the text does not suit. An action runs, whatever the text.
    std::function<void(const std::string&)> Write;
};

/// All that the console shows, in the order in which it was added:
///
///     options.In("Camera Scale");
///     options.Add("ZoomSpeed", values.ZoomSpeed);       // a switch, number, text or enum with names
///     options.Add("MinRef", [] { return Clamp().MinReferance; }, [](float value) { SetMinRef(value); });
///     options.AddAction("ResetCamera", [] { ... });
class ConsoleOptions {
public:
    /// What follows belongs to that category; "" is none.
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
    /// A number that stands for one of these names.
    void AddChoice(std::string name, int& value, std::vector<std::string> choices);
    void AddAction(std::string name, std::function<void()> run);

    const std::deque<ConsoleOption>& All() const { return _all; }
    /// Null when there is none of that name.
    const ConsoleOption* Find(std::string_view name) const;
    /// Each once, in order; what has none comes last.
    std::vector<std::string> Categories() const;

private:
    ConsoleOption& AddEmpty(std::string name);

    /// A value without a name is shown as its number.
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
    /// Throws `std::invalid_argument` for anything but "on" and "off".
    static bool IsOn(const std::string& text);
    static std::string NumberText(double value);
    /// Takes both decimal marks. Throws `std::invalid_argument` for what is no number or too large.
    static double Number(const std::string& text, bool isWhole);

    std::string _category;
    std::deque<ConsoleOption> _all;
};
