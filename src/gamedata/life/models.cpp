/*
 * Lists the model types of the life data for whoever calls LifeModels; a model left out of the
 * template arguments is missing from the returned list.
 */
#include "gamedata/design_models.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/life/map_animation_model.h"
#include "gamedata/life/orders_data_model.h"
#include "gamedata/life/personage_data_model.h"
#include "gamedata/life/plant_data_model.h"
#include "gamedata/life/wish_data_model.h"

std::vector<DesignModelType> LifeModels() {
    return DesignModelTypes<PersonageDataModel, PlantDataModel, MapAnimationModel, WishDataModel, AnnexDataModel,
                            OrdersDataModel>();
}
