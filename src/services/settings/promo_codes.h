#pragma once
#include <functional>
#include <string>

namespace PromoCodes {
enum class Answer { Accepted, Refused, None };  // none: the server was not reached, or could not say

/// Asks the server about a promo code, and pays what an accepted code is worth, even if the window has been closed.
///
/// The save names the reward "promo-ID" (see `ReceivedGifts`), and the server pays the code again until such a save has
/// come.
void Redeem(const std::string& code, std::function<void(Answer)> onStatus);
}  // namespace PromoCodes
