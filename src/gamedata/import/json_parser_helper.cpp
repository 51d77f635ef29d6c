/*
 * Reads numbers, texts, flags and small records from loosely typed JSON. The readers turn a member
 * into text first, so that 5 and "5" mean the same, and they treat a node that is no object as one
 * without members. They differ in how they take a text that is no number: `ParseInt` throws,
 * `parseScriptableIntInt` clears a flag and goes on with 0, and `parseInfrastructureRequirements`
 * just takes 0.
 */
#include "gamedata/import/json_parser_helper.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"

namespace JsonParserHelper {
namespace {

/// Returns a member or element as text: strings without quotes, null as "".
std::string TextOf(const Json& node) {
    if (node.is_null()) return "";
    return node.is_string() ? node.get<std::string>() : node.dump();
}

const Json* Find(const Json& node, const std::string& key) {
    if (!node.is_object()) return nullptr;
    const auto found = node.find(key);
    return found == node.end() ? nullptr : &*found;
}

bool ReadInt(std::string_view text, int& value) {
    value = 0;
    const char* end = text.data() + text.size();
    int number = 0;
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    // The whole text has to be a number that fits: "12a", " 12", "+5" and "1.5" fail and leave
    // `value` at 0, while "-5" is read.
    if (error != std::errc() || stop != end) return false;
    value = number;
    return true;
}

/// Returns an element of an array, or the member of an object whose name is that number.
const Json* At(const Json* list, std::size_t index) {
    if (!list) return nullptr;
    // [7] and {"0": 7} both give 7 for index 0.
    if (list->is_array()) return index < list->size() ? &(*list)[index] : nullptr;
    return Find(*list, std::to_string(index));
}

int NumberAt(const Json* list, std::size_t index) {
    int number = 0;
    if (const Json* node = At(list, index)) ReadInt(TextOf(*node), number);
    return number;
}

}  // namespace

bool validated(const Json& node, const std::string& key) {
    const Json* member = Find(node, key);
    // Null and "" count as empty, but {} and [] do not, as their texts are "{}" and "[]".
    return member && !TextOf(*member).empty();
}
bool validated(const Json& node) {
    return node.is_structured() && !node.empty();
}
bool containsKey(const Json& node, const std::string& key) {
    return Find(node, key);
}

int ParseInt(const Json& node, const std::string& key) {
    if (!validated(node, key)) return 0;
    int number = 0;
    const std::string text = TextOf(node.at(key));
    // The key stands first, followed by ": ", so that `DesignExport::Complaint` can move it to the
    // end of the path.
    if (!ReadInt(text, number)) throw JsonError(key + ": expected a whole number, got " + text);
    return number;
}
std::string parseString(const Json& node, const std::string& key) {
    return validated(node, key) ? TextOf(node.at(key)) : "";
}

bool isEnabled(const Json& node) {
    // The number 1 counts like "1", but true does not, since its text is "true". An "enable" that
    // is null still keeps "enabled" from being asked.
    return parseString(node, containsKey(node, "enable") ? "enable" : "enabled") == "1";
}
bool isEnabled(const Json& node, const std::string& key) {
    const Json* member = Find(node, key);
    return member && isEnabled(*member);
}
bool typeChecked(const Json& node, std::string_view rawType) {
    return parseString(node, "type") == rawType;
}

Int2 parseSize(const Json& node) {
    if (!validated(node, "area")) return {1, 1};
    const Json& area = node.at("area");
    // The default is for a missing area as a whole: {"w": 3} gives 3 x 0.
    return {ParseInt(area, "w"), ParseInt(area, "h")};
}

std::vector<ScriptableIntInt> parseScriptableIntInt(const Json& node, bool& success) {
    std::vector<ScriptableIntInt> pairs;
    success = true;
    if (node.is_array()) {
        for (const Json& element : node) {
            ScriptableIntInt pair;
            const bool hasKey = ReadInt(parseString(element, "Key"), pair.Key);
            // Value is read even after a bad Key, and the pair is kept with 0 for what failed. A
            // missing Value is a failure here.
            success &= ReadInt(parseString(element, "Value"), pair.Value) && hasKey;
            pairs.push_back(pair);
        }
        return pairs;
    }
    // Null or a plain value gives no amounts and still counts as success.
    if (!node.is_object()) return pairs;
    for (const auto& [name, value] : node.items()) {
        ScriptableIntInt pair;
        if (!ReadInt(name, pair.Key)) {
            Log::Error("Invalid key {} - {}", name, TextOf(value));
            success = false;
        }
        // Unlike in the list form, a null or empty value passes as 0 without clearing `success`.
        if (const std::string text = TextOf(value); !text.empty() && !ReadInt(text, pair.Value)) {
            Log::Error("<color=red>Invalid value {} - {}</color>", name, text);
            success = false;
        }
        pairs.push_back(pair);
    }
    return pairs;
}

std::optional<InfrastructureRequirement> parseInfrastructureRequirements(const Json& node, const std::string& key) {
    const Json* member = Find(node, key);
    const Json* buildings = member ? Find(*member, "building") : nullptr;
    // The first building decides. {"building": [12], "level": ["3"]} gives sid 12, level 3 and
    // count 0.
    if (!buildings || !At(buildings, 0)) return std::nullopt;
    InfrastructureRequirement requirement;
    requirement.Sid = NumberAt(buildings, 0);
    requirement.Level = NumberAt(Find(*member, "level"), 0);
    requirement.Count = NumberAt(Find(*member, "count"), 0);
    return requirement;
}

}  // namespace JsonParserHelper
