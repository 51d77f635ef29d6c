#pragma once
#include <functional>
#include <string>

namespace PromoCodes {
enum class Answer { Accepted, Refused, None };  // none: the server was not reached, or did not say

/// Asks the server, and pays what an accepted code is worth whether or not its window is still open. `onStatus` is not
/// called when the server refuses the request: then an error window opens.
///
/// The request is {"Blink": "TIMBER", "IsNamed": true}. The second member tells the server that the save will name the
/// reward "promo-ID" (see `ReceivedGifts`), so that the code may be sent again until such a save has come. A server
/// that does not know it pays each code once, even when its answer gets lost. An "Attempt" is sent along with a code
/// whose answer an older game has lost.
void Redeem(const std::string& code, std::function<void(Answer)> onStatus);
}  // namespace PromoCodes
