#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/json.h"

class GameServer;

/// A line of "server/promo_codes.json".
struct PromoCode {
    struct Material {
        int Key = 0, Value = 0;  // sid and amount
        static void Describe(Fields<Material>& f);
    };
    int Id = 0;
    std::string Code;
    std::vector<Material> Reward;

    static void Describe(Fields<PromoCode>& f);
};

/// What the player asks for in the settings:
///
///     blink/take        redeems a promo code, once for each player: again and again until his save names the reward,
///                       see `save_exchange.h`
///     support/report    keeps letter, log and picture in a folder that is named by its number
void AddSupportRequests(GameServer& server);

/// For drives: how many reports there are, and what the last one holds.
Json KeptReports(const GameServer& server);
