#include "server/requests/redacted.h"

#include "engine/core/text/pattern.h"

std::string Redacted(std::string_view json) {
    // Finds secret fields also with backslashes before each quote, as in a JSON text inside another. Hides "Id" only if
    // it is a text, since buildings' ids are numbers, and "Name", since a player's name contains their id until they
    // choose another.
    static const Pattern secrets(
        R"re((\\*"(?:uID|ServerId|ActiveUserIdentifier|DeviceProfileId|FirebaseIds|\w+ProfileId|DeviceId|FacebookId|Name|)re"
        R"re(Id(?=\\*"\s*:\s*\\*"))\\*"\s*:\s*))re"
        R"re((?:\[[^\]]*(?:\]|$)|\\*"[^"\\]*(?:\\*"|$)|-?\d+))re");
    return secrets.Replace(json, "$1***").value_or("(not shown)");
}
