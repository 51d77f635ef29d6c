/*
 * Lists the data models for production, income, capacity, exchange and plain levelled buildings;
 * ports and zones are in `FacilityModels`.
 */
#include "gamedata/design_models.h"
#include "gamedata/units/levelled_kinds.h"

std::vector<DesignModelType> UnitModels() {
    return DesignModelTypes<BuildingDataModel, FieldDataModel, GoldenDataModel, LivingDataModel, DecoresDataModel,
                            StoreHouseDataModel, CityHallDataModel, BridgeDataModel, OrderHouseDataModel,
                            SwapHouseDataModel>();
}
