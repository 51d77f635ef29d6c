/*
 * Keeps operations in a map by their full names, and runs the one whose name a line begins with
 * once the remaining words fit its usage.
 */
#include "engine/app/operations.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

void OperationTable::Add(std::string text, Function function) {
    Usage usage(std::move(text));
    // Copied out first, since `usage` is moved away in the next statement while the message still
    // needs the name.
    const std::string name = usage.Name();
    if (!_operations.emplace(name, Operation{std::move(usage), std::move(function)}).second)
        throw std::logic_error(fmt::format("the operation \"{}\" is added twice", name));
}

/// Finds the operation, such as `get wallet`, with whose name a line begins. A name may have several words; the longest
/// that fits wins.
const OperationTable::Operation* OperationTable::Find(const std::vector<std::string>& line) const {
    const Operation* longest = nullptr;
    std::string name;
    // Goes on after a miss, because `get` alone may be unknown while `get wallet` is an operation.
    for (const std::string& word : line) {
        name += (name.empty() ? "" : " ") + word;
        if (const auto found = _operations.find(name); found != _operations.end()) longest = &found->second;
    }
    return longest;
}

Json OperationTable::Run(const std::vector<std::string>& line) const {
    const Operation* operation = Find(line);
    if (!operation) throw std::runtime_error("there is no such operation; \"get operations\" lists all");
    const Usage& usage = operation->usage;
    // Skips the words of the name: `get wallet` has one blank, so two words go and the rest are
    // the operation's own.
    Words words({line.begin() + std::ranges::count(usage.Name(), ' ') + 1, line.end()});
    try {
        usage.Check(words);
        return operation->function(words);
    } catch (const WrongWords& wrong) {
        throw std::runtime_error(fmt::format("{}; usage: {}", wrong.what(), usage.Text()));
    }
}

std::vector<std::string> OperationTable::Usages(std::string_view beginning) const {
    std::vector<std::string> usages;
    for (const auto& [name, operation] : _operations)
        if (operation.usage.Text().starts_with(beginning)) usages.push_back(operation.usage.Text());
    return usages;
}
