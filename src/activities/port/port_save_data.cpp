/*
 * Turns the stored fields of boxes and vehicles into values ready for use, and binds each stored
 * field to its name in the record. The time left is worked out from the clock at each call, so it
 * needs no updates: `PartDone` builds on `SecondsLeft`, which builds on `EndTime`.
 */
#include "activities/port/port_save_data.h"

#include <algorithm>

#include "economy/saturated.h"
#include "foundation/lookups/admin_data_helper.h"
#include "server/time/unix_time.h"

ScriptableIntInt CargoContainerSave::Cargo() const {
    const bool isLoaded = Unlocked && Content && Content->Value >= 0 && AdminDataHelper::GetMaterialData(Content->Key);
    return isLoaded ? *Content : ScriptableIntInt();
}

int DeliveryUnitSave::SecondsLeft() const {
    return Saturated(EndTime - UnixTime::NowTime());
}

// With a `Duration` of 3600 and 900 seconds left, this gives 1 - 0.25 = 0.75. An overdue vehicle
// has seconds below 0 and is held at 1; a `Duration` of 0 counts as done and is never divided by.
float DeliveryUnitSave::PartDone() const {
    return Duration > 0 ? std::clamp(1 - float(SecondsLeft()) / float(Duration), 0.f, 1.f) : 1;
}

void PortUnitSave::Describe(Fields<PortUnitSave>& f) {
    f("Sid", &PortUnitSave::Sid);
    f("Location", &PortUnitSave::Location);
    f("Coordinate", &PortUnitSave::Coordinate);
    f("IsAvalable", &PortUnitSave::IsAvalable);
    f("StockCapacity", &PortUnitSave::StockCapacity);
}

void CargoContainerSave::Describe(Fields<CargoContainerSave>& f) {
    f("Content", &CargoContainerSave::Content);
    f("Unlocked", &CargoContainerSave::Unlocked);
}

void DeliveryUnitSave::Describe(Fields<DeliveryUnitSave>& f) {
    using U = DeliveryUnitSave;
    f("Id", &U::Id);
    f("OriginData", &U::OriginData);
    f("Home", &U::Home);
    f("Destination", &U::Destination);
    f("State", &U::State);
    f("Containers", &U::Containers);
    f("EndTime", &U::EndTime);
    f("Duration", &U::Duration);
    f("IsDonate", &U::IsDonate);
}

void PortSaveData::Describe(Fields<PortSaveData>& f) {
    f("PortUnits", &PortSaveData::PortUnits);
    f("DeliveryUnits", &PortSaveData::DeliveryUnits);
    f("NeedOpenPortOnWorldLoaded", &PortSaveData::NeedOpenPortOnWorldLoaded);
}
