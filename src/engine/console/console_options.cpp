/*
 * Keeps the console's options and turns their values into texts and back. Each option carries its
 * own `Read` and `Write` functions, bound to a variable or to callbacks, so the console can treat
 * all kinds alike. Texts that do not suit are refused with `std::invalid_argument` before a value
 * is set.
 */
#include "engine/console/console_options.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/core/text/numbers.h"
#include "engine/core/text/strings.h"

ConsoleOption& ConsoleOptions::AddEmpty(std::string name) {
    // A deque never moves its elements when it grows at the end, so this reference stays valid.
    // `AddChoice` and the console's rows rely on that.
    ConsoleOption& option = _all.emplace_back();
    option.Category = _category;
    option.Name = std::move(name);
    return option;
}

void ConsoleOptions::AddAction(std::string name, std::function<void()> run) {
    // Leaves `Kind` at `Action` and `Read` empty, so an action's value must not be asked for.
    AddEmpty(std::move(name)).Write = [run = std::move(run)](const std::string&) { run(); };
}

void ConsoleOptions::AddChoice(std::string name, int& value, std::vector<std::string> choices) {
    ConsoleOption& option = AddEmpty(std::move(name));
    option.Kind = ConsoleOption::Kinds::Choice;
    option.Choices = std::move(choices);
    // `at` throws when the index lies outside of the choices; a negative one becomes a huge
    // `std::size_t` and throws, too.
    option.Read = [&value, &option] { return option.Choices.at(std::size_t(value)); };
    option.Write = [&value, &option](const std::string& text) {
        const auto found = std::ranges::find(option.Choices, text);
        if (found == option.Choices.end()) throw std::invalid_argument("there is no choice " + text);
        value = int(found - option.Choices.begin());
    };
}

const ConsoleOption* ConsoleOptions::Find(std::string_view name) const {
    const auto found = std::ranges::find(_all, name, &ConsoleOption::Name);
    return found == _all.end() ? nullptr : &*found;
}

std::vector<std::string> ConsoleOptions::Categories() const {
    std::vector<std::string> categories;
    for (const ConsoleOption& option : _all)
        if (!std::ranges::count(categories, option.Category)) categories.push_back(option.Category);
    // Keeps the order of first appearance otherwise: "", "Camera", "Sound" becomes "Camera",
    // "Sound", "".
    std::ranges::stable_partition(categories, [](const std::string& category) { return !category.empty(); });
    return categories;
}

bool ConsoleOptions::IsOn(const std::string& text) {
    if (text != "on" && text != "off") throw std::invalid_argument(fmt::format("\"{}\" is neither on nor off", text));
    return text == "on";
}

std::string ConsoleOptions::NumberText(double value) {
    // Seven digits hide the noise of a `float` turned into a `double`: 0.1f shows as 0.1, not as
    // 0.10000000149.
    return fmt::format("{:.7g}", value);
}

double ConsoleOptions::Number(const std::string& text, bool isWhole) {
    const auto value = ParseNumber(Replace(text, ",", "."));
    if (!value) throw std::invalid_argument(fmt::format("\"{}\" is no number", text));
    if (isWhole && *value != std::trunc(*value)) throw std::invalid_argument(text + " is no whole number");
    // Keeps the number within `int`, to which `FromText` converts an enum's. The limit is the same
    // on both sides, so -2147483648 is refused.
    if (std::abs(*value) > double(std::numeric_limits<int>::max())) throw std::invalid_argument(text + " is too large");
    return *value;
}
