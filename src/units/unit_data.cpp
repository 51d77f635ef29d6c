#include "units/unit_data.h"

#include <fmt/format.h>

#include <limits>

void UnitData::Describe(Fields<UnitData>& f) {
    // Two flags are written under two names each: older versions of the game read the other name.
    f("iN", &UnitData::_isNew, OmitDefault);
    f("ad", &UnitData::_isAdWatchedForProcess, OmitDefault);
    f("tw", &UnitData::_temporaryWorkers, OmitDefault);
    f("as", &UnitData::_actionState, OmitDefault);
    f("cr", &UnitData::_currentRotation, OmitDefault);
    f("isOZ", &UnitData::_isZoneOpen, OmitDefault);
    f("lvl", &UnitData::_level, OmitDefault);
    f("ut", &UnitData::_upgradeTime, OmitDefault);
    f("ct", &UnitData::_craftingTime, OmitDefault);
    f("wt", &UnitData::_workedTime, OmitDefault);
    f("fid", &UnitData::_formulaId, OmitDefault);
    f("cap", &UnitData::_capacity, OmitDefault);
    f("order", &UnitData::_zoneOrder, OmitDefault);
    f("IsAdWatchedForProcess", &UnitData::_isAdWatchedForProcess);
    f("isUndestruct", &UnitData::_isUndestruct, OmitDefault);
    f("IsNew", &UnitData::_isNew);
    f("X", &UnitData::_x);
    f("Y", &UnitData::_y);
    f("SId", &UnitData::_sid);
    f("Id", &UnitData::_id);
}

// `SetIsZoneOpen` and `SetIsUndestruct` are kept out of the header: inlined, their comparison of optional values makes
// the compiler warn of something that cannot happen.
void UnitData::SetIsZoneOpen(std::optional<bool> value) {
    Change(_isZoneOpen, value);
}
void UnitData::SetIsUndestruct(std::optional<bool> value) {
    Change(_isUndestruct, value);
}

UnitData UnitData::Read(std::string_view id, std::string_view text) {
    constexpr int missing = std::numeric_limits<int>::min();
    UnitData unit(missing);
    unit._id = unit._x = unit._y = missing;
    FromJson(text, unit);
    for (const int needed : {unit._id, unit._sid, unit._x, unit._y})
        if (needed == missing) throw JsonError("a unit needs Id, SId, X and Y");
    if (unit.GetSaveKey() != id) throw JsonError(fmt::format("it says that it is unit {}", unit._id));
    return unit;
}
