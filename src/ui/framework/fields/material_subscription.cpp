/*
 * Holds at most one subscription to stock changes: Begin ends the former one first, and End resets
 * the id to zero, so repeating it does nothing.
 */
#include "ui/framework/fields/material_subscription.h"

#include "economy/stock/stock_manager.h"

void MaterialSubscription::Begin(const Watched& owner, std::function<void(int)> onChange) {
    End();
    _subscription = StockManager::Transaction().OnMaterialChange().Subscribe(&owner, std::move(onChange));
}

void MaterialSubscription::End() {
    if (_subscription) StockManager::Transaction().OnMaterialChange().Unsubscribe(std::exchange(_subscription, 0));
}
