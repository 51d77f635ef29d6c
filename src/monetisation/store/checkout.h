#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/controls/button.h"
#include "ui/framework/rewards/reward_fx.h"

/// Handles a purchase for a button that costs real money. The page or card with the button keeps a `Checkout` as a
/// member:
///
///     _checkout.Buy({.ProductKey = pack.PlatformPriceKey, .OfferId = id, .Button = _buyButton,
///                    .Goods = [this] { return std::vector{UiRewardV2FxSystem::GetParamsFromIcon(5, *_icon, true)}; },
///                    .OnLanded = [this] { Close(); }});
///
/// and writes the price with `PriceOn`. The goods are paid out without the `Checkout`, which only shows that they came,
/// and hears of no other purchase than its own.
class Checkout {
public:
    struct Order {
        std::string ProductKey;
        int OfferId = 0;
        /// The button that buys, which takes no taps until the purchase is cancelled or fails. Once the purchase is
        /// paid, the page decides: players who tap while the goods still fly would buy them again.
        Ref<::Button> Button{};
        std::function<void()> OnPaid{};
        /// The icons that fly to the counters when the goods are paid. Each icon's counter is refreshed when it lands.
        std::function<std::vector<RewardFX::Params>()> Goods{};
        /// Called after the last icon of the paid goods has landed; at once when there are no icons.
        std::function<void()> OnLanded{};
    };

    /// The price of a product, for the label of its button. Also notes on the button what it sells, so that a tap meant
    /// for an earlier product buys nothing.
    static std::string PriceOn(const Component& label, const std::string& productKey, int offerId);
    /// Begins a purchase. False when it has failed at once, or another purchase is under way.
    bool Buy(Order order);
    /// Calls none of the purchase's callbacks any more, because their page closes or shows something else.
    void Forget() { _pending.reset(); }

private:
    struct Pending : Watched {
        Checkout::Order Order;
    };
    static void ShowGoods(Ref<Pending> pending);

    std::unique_ptr<Pending> _pending;
};
