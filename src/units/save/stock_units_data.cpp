/*
 * Holds the stocked buildings in memory and converts them from and to one JSON text. That text is
 * an object whose single member maps each building's key to its record; ToText writes this shape
 * and Read expects it. Each building has its own allocation, so a pointer from Find survives later
 * calls of Add, but not the removal of that building.
 */
#include "units/save/stock_units_data.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "save/save_system.h"

namespace {

constexpr const char* StockUnit = "StockUnit";

auto WithId(int id) {
    return [id](const std::unique_ptr<UnitData>& unit) { return unit->Id() == id; };
}

}  // namespace

UnitData* StockUnitsData::Find(int id) const {
    const auto found = std::ranges::find_if(_units, WithId(id));
    return found == _units.end() ? nullptr : found->get();
}

void StockUnitsData::Add(UnitData record) {
    record.IsSavable = false;  // the stock writes the record
    record.SaveCollectionPrefix.clear();
    _units.push_back(std::make_unique<UnitData>(std::move(record)));
}
bool StockUnitsData::Remove(int id) {
    return std::erase_if(_units, WithId(id)) > 0;
}

OrderedMap<std::string, std::string> StockUnitsData::Read(std::string_view text) {
    const Json stored = ParseJson(text);
    const auto units = stored.find(StockUnit);
    // A null member counts as an empty stock, since the loop below then has nothing to visit. A
    // number or a string there is refused.
    if (units == stored.end() || !(units->is_structured() || units->is_null())) throw JsonError("it is no stock");
    OrderedMap<std::string, std::string> unreadable;
    for (const auto& [id, record] : units->items()) {
        // Turns the record back into text, which serves both the reader and, if that fails, the
        // result.
        const std::string own = record.dump();
        try {
            Add(UnitData::Read(id, own));
        } catch (const JsonError&) {
            unreadable[id] = own;
        }
    }
    return unreadable;
}

std::string StockUnitsData::ToText() const {
    OrderedMap<std::string, JsonText> units;
    for (const auto& unit : _units) units[unit->GetSaveKey()] = {unit->ToText()};
    return ToJson(OrderedMap<std::string, decltype(units)>{{StockUnit, units}});
}
