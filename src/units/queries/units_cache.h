#pragma once
#include <array>
#include <unordered_map>
#include <vector>

#include "engine/core/ordered_map.h"
#include "units/unit_base.h"

using Units = std::vector<UnitBase*>;

/// An index of all units of the current world, by kind, family, id and zone. `UnitsManager` keeps it up to date, the
/// services of `unit_queries.h` answer from it.
class UnitsCache {
public:
    /// Adds a unit to the index, unless it is there already.
    void Add(UnitBase& unit);
    void Remove(UnitBase& unit);
    void Clear();

    const Units& All() const { return _units; }
    const Units& BySid(int sid) const;
    const Units& ByClass(UnitClass family) const { return _byClass[std::size_t(family)]; }
    UnitBase* ById(int id) const;
    /// All zones of land, by the numbers of their territories.
    const OrderedMap<int, UnitBase*>& Zones() const { return _zones; }

private:
    Units _units;
    std::unordered_map<int, Units> _bySid;
    std::array<Units, std::size_t(UnitClass::Worker) + 1> _byClass;
    std::unordered_map<int, UnitBase*> _byId;
    OrderedMap<int, UnitBase*> _zones;
};
