#pragma once
#include <map>
#include <memory>
#include <vector>

#include "units/unit_data.h"

/// The buildings of one world that the player has put away, or was given: one record for all, in the order in which
/// they came.
class StockUnitsData final : public SaveObject {
public:
    using Records = std::vector<std::unique_ptr<UnitData>>;
    const Records& Units() const { return _units; }
    UnitData* Find(int id) const;

    void Add(UnitData record);
    bool Remove(int id);

    /// Reads a stored stock of buildings into this object, which must be new. Returns the stored texts of the buildings
    /// that cannot be read, by id; throws `JsonError` when `text` is no stock.
    OrderedMap<std::string, std::string> Read(std::string_view text);

    std::string GetSaveKey() const override { return _key; }
    std::string ToText() const override;

private:
    std::string _key = SaveKeys::World("UnitsManager");
    Records _units;
};
