#pragma once
#include <string>

/// The list, in the player's save, of what the game server has given: presents, gifts in push notifications, rewards of
/// promo codes. The server hands a gift out until it gets a save that names it, so the same gift may come twice, and to
/// several devices of one player. Each gift also has a record of its own, in case the list is damaged before the server
/// has heard of the gift.
namespace ReceivedGifts {

/// Adds a gift to the list, in the same frame in which the gift is stored. False when the city has had it already. `id`
/// is the server's name for the gift.
bool Add(const std::string& id);

}  // namespace ReceivedGifts
