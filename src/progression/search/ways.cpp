#include "progression/search/ways.h"

#include <algorithm>

#include "progression/search_action_helper.h"
#include "shop/shop_manager.h"

using namespace SearchActionHelper;

void Ways::AddPoint(Way way, UnitBase& unit) {
    Add(way, [&unit] {
        PointOnUnit(unit);
        return true;
    });
}

void Ways::AddShop(const std::vector<int>& kinds) {
    using enum ShopManager::Offer;
    const auto priceOf = [](int sid) {
        const UnitInstance* next = ShopManager::GetShopUnitDataInstance(*ShopManager::FindItem(sid), false);
        return next->Cost.empty() ? 0 : next->Cost.front().Value;
    };
    for (const auto& [offer, way] :
         {std::pair(Open, Way::Shop), {Locked, Way::ShopLater}, {ForBucks, Way::ShopLater}}) {
        std::vector<int> sold;
        std::ranges::copy_if(kinds, std::back_inserter(sold),
                             [offer](int sid) { return ShopManager::OfferOf(sid) == offer; });
        std::ranges::stable_sort(sold, {}, priceOf);
        for (const int sid : sold) Add(way, [this, sid] { return ShopManager::OpenShopAt(sid, _shopPriority); });
    }
}

void Ways::AddNewLand(const std::vector<int>& kinds, const std::function<void(UnitBase&)>& onShown) {
    for (UnitBase* unit : UnitsOfKinds(kinds, false))
        Add(Way::NewLand, [unit, onShown] {
            const bool isShown = PointBeyondLand(*unit);
            if (isShown && onShown) onShown(*unit);
            return isShown;
        });
}

bool Ways::GoNearest() {
    std::ranges::stable_sort(_ways, {}, &Found::Way);
    return std::ranges::any_of(_ways, [](const Found& found) { return found.Go(); });
}
