/*
 * Hands out three model classes as one list, so that callers need not include their headers.
 */
#include "gamedata/common/common_game_data_model.h"
#include "gamedata/design_models.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "gamedata/units/shop_unit_data_model.h"

std::vector<DesignModelType> CommonModels() {
    return DesignModelTypes<CommonGameDataModel, ShopUnitDataModel, CarsCitizenDataModel>();
}
