#pragma once
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/fields.h"

enum class Refusal {
    HackerDetected = 1,
    CorruptedRequest = 2,
    UndefinedPid = 3,
    UserSyncFail = 4,
    UndefinedController = 11,
    UndefinedAction = 12,
    UnreadableJson = 13,
    UndefinedUser = 14,
    EmptyRequest = 15,
    BusySection = 25,  // another device holds this part of the units constructor
    MissingFile = 32,
};
class RefusedRequest : public std::runtime_error {
public:
    explicit RefusedRequest(Refusal code, const std::string& details = {}) : runtime_error(details), Code(code) {}
    Refusal Code;
};

/// A request of the game: the player's id (`uID`), what is asked (`ctr` and `act`, such as "user" and "sync"), and the
/// data as JSON text.
struct GameRequest {
    std::string uID, ctr, act, data;

    std::string Name() const { return ctr + "/" + act; }
    static void Describe(Fields<GameRequest>& f) {
        f("uID", &GameRequest::uID);
        f("ctr", &GameRequest::ctr);
        f("act", &GameRequest::act);
        f("data", &GameRequest::data);
    }
};

/// The most bytes of a request, packed or unpacked: dozens of times what a full city needs.
constexpr std::size_t LargestRequest = 8 << 20;

/// The fields of a URL-encoded form.
using FormFields = std::map<std::string, std::string>;
FormFields ReadForm(std::string_view body);

/// Unpacks a request and checks its signature. Throws `RefusedRequest` when it is damaged or wrongly signed.
GameRequest ReadEnvelope(const FormFields& form, const std::string& salt);
