#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/controls/button.h"
#include "ui/framework/rewards/reward_fx.h"

/// What stands behind every button that buys for money. The page or card keeps one as a member:
///
///     _checkout.Buy({.ProductKey = pack.PlatformPriceKey, .OfferId = id, .Button = _buyButton,
///                    .Goods = [this] { return std::vector{UiRewardV2FxSystem::GetParamsFromIcon(5, *_icon, true)}; },
///                    .OnLanded = [this] { Close(); }});
///
/// and writes the price with `PriceOn`. The goods are paid out without it; it only shows that they came, and hears of
/// no other purchase than its own.
class Checkout {
public:
    struct Order {
        std::string ProductKey;
        int OfferId = 0;
        /// Takes no taps from now on, until the purchase is cancelled or fails. Once it is paid, the page decides about
        /// its button: whoever taps while the goods still fly would buy them again.
        Ref<::Button> Button{};
        std::function<void()> OnPaid{};
        /// The icons that fly to their counters then. Each one's counter is refreshed when it lands.
        std::function<std::vector<RewardFX::Params>()> Goods{};
        /// After the last icon; at once without any.
        std::function<void()> OnLanded{};
    };

    /// What it costs, for a label on the button, which learns what it sells: it takes no tap that was not meant so.
    static std::string PriceOn(const Component& label, const std::string& productKey, int offerId);
    /// False when it has failed at once, or another purchase is under way.
    bool Buy(Order order);
    /// Its page closes or shows something else: the order's functions are not called any more.
    void Forget() { _pending.reset(); }

private:
    struct Pending : Watched {
        Checkout::Order Order;
    };
    static void ShowGoods(Ref<Pending> pending);

    std::unique_ptr<Pending> _pending;
};
