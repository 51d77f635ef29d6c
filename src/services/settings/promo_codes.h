#pragma once
#include <functional>
#include <string>

namespace PromoCodes {
/// Asks the server, and pays what an accepted code is worth whether or not its window is still open. A code whose
/// answer was lost still pays when the player sends it again. `onStatus` is not called when the server refuses the
/// request: then an error window opens.
void Redeem(const std::string& code, std::function<void(bool isAccepted)> onStatus);
}  // namespace PromoCodes
