#pragma once
#include "engine/core/ordered_map.h"
#include "ui/facilities/stock/materials/material_stock_item.h"

/// Lists the player's materials, favourites first: all that the stock shows, and what the port's vehicles can carry.
using MaterialList = std::vector<MaterialStockItem::Params>;

namespace MaterialStockSectionService {

MaterialList GetParams();
void ChangeFavoriteState(int sid, bool value);
/// Opens the window that sells a material.
void RemoveMaterial(int sid);

}  // namespace MaterialStockSectionService

class MaterialPortSectionService {
public:
    MaterialList GetParams(const std::function<void(int)>& onClickAction = MaterialStockSectionService::RemoveMaterial);
    /// Shows in a material's row the amount from `GetParams`, changed by `virtualTransaction`, which is below 0 for
    /// goods set aside for a vehicle.
    void OverrideCount(MaterialStockItem& item, ScriptableIntInt virtualTransaction) const;

private:
    OrderedMap<int, int> _collection;
};
