#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/fields.h"
#include "gamedata/pairs.h"

/// How the designers' export writes things: numbers as texts, flags as "1", maps as objects or arrays.
namespace JsonParserHelper {

template <class T>
T deserelize(const Json& node) {
    ReadContext context;
    context.IgnoreCase = true;
    T value{};
    FromJson(node, value, context);
    return value;
}

/// Reads what lies at a path below a row: a mistake there then tells the whole way to it.
template <class Read>
auto Below(const std::string& path, Read read) {
    try {
        return read();
    } catch (const JsonError& error) {
        throw JsonError(path + "." + error.what());
    }
}

/// There is something to read: under the key, or in the node itself.
bool validated(const Json& node, const std::string& key);
bool validated(const Json& node);
bool containsKey(const Json& node, const std::string& key);

/// 0 and "" for what is missing or empty. Throws `JsonError` for a text that is no number.
int ParseInt(const Json& node, const std::string& key);
std::string parseString(const Json& node, const std::string& key);

/// "enable" decides, or "enabled" where there is none; only "1" means yes.
bool isEnabled(const Json& node);
bool isEnabled(const Json& node, const std::string& key);
bool typeChecked(const Json& node, std::string_view rawType);

/// The footprint in "area": {w, h}; 1 x 1 without one.
Int2 parseSize(const Json& node);

/// Amounts by sid: {"5": 20}, or [{"Key": 5, "Value": 20}]. `success` tells whether all of them were numbers; what was
/// none is logged and counts as 0.
std::vector<ScriptableIntInt> parseScriptableIntInt(const Json& node, bool& success);

/// The first of the buildings listed under the key.
std::optional<InfrastructureRequirement> parseInfrastructureRequirements(const Json& node, const std::string& key);

}  // namespace JsonParserHelper
