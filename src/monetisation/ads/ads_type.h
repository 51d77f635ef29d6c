/*
 * Lists the places and pairs each with a text name. The order matters: `AdPlace::Of` uses the
 * value as an index, so a new place needs a row at the same position there.
 */
#pragma once
#include "engine/core/fields.h"

/// The places in the game that offer a video.
enum class AdsType { Ads, BankCoins, BankBacks, BankFood, Food, LevelUp, UnitInteraction, StartBonus };
inline auto Names(AdsType) {
    using enum AdsType;
    return EnumNames<AdsType>{{"Ads", Ads},
                              {"BankCoins", BankCoins},
                              {"BankBacks", BankBacks},
                              {"BankFood", BankFood},
                              {"Food", Food},
                              {"LevelUp", LevelUp},
                              {"UnitInteraction", UnitInteraction},
                              {"StartBonus", StartBonus}};
}
