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
    /// Also the ids of records that could not be read.
    bool IsIdTaken(int id) const;

    void Add(UnitData record);
    bool Remove(int id);

    /// Into a fresh one. What cannot be read of it is logged and kept as it is.
    void Read(std::string_view text);

    std::string GetSaveKey() const override;
    std::string ToText() const override;

private:
    Records _units;
    OrderedMap<std::string, JsonText> _unreadable;
};
