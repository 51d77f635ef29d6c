#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/json.h"

class GameServer;

/// A promo code, as "server/promo_codes.json" lists them.
struct PromoCode {
    struct Material {
        int Key = 0, Value = 0;  // the material's sid and the amount
        static void Describe(Fields<Material>& f);
    };
    int Id = 0;
    std::string Code;
    std::vector<Material> Reward;

    static void Describe(Fields<PromoCode>& f);
};

/// Adds the requests that players make from the settings:
///
///     blink/take        redeems a promo code, once for each player: it pays until the player's save names the reward,
///                       see `save_exchange.h`
///     support/report    keeps the letter, log and picture of a report in a folder that is named by its number
void AddSupportRequests(GameServer& server);

/// Tells test scripts how many reports players have sent, and what the last one holds.
Json KeptReports(const GameServer& server);
