/*
 * Keeps several lookups over the same set of units, so that questions by kind, family, id or zone
 * need no search through the world. Add files a unit under the values that its record has at that
 * moment, and Remove looks in the same places, so those values must not change in between. The
 * index holds plain pointers and owns no unit.
 */
#include "units/queries/units_cache.h"

#include <algorithm>

#include "engine/core/log.h"

void UnitsCache::Add(UnitBase& unit) {
    const ::UnitData& record = unit.UnitData;
    Units& ofKind = _bySid[record.SId()];
    // Looks for the unit itself, too, since a known id does not prove that the unit is in the index: units that never
    // had an id share one.
    if (_byId.contains(record.Id()) && std::ranges::find(ofKind, &unit) != ofKind.end()) return;
    // Of units that share an id, the first keeps the entry; the later ones are found only through
    // the lists.
    _byId.try_emplace(record.Id(), &unit);
    ofKind.push_back(&unit);
    _byClass[std::size_t(unit.Class())].push_back(&unit);
    _units.push_back(&unit);
    if (unit.Class() != UnitClass::ZoneUnit) return;
    if (_zones.Contains(record.ZoneOrder()))
        Log::Error("territory {} has two zones: {} is left out", record.ZoneOrder(), record.Id());
    else
        _zones[record.ZoneOrder()] = &unit;
}

void UnitsCache::Remove(UnitBase& unit) {
    const ::UnitData& record = unit.UnitData;
    std::erase(_units, &unit);
    std::erase(_bySid[record.SId()], &unit);
    std::erase(_byClass[std::size_t(unit.Class())], &unit);
    // The entry may belong to another unit with the same id, which must stay findable.
    if (const auto found = _byId.find(record.Id()); found != _byId.end() && found->second == &unit) _byId.erase(found);
    if (_zones.Get(record.ZoneOrder()) == &unit) _zones.Remove(record.ZoneOrder());
}

void UnitsCache::Clear() {
    _units.clear();
    _bySid.clear();
    for (Units& units : _byClass) units.clear();
    _byId.clear();
    _zones.Clear();
}

const Units& UnitsCache::BySid(int sid) const {
    // Static, so that the returned reference outlives the call.
    static const Units none;
    const auto found = _bySid.find(sid);
    return found == _bySid.end() ? none : found->second;
}
UnitBase* UnitsCache::ById(int id) const {
    const auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second;
}
