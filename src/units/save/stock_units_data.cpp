#include "units/save/stock_units_data.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "save/save_system.h"

namespace {

constexpr const char* StockUnit = "StockUnit";

auto WithId(int id) {
    return [id](const std::unique_ptr<UnitData>& unit) { return unit->Id() == id; };
}

}  // namespace

std::string StockUnitsData::GetSaveKey() const {
    return SaveKeys::World("UnitsManager");
}

UnitData* StockUnitsData::Find(int id) const {
    const auto found = std::ranges::find_if(_units, WithId(id));
    return found == _units.end() ? nullptr : found->get();
}
bool StockUnitsData::IsIdTaken(int id) const {
    return Find(id) || _unreadable.Contains(std::to_string(id));
}

void StockUnitsData::Add(UnitData record) {
    record.IsSavable = false;  // the stock writes it
    record.SaveCollectionPrefix.clear();
    _units.push_back(std::make_unique<UnitData>(std::move(record)));
}
bool StockUnitsData::Remove(int id) {
    return std::erase_if(_units, WithId(id)) > 0;
}

void StockUnitsData::Read(std::string_view text) {
    // A tree, because what cannot be read has to be written again.
    const Json stored = ParseJson(text);
    const auto units = stored.find(StockUnit);
    if (units == stored.end()) return;
    for (const auto& [id, record] : units->items()) {
        const std::string own = record.dump();
        try {
            Add(UnitData::Read(id, own));
        } catch (const JsonError& e) {
            Log::Error("{}: unit {} cannot be read: {}", GetSaveKey(), id, e.what());
            _unreadable[id] = {own};
        }
    }
}

std::string StockUnitsData::ToText() const {
    OrderedMap<std::string, JsonText> units = _unreadable;
    for (const auto& unit : _units) units[unit->GetSaveKey()] = {unit->ToText()};
    return ToJson(OrderedMap<std::string, decltype(units)>{{StockUnit, units}});
}
