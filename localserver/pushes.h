#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/fields.h"

class Players;

/// Stands for the service that carries pushes to phones. A push waits for each device whose token the player's save
/// names, until that device's simulated notifications fetch it, or until the server ends. Like a real push it may be
/// lost, so what it announces is kept elsewhere: a gift as `save_exchange.h` says, and a message until the next poll.
///
///     GET  /pushes/TOKEN               hands out the waiting pushes, once, without those for gifts already received
///     POST /gifts/PLAYER/SID/COUNT     gives the player a gift, and pushes it
class Pushes {
public:
    /// The key of the player's record with the gifts that pushes have announced.
    static constexpr const char* PushedGiftsKey = "PushNotificationManager_User";

    struct Content {
        std::string Title{}, Body{};  // a push without them shows nothing, and only tells a running game
        std::map<std::string, std::string> UserInfo{};
        static void Describe(Fields<Content>& f);
    };

    Pushes(Players& players, const std::int64_t& time) : _players(players), _time(time) {}

    void Send(const std::string& player, const Content& content) { Send(player, content, ""); }
    /// Gives the player a gift and pushes it. False for an unknown player.
    bool SendGift(const std::string& player, int sid, int count);
    /// Hands out the pushes that wait for a device, as JSON, the oldest first.
    std::string Take(const std::string& token);

private:
    struct Push {
        std::string Id;
        Pushes::Content Content;
        std::string GiftId;
        static void Describe(Fields<Push>& f);
    };
    void Send(const std::string& player, const Content& content, const std::string& giftId);
    std::vector<std::string> TokensOf(const std::string& player) const;

    Players& _players;
    const std::int64_t& _time;
    std::map<std::string, std::vector<Push>> _waiting;  // by the device's token
    int _sent = 0;
};
