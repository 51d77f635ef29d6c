/*
 * Turns a kind of video into its name, counter and limit by a table lookup, so that callers can
 * treat the kinds alike.
 */
#include "monetisation/ads/ad_places.h"

#include "monetisation/ads/advertising_limit_service.h"

AdPlace AdPlace::Of(AdsType type) {
    using Save = AdsUserSave;
    using Limits = AdsLimitData;
    // The places in the game that offer a video, in the order of `AdsType`, without `StartBonus`.
    static constexpr AdPlace Places[] = {
        {"mystery_reward", [](Save& s) -> int& { return s.ViewedAds; }, &Limits::Ads},
        {"shop_coins", [](Save& s) -> int& { return s.Bank.Coins; }, &Limits::BankCoins},
        {"shop_cash", [](Save& s) -> int& { return s.Bank.Backs; }, &Limits::BankBacks},
        {"shop_food", [](Save& s) -> int& { return s.Bank.Food; }, &Limits::BankFood},
        {"simple_food", [](Save& s) -> int& { return s.ViewedFood; }, &Limits::Food},
        {"next_level"},
        {"interaction_speed_up", [](Save& s) -> int& { return s.ViewedUnitInteraction; }, &Limits::UnitInteraction},
    };
    // The value of the kind is the index, so a kind added before `StartBonus` without a row stops
    // the build. The order of the rows is not checked.
    static_assert(std::size(Places) == std::size_t(AdsType::StartBonus));
    // `StartBonus` is 7 and the rows are 0 to 6, so it gets an empty place without a counter.
    return std::size_t(type) < std::size(Places) ? Places[std::size_t(type)] : AdPlace();
}
