#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/fields.h"

class Players;

/// Stands for the service that carries pushes to phones. A push waits for each device whose token the player's save
/// names, until that device's simulated notifications fetch it, or until the server ends.
///
///     GET  /pushes/TOKEN               hands out what waits, once
///     POST /gifts/PLAYER/SID/COUNT     pushes a gift
class Pushes {
public:
    struct Content {
        std::string Title{}, Body{};  // without them it is only for a running game
        std::map<std::string, std::string> UserInfo{};
        static void Describe(Fields<Content>& f);
    };

    Pushes(const Players& players, const std::int64_t& time) : _players(players), _time(time) {}

    /// False when no device of that player is known.
    bool Send(const std::string& player, const Content& content);
    bool SendGift(const std::string& player, int sid, int count);
    /// As JSON, the oldest first.
    std::string Take(const std::string& token);

private:
    struct Push {
        std::string Id;
        Pushes::Content Content;
        static void Describe(Fields<Push>& f);
    };
    std::vector<std::string> TokensOf(const std::string& player) const;

    const Players& _players;
    const std::int64_t& _time;
    std::map<std::string, std::vector<Push>> _waiting;  // by token
    int _sent = 0;
};
