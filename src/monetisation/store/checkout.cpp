#include "monetisation/store/checkout.h"

#include "economy/stock/stock_manager.h"
#include "monetisation/iap_manager.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/purpose.h"
#include "ui/main/main_dashboard_panel.h"

namespace {
void AllowTaps(const Ref<Button>& button, bool areAllowed) {
    if (button) button->SetInteractable(areAllowed);
}

void RefreshCounterAtLanding(RewardFX::Params& icon) {
    icon.callback = [sid = icon.sid, then = std::move(icon.callback)] {
        if (sid != 0) StockManager::Transaction().ForceRefreshMaterial(sid);
        // Shows the new amount on the main screen's counter, which does not follow the stock while a window of offers
        // is open.
        if (auto* dashboard = UISystem::MainDashboardPanel(); dashboard && sid != 0) dashboard->RefreshIndicator(sid);
        if (then) then();
    };
}
}  // namespace

std::string Checkout::PriceOn(const Component& label, const std::string& productKey, int offerId) {
    Object& button = label.GetObject().GetAbove<Button>()->GetObject();
    std::string price = IapManager::GetPriceText(productKey);
    Purpose::Say(button, productKey, offerId, price);
    Purpose::SayRealMoney(button);
    return price;
}

bool Checkout::Buy(Order order) {
    if (IapManager::IsPurchasing()) return false;
    _pending = std::make_unique<Pending>();
    _pending->Order = order;
    AllowTaps(order.Button, false);
    Pending* pending = _pending.get();
    return IapManager::PurchaseAction(order.ProductKey, order.OfferId,
                                      {.Owner = pending,
                                       .OnPurchaseComplete = [pending] { ShowGoods(pending); },
                                       .OnNotPaid = [pending] { AllowTaps(pending->Order.Button, true); }});
}

/// Lets the icons of the paid goods fly to their counters. Any callback of the order may close the page, and then
/// nothing more is shown.
void Checkout::ShowGoods(Ref<Pending> pending) {
    const Order order = pending->Order;
    if (order.OnPaid) order.OnPaid();
    const auto landed = [pending, then = order.OnLanded] {
        if (pending && then) then();
    };
    std::vector<RewardFX::Params> icons;
    if (pending && order.Goods) icons = order.Goods();
    if (icons.empty()) return landed();
    for (RewardFX::Params& icon : icons) RefreshCounterAtLanding(icon);
    UiRewardV2FxSystem::Play(std::move(icons), landed);
}
