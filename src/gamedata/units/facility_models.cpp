/*
 * Lists the data models of ports, mission and booker houses, resources, zones and roads.
 */
#include "gamedata/design_models.h"
#include "gamedata/units/facility_kinds.h"

std::vector<DesignModelType> FacilityModels() {
    return DesignModelTypes<PortDataModel, MissionHouseDataModel, BookerHouseDataModel, ResourceDataModel,
                            ZoneDataModel, RoadDataModel>();
}
