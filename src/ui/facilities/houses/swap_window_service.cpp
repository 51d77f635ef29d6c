/*
 * Makes the exchange and sells the next offer, without drawing anything itself. OnStart checks the
 * stock; ProcessSwap then follows at once if the player has enough, or from the purchase window's
 * OnCompleted. Every step asks Activity() anew, because an upgrade can end the offer between two
 * steps.
 */
#include "ui/facilities/houses/swap_window_service.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "server/time/unix_time.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/unit_base.h"

SwapWindowService::SwapWindowService(UnitBase& house, std::function<void()> processSwap,
                                     std::function<void()> closeWindow)
    : _house(&house), _processSwap(std::move(processSwap)), _closeWindow(std::move(closeWindow)) {}

bool SwapWindowService::HasOffer(const UnitBase& house) {
    const auto* activity = dynamic_cast<const SwapHouseCraftingActivity*>(house.CraftingActivity.get());
    return activity && activity->CurrentSwap() && !house.IsUpgrade() && !house.IsReadyUpgrade();
}

SwapHouseCraftingActivity* SwapWindowService::Activity() const {
    if (!_house || !HasOffer(*_house)) return nullptr;
    // HasOffer has just proved the type with a dynamic_cast, so a static_cast is enough.
    return static_cast<SwapHouseCraftingActivity*>(_house->CraftingActivity.get());
}

int SwapWindowService::SecondsLeft() const {
    // A time that is already past counts as 0, so the price is not worked out from a negative
    // wait.
    return _house ? std::max(0, int(UnixTime::GetRemainingTimeProcess(_house->UnitData.CraftingTime()))) : 0;
}

void SwapWindowService::OnStart() {
    if (!Activity()) return;
    // The purchase window can call back after the panel has destroyed this service, so its
    // callbacks hold a Ref and check it.
    const Ref<SwapWindowService> self = this;
    PurchasingWindow::Params request;
    request.Requirements = Activity()->GetRequirements();
    request.OnCompleted = [self] {
        if (self) self->ProcessSwap();
    };
    request.OnSearch = [self] {
        // Copies the function before the call: closing the window destroys this service, and
        // _closeWindow with it, while the function is still running.
        if (const auto close = self ? self->_closeWindow : nullptr) close();
    };
    if (PurchasingWindow::CheckStock(std::move(request))) ProcessSwap();
}

void SwapWindowService::ProcessSwap() {
    if (!Activity() || !Activity()->IsValid()) return;
    Log::Info("Swap");
    // Comes before the completion, because it sets the panel's animation flag. Otherwise a refresh
    // caused by the completion could replace the offer while its goods are still to fly.
    _processSwap();
    Activity()->ImmediatelyCompleteProcess();
}

void SwapWindowService::OnForcedRefresh() {
    constexpr EventType Reason = EventType::ForceRefreshMaterialSwapHouse;
    if (!Activity()) return;
    const int price = FormulaKeeper::GetPriceForSpeedUp(SecondsLeft());
    const Transaction payment{.Materials = {{StockManager::Bucks, price}},
                              .TransactionContext = {{.EventType = Reason, .Target = _house->UnitData.SId()}}};
    // A price of 0 skips the payment and still brings the next offer. If the payment fails, the
    // old offer stays.
    if (price > 0 && !StockManager::Transaction().Remove(payment)) return;
    EventListener::OnDataUpdate(SimpleEventData(Reason, _house->UnitData.Id()));
    if (Activity()) Activity()->Reset();
}
