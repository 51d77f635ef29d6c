#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/routine.h"
#include "server/requests/www_post_data.h"

/// Sends requests to the game server, signed and packed, and sets the game's clock by every good answer. One that breaks
/// off while the phone sleeps is sent again:
///
///     WWWPostData request("friend", "list", ToJson(query));
///     request.OnComplete = [this](const JsonText& data) { FromJson(data.Text, _friends); };
///     co_await WebRequestService::SendWebRequest(std::move(request));     // the callback has run
namespace WebRequestService {

Routine SendWebRequest(WWWPostData request);
/// The same without waiting for it.
void SendWebRequestAsync(WWWPostData request);
/// Holds up the whole game until the answer is there: for the last words before the application ends.
void SendWebRequestInEditor(const WWWPostData& request);

/// What proves to the server that a request comes from the game. `Pid` is the second of its sending by the device's own
/// clock and zone, which is part of what is signed.
struct Signature {
    std::string Crc;
    std::int64_t Pid;
};
Signature MessageDigest5(std::string_view input);

/// What the server's error codes mean.
const char* GetMessageByErrorCode(int code);

}  // namespace WebRequestService
