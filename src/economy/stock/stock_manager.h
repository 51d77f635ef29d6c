#pragma once
#include <memory>

#include "economy/levels/levels_service.h"
#include "economy/stock/capacity_service.h"
#include "economy/stock/check_service.h"
#include "economy/stock/custom_profile_elements_service.h"
#include "economy/stock/material_price_service.h"
#include "economy/stock/stock_data_service.h"
#include "economy/stock/stock_save_data.h"
#include "economy/transactions/transaction_service.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

class RewardService;

/// Keeps how much of each material the player has. Materials are everything that is counted: money, wood, experience,
/// workers, room in the stock.
///
///     if (StockManager::Transaction().Remove({.Materials = level.Cost})) Build();
///     const int wood = StockManager::Data().Count(101);
///
/// The services are there from the manager's first `Load` on.
class StockManager final : public Representative<StockManager>, public IManager, public ISavableV2 {
public:
    // The sids (ids in the design data) of materials that all worlds share.
    static constexpr int Experience = 2, Bucks = 5, Workers = 32, Volume = 708;

    StockManager();
    ~StockManager() override;

    static TransactionService& Transaction() { return Instance()->_transaction; }
    static const CheckService& Check() { return Instance()->_check; }
    static StockDataService& Data() { return Instance()->_data; }
    static CapacityService& Capacity() { return Instance()->_capacity; }
    static LevelsService& Levels() { return Instance()->_levels; }
    static RewardService& Reward() { return *Instance()->_reward; }
    static const MaterialPriceService& MaterialPrice() { return Instance()->_materialPrice; }
    static CustomProfileElementsService& CustomProfileElements() { return Instance()->_customProfileElements; }
    /// Whether there is a stock yet: false until the first world begins to load.
    static bool Exists() { return Instance(); }

    static void CheckRecords();
    void LoadData() override;
    void SaveData() override;
    bool IsNeedSaveAuto() const override { return true; }
    SaveTexts GetSaveDataForSync() const override;

    Routine Load(GameState state) override;

private:
    StockSaveContainer _stock;
    StockDataService _data{_stock};
    CheckService _check{_data};
    std::unique_ptr<RewardService> _reward;
    TransactionService _transaction{_stock};
    CapacityService _capacity{_stock, _transaction};
    LevelsService _levels;
    MaterialPriceService _materialPrice;
    CustomProfileElementsService _customProfileElements{_stock};
};
