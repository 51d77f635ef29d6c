/*
 * Names the model classes of the economy for `AllDesignModels`.
 */
#include "gamedata/design_models.h"
#include "gamedata/economy/bank_data_model.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/formula_model.h"
#include "gamedata/economy/level_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/economy/purchasing_data_model.h"
#include "gamedata/economy/start_stock_data_model.h"

// A class left out of its theme's list is neither registered through `AllDesignModels` nor found
// by `MakeDesignModel`, so a new economy model needs an entry here.
std::vector<DesignModelType> EconomyModels() {
    return DesignModelTypes<MaterialDataModel, CraftingDataModel, FormulaModel, LevelDataModel, PurchasingDataModel,
                            StartStockDataModel, BankDataModel, EnergyDataModel, CurrencyWatchAddDataModel>();
}
