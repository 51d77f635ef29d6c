#pragma once
#include <vector>

#include "gamedata/units/shop_unit_data_model.h"

/// Knows which items of the shop get a ribbon: those that the player could buy now and has not been shown yet.
class ShopNewUnitsService {
public:
    /// The items that the player has been shown, as the shop's saved record keeps them.
    struct Params {
        std::vector<int> viewedUnits;
        static void Describe(Fields<Params>& f) { f("viewedUnits", &Params::viewedUnits); }
    };
    /// Sets the service's saved data, which must outlive the service.
    void SetDependency(Params& params) { _params = &params; }

    bool IsUnitNewInShop(int sid) const;
    int GetNewUnitsCountInShop(const std::vector<ShopUnitDataItem>& items) const;
    void SetUnitAsViewed(int sid);

private:
    bool IsViewed(int sid) const;

    Params* _params = nullptr;
};
