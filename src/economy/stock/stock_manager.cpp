/*
 * Owns the stock's data and services, and ties them to loading and saving. The amounts live in two
 * records, one for the user and one for the world, which are read, written and synchronized
 * together.
 */
#include "economy/stock/stock_manager.h"

#include "foundation/lifecycle/play_state.h"
#include "save/save_system.h"
#include "ui/framework/rewards/reward_service.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"

// Constructor and destructor are defined here because the header only declares `RewardService`,
// and `unique_ptr` needs the complete type to delete it.
StockManager::StockManager() : _reward(std::make_unique<RewardService>()) {}
StockManager::~StockManager() = default;

void StockManager::CheckRecords() {
    StoredRecords::Check<StockSaveDataUser>();
    StoredRecords::Check<StockSaveDataWorld>();
}

void StockManager::LoadData() {
    // Writes what is still queued before reading, so that the records below are not read in an
    // older state.
    SaveSystem::WriteQueued();
    _stock.LoadUserData();
    _stock.LoadWorldData();
}

void StockManager::SaveData() {
    SaveSystem::SaveObject(_stock.UserData);
    SaveSystem::SaveObject(_stock.WorldData);
}

SaveTexts StockManager::GetSaveDataForSync() const {
    SaveTexts texts = SaveSystem::GetSaveData(_stock.UserData);
    for (auto& [key, text] : SaveSystem::GetSaveData(_stock.WorldData)) texts[key] = text;
    return texts;
}

Routine StockManager::Load(GameState state) {
    // Must come first: the static accessors go through the instance.
    Initialize(this);
    if (state == GameState::LoadingFromStart || state == GameState::ReloadWithNewSave) _reward->Initialize();
    // Works out the player's levels after each load but that of a friend's city, whose buildings must not count.
    if (state != GameState::LoadFriendWorld)
        PlayState::OnWorldLoaded().Subscribe(this, [] {
            Levels().Recalculate();
            if (MainDashboardPanel* dashboard = UISystem::MainDashboardPanel()) dashboard->OnWorldLoaded();
        });
    co_return;
}
