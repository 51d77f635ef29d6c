#pragma once
#include "engine/core/event.h"
#include "engine/core/ordered_map.h"
#include "units/save/stock_units_data.h"

struct EventData;

/// How buildings in the stock share its cells: those of one family and level lie in one cell. Kinds with a single level
/// take no cell.
namespace UnitStock {

using Cells = OrderedMap<int, OrderedMap<int, std::vector<int>>>;  // units' ids by level, by the first sid of a family
/// Groups the buildings in the stock by family and level: either those of kinds with a single level, or all others,
/// among them kinds that the shop does not know.
Cells Group(const StockUnitsData& stock, bool hasSingleLevel);
/// Whether the stock has room for a building. Kinds that the shop does not know cannot be put away.
bool HasRoomFor(const UnitData& record, const StockUnitsData& stock);

}  // namespace UnitStock

/// Counts the buildings that have come to the stock since the player last looked there.
class UnitStockCounter : public Watched {
public:
    void Start();

    int GetLimitedCount() const { return _limitedCount; }  // of kinds that take a cell
    int GetUnlimitedCount() const { return _unlimitedCount; }
    void ResetLimitedCount() { _limitedCount = 0; }
    void ResetUnlimitedCount() { _unlimitedCount = 0; }

private:
    void OnAddToStock(const EventData& event);
    int _limitedCount = 0, _unlimitedCount = 0;
};
