#pragma once
#include <fmt/format.h>

#include <stdexcept>
#include <string>
#include <vector>

#include "gamedata/names.h"

/// A key with its value. Costs, rewards, recipes and stocks in the design data are lists of such pairs.
template <class K, class V>
struct ScriptablePair {
    K Key{};
    V Value{};

    static void Describe(auto& f) {
        f("Key", &ScriptablePair::Key, std::is_same_v<K, int> ? NamesThing : 0);
        f("Value", &ScriptablePair::Value);
    }
    friend bool operator==(const ScriptablePair&, const ScriptablePair&) = default;
};
using ScriptableIntInt = ScriptablePair<int, int>;  // mostly a sid and an amount
using ScriptableIntString = ScriptablePair<int, std::string>;
using ScriptableStringInt = ScriptablePair<std::string, int>;
using ScriptableStringFloat = ScriptablePair<std::string, float>;
using ScriptableStringString = ScriptablePair<std::string, std::string>;

/// A condition: the city needs `Count` buildings of the kind `Sid` at `Level` or higher.
struct InfrastructureRequirement {
    int Sid = 0, Level = 0, Count = 0;

    bool IsCorrect() const { return Sid && Level && Count; }
    friend bool operator==(const InfrastructureRequirement&, const InfrastructureRequirement&) = default;
    static void Describe(auto& f) {
        using R = InfrastructureRequirement;
        f("Sid", &R::Sid, IgnoreNull | NamesThing);
        f("building", &R::Sid, ByHand | NamesThing);
        f("Level", &R::Level, IgnoreNull);
        f("Count", &R::Count, IgnoreNull);
    }
};

namespace JsonParserHelper {
/// Turns a list of pairs into a map. Throws `std::invalid_argument` when two pairs share a key.
template <class K, class V>
OrderedMap<K, V> AsDictionary(const std::vector<ScriptablePair<K, V>>& pairs) {
    OrderedMap<K, V> map;
    for (const auto& pair : pairs) {
        if (map.Contains(pair.Key)) throw std::invalid_argument(fmt::format("two pairs have the key {}", pair.Key));
        map[pair.Key] = pair.Value;
    }
    return map;
}
}  // namespace JsonParserHelper

namespace ScriptableListHelper {
/// Turns a list of pairs into a map, adding up the values that share a key.
inline OrderedMap<int, int> ToDictionarySafe(const std::vector<ScriptableIntInt>& pairs) {
    OrderedMap<int, int> map;
    for (const auto& pair : pairs) map[pair.Key] += pair.Value;
    return map;
}
}  // namespace ScriptableListHelper
