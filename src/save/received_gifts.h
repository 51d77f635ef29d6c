#pragma once
#include <string>

/// Names, in the player's save, what the game server has given: presents, pushed gifts, rewards of promo codes. The
/// server keeps each until a save has come that names it, and hands it out again until then. So the same gift may come
/// twice, and to several devices of one player. Each also has a record of its own, which tells of it if the list breaks
/// before the server has heard of the gift.
namespace ReceivedGifts {

/// For whoever stores a gift, in the same frame. False when the city has had it already. `id` is the server's name.
bool Add(const std::string& id);

}  // namespace ReceivedGifts
