#pragma once
#include "gamedata/import/storage_parser.h"
#include "gamedata/units/shop_unit_data_model.h"

/// Makes the shop's offers out of the entries of the master storage.
class ShopUnitDataParser final : public IParser {
public:
    explicit ShopUnitDataParser(ShopUnitData& data) : _data(data) {}

    /// Leaves out what is not enabled, materials, and what has no price but should be seen.
    void TryAdd(const Json& entry) override;
    void Completed() override;

    static std::vector<UnitInstance> GetInstance(const Json& entry);
    /// Sections in the order of their first items.
    static std::vector<ShopSectionIdentifier> GetShopSectionIdentifiers(const std::vector<ShopUnitDataItem>& items);

private:
    ShopUnitData& _data;
};
