#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/routine.h"
#include "server/requests/www_post_data.h"

/// Sends requests to the game server, signed and packed, and sets the game's clock by every good answer. A request that
/// breaks off while the phone sleeps is sent again:
///
///     WWWPostData request("friend", "list", ToJson(query));
///     request.OnComplete = [this](const JsonText& data) { FromJson(data.Text, _friends); };
///     co_await WebRequestService::SendWebRequest(std::move(request));     // the callback has run
namespace WebRequestService {

Routine SendWebRequest(WWWPostData request);
void SendWebRequestAsync(WWWPostData request);
/// Sends a request and holds up the whole game until the answer is there: for the last one before the game ends.
void SendWebRequestInEditor(const WWWPostData& request);

/// Proves to the server that a request comes from the game. `Pid`, the second of sending by the device's own clock and
/// time zone, is signed together with the request.
struct Signature {
    std::string Crc;
    std::int64_t Pid;
};
Signature MessageDigest5(std::string_view input);

const char* GetMessageByErrorCode(int code);

}  // namespace WebRequestService
