#include "server/requests/redacted.h"

#include "engine/core/text/pattern.h"

std::string Redacted(std::string_view json) {
    // Each quote may stand behind backslashes, more with every text within a text. A plain "Id" is a
    // player's when it is a text: buildings have numbers. His name holds his id until he chooses one.
    static const Pattern secrets(
        R"re((\\*"(?:uID|ServerId|ActiveUserIdentifier|DeviceProfileId|FirebaseIds|\w+ProfileId|DeviceId|FacebookId|Name|)re"
        R"re(Id(?=\\*"\s*:\s*\\*"))\\*"\s*:\s*))re"
        R"re((?:\[[^\]]*(?:\]|$)|\\*"[^"\\]*(?:\\*"|$)|-?\d+))re");
    return secrets.Replace(json, "$1***").value_or("(not shown)");
}
