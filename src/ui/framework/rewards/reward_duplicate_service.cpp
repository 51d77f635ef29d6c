/*
 * Adds the reward to the stock before a callback runs. Doubling changes the stored amounts
 * themselves, so 15 is both booked and counted up to as 30.
 */
#include "ui/framework/rewards/reward_duplicate_service.h"

#include "economy/stock/stock_manager.h"

void StartBonusRewardDuplicateService::TakeButtonAction() {
    StockManager::Transaction().Add({.Materials = _reward});
    _finalize();
}

void StartBonusRewardDuplicateService::DoubleButtonAction() {
    for (ScriptableIntInt& material : _reward) material.Value *= 2;
    StockManager::Transaction().Add({.Materials = _reward});
    _lerpNewRewardValues(_reward, _finalize);
}
