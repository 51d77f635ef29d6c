#pragma once
#include "gamedata/import/storage_parser.h"
#include "gamedata/units/shop_unit_data_model.h"

/// Makes the shop's offers out of the master storage, the designers' table of all buildings, materials and so on.
class ShopUnitDataParser final : public IParser {
public:
    explicit ShopUnitDataParser(ShopUnitData& data) : _data(data) {}

    /// Adds an entry to the shop. Leaves out disabled entries, materials, and entries of a visible section without a
    /// price.
    void TryAdd(const Json& entry) override;
    void Completed() override;

    static std::vector<UnitInstance> GetInstance(const Json& entry);
    /// Sorts the items into the sections of the shop, which come in the order of their first items.
    static std::vector<ShopSectionIdentifier> GetShopSectionIdentifiers(const std::vector<ShopUnitDataItem>& items);

private:
    ShopUnitData& _data;
};
