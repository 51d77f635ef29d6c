#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/fields.h"
#include "gamedata/pairs.h"

/// Reads values as they stand in the designers' export: numbers as texts, flags as "1", maps as objects or arrays.
namespace JsonParserHelper {

template <class T>
T deserelize(const Json& node) {
    ReadContext context;
    context.IgnoreCase = true;
    T value{};
    FromJson(node, value, context);
    return value;
}

/// Calls `read` for a value at `path` below a row, so that errors tell the whole way to the mistake.
template <class Read>
auto Below(const std::string& path, Read read) {
    try {
        return read();
    } catch (const JsonError& error) {
        throw JsonError(path + "." + error.what());
    }
}

/// True when the member with this key, or the node itself, is there and not empty.
bool validated(const Json& node, const std::string& key);
bool validated(const Json& node);
bool containsKey(const Json& node, const std::string& key);

/// Reads a member as a number or text: 0 or "" when it is missing or empty. Throws `JsonError` for a text that is no
/// number.
int ParseInt(const Json& node, const std::string& key);
std::string parseString(const Json& node, const std::string& key);

/// Whether a row is enabled: "enable" decides, or "enabled" where there is none; only "1" means yes.
bool isEnabled(const Json& node);
bool isEnabled(const Json& node, const std::string& key);
bool typeChecked(const Json& node, std::string_view rawType);

/// Reads a building's footprint in "area": {w, h}; 1 x 1 without one.
Int2 parseSize(const Json& node);

/// Reads amounts by sid: {"5": 20}, or [{"Key": 5, "Value": 20}]. `success` tells whether all of them were numbers; any
/// other value is logged and counts as 0.
std::vector<ScriptableIntInt> parseScriptableIntInt(const Json& node, bool& success);

/// Reads which building players must have first: the first requirement under `key`; no value without one.
std::optional<InfrastructureRequirement> parseInfrastructureRequirements(const Json& node, const std::string& key);

}  // namespace JsonParserHelper
