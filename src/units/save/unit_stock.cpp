#include "units/save/unit_stock.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/shop_unit_data_model.h"

namespace {

/// How many levels a kind of building has in the shop; no value for what the shop does not offer.
std::optional<int> LevelsInShop(int sid) {
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    return shop && shop->IsContains(sid) ? std::optional(shop->GetItem(sid)->LevelCount) : std::nullopt;
}
bool HasSingleLevel(int sid) {
    const auto levels = LevelsInShop(sid);
    return levels && *levels < 2;
}

/// The kind under which a building is listed in the stock: of kinds related in the design data, the one that came to
/// the stock first.
int FamilyOf(int sid, const UnitStock::Cells& cells) {
    if (const CommonGameDataModel* model = AdminDataHelper::GetModel())
        for (const int relative : model->GetItem(sid)->Relation)
            if (cells.Contains(relative)) return relative;
    return sid;
}

}  // namespace

UnitStock::Cells UnitStock::Group(const StockUnitsData& stock, bool hasSingleLevel) {
    Cells cells;
    for (const auto& unit : stock.Units())
        if (HasSingleLevel(unit->SId()) == hasSingleLevel)
            cells[FamilyOf(unit->SId(), cells)][unit->Level()].push_back(unit->Id());
    return cells;
}

bool UnitStock::HasRoomFor(const UnitData& record, const StockUnitsData& stock) {
    if (!LevelsInShop(record.SId())) return false;
    if (HasSingleLevel(record.SId())) return true;
    const Cells cells = Group(stock, false);
    const auto* own = cells.Find(record.SId());
    if (own && own->Contains(record.Level())) return true;
    std::size_t used = 0;
    for (const auto& [family, levels] : cells) used += levels.Size();
    return int(used) < StockManager::Data().CountAvailableCells();
}

void UnitStockCounter::Start() {
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { OnAddToStock(event); });
}
void UnitStockCounter::OnAddToStock(const EventData& event) {
    const auto* added = dynamic_cast<const StockAddEventData*>(&event);
    if (!added || !AdminDataHelper::IsUnit(added->Sid)) return;
    // Shows the stock's button once the player has put a building away, or was given one.
    UserManager::MainUi().SetEnabled(MainInterfaceElement::StockButton, true);
    ++(LevelsInShop(added->Sid).value_or(0) > 1 ? _limitedCount : _unlimitedCount);
}
