/*
 * Brings the counters up to date and plays sounds for materials that were gained.
 */
#include "ui/framework/effects/reward_service.h"

#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"

void RewardService::Visualize(const std::vector<ScriptableIntInt>& materials, const RewardVisualizationParams& params) {
    for (const auto& [sid, amount] : materials) {
        // Losses and zero amounts cause neither a refresh nor a sound.
        if (amount < 1) continue;
        if (params.IsNeedFlyReward) StockManager::Transaction().ForceRefreshMaterial(sid);
        if (!params.IsNeedSfx) continue;
        // Checked for each entry, so bucks and coins together play both sounds.
        if (AdminDataHelper::isBuck(sid)) AudioManager::SfxPlayer.Play("RewardShortFx");
        if (AdminDataHelper::IsCoin(sid)) AudioManager::SfxPlayer.Play("TakeCoins");
    }
}
