#pragma once

/// What the standard library lacks for maps.
namespace DictionaryExtensions {

/// Adds the amounts of `other` to those in `amounts`, sid by sid: {2: 10} with {2: 5, 5: 1} becomes {2: 15, 5: 1}.
template <class Map, class Other>
Map& Union(Map& amounts, const Other& other) {
    for (const auto& [sid, amount] : other) amounts[sid] += amount;
    return amounts;
}

}  // namespace DictionaryExtensions
