/*
 * Collects possible ways to a goal as pairs of a rank and an action, and carries out the first
 * action that works. Adding a way shows nothing yet: windows open and the camera moves only in
 * GoNearest, so costs are judged when a way is added.
 */
#include "progression/search/ways.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "progression/search_action_helper.h"
#include "shop/shop_manager.h"

using namespace SearchActionHelper;

void Ways::AddPoint(Way way, UnitBase& unit) {
    // The unit is held by reference and has to exist until GoNearest has run.
    Add(way, [&unit] {
        PointOnUnit(unit);
        return true;
    });
}

void Ways::AddShop(const std::vector<int>& kinds) {
    using enum ShopManager::Offer;
    const auto costOf = [](int sid) -> const std::vector<ScriptableIntInt>& {
        return ShopManager::GetShopUnitDataInstance(*ShopManager::FindItem(sid), false)->Cost;
    };
    const auto priceOf = [&](int sid) { return costOf(sid).empty() ? 0 : costOf(sid).front().Value; };
    // Reads Wanted at once, so it has to be set before AddShop. If an open offer costs 20 of the
    // wanted material and the stock has 5, it is ranked as NewLand, behind the other open offers.
    const auto isCircle = [&](int sid) {
        return std::ranges::any_of(costOf(sid), [this](const ScriptableIntInt& cost) {
            return cost.Key == Wanted && cost.Value > StockManager::Data().Count(Wanted);
        });
    };
    for (const auto& [offer, way] :
         {std::pair(Open, Way::Shop), {Locked, Way::ShopLater}, {ForBucks, Way::ShopLater}}) {
        std::vector<int> sold;
        std::ranges::copy_if(kinds, std::back_inserter(sold),
                             [offer](int sid) { return ShopManager::OfferOf(sid) == offer; });
        std::ranges::stable_sort(sold, {}, priceOf);
        for (const int sid : sold)
            Add(way == Way::Shop && isCircle(sid) ? Way::NewLand : way,
                [this, sid] { return ShopManager::OpenShopAt(sid, _shopPriority); });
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
    // A stable sort keeps equal ways in the order they were added, which also preserves the
    // sorting by price from AddShop.
    std::ranges::stable_sort(_ways, {}, &Found::Way);
    return std::ranges::any_of(_ways, [](const Found& found) { return found.Go(); });
}
