/*
 * Completes loaded port data and logs the resources with long output lists.
 */
#include "gamedata/units/facility_kinds.h"

#include "engine/core/log.h"

void PortDataModel::OnLoad() {
    // `DeliveryUnit::Id()` needs this sid: a TrainRed of port 5 becomes "5-TrainRed", not
    // "0-TrainRed".
    for (PortAdminItem& port : _collection.Admin)
        for (DeliveryUnit& unit : port.DeliveryUnits) unit.ParentSid = port.sId;
    UnitKindModel::OnLoad();
}

void ResourceDataModel::ShowLogs() const {
    std::string lines;
    for (const ResourceAdminItem& resource : Items())
        if (resource.Outs.size() > 3) lines += std::to_string(resource.sId) + "\n";
    Log::Line(Log::Level::Info, lines);
}
