#include "server/requests/redacted.h"

#include "engine/core/text/pattern.h"

std::string Redacted(std::string_view json) {
    // A quote may stand behind backslashes, and behind more of them with each JSON text inside of another. A plain "Id"
    // is a player's when it is a text: buildings have numbers. A player's name holds their id until they choose one.
    static const Pattern secrets(
        R"re((\\*"(?:uID|ServerId|ActiveUserIdentifier|DeviceProfileId|FirebaseIds|\w+ProfileId|DeviceId|FacebookId|Name|)re"
        R"re(Id(?=\\*"\s*:\s*\\*"))\\*"\s*:\s*))re"
        R"re((?:\[[^\]]*(?:\]|$)|\\*"[^"\\]*(?:\\*"|$)|-?\d+))re");
    return secrets.Replace(json, "$1***").value_or("(not shown)");
}
