/*
 * Turns the records of stored buildings into the cards that the stock's window shows, and carries
 * out what the buttons on those cards do. `StacksOfSection` does the groundwork: it reads the
 * stock anew on each call and groups the records. The cards, the counts of new ones and the price
 * step in `UnlockCell` build on it, so they agree on what takes up a card. No state is kept here;
 * records belong to `UnitsManager`, and the number of cells to `StockManager`.
 */
#include "ui/facilities/stock/units/unit_stock_section_service.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "placement/pick_up_manager.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/units_creator.h"
#include "units/units_manager.h"

namespace {

constexpr int UnlockCellPrice = 25;

/// Stored buildings that share a card in the stock's window.
struct StoredStack {
    // Points at the stock's own record, so a stack must not be kept after the stock changes. The
    // functions here build stacks, use them and drop them within one call.
    const UnitData* First;
    int Count = 1;
};

// Groups in the order of the stock: the first building of a group opens the stack and stands for
// it, later ones raise its count.
std::vector<StoredStack> StacksOfSection(bool isLimited) {
    const CommonGameDataModel& model = *AdminDataHelper::GetModel();
    std::vector<StoredStack> stacks;
    std::vector<int> relatives;
    for (const UnitData* unit : UnitsManager::GetStockUnits()) {
        if (UnitStockSectionService::IsLimited(unit->SId()) != isLimited) continue;
        // `GetItem` logs a kind that the design data lacks. The building's record stays, for a later version to show.
        if (model.GetItem(unit->SId())->sId == 0) continue;
        // The list is reused between rounds, so it has to be emptied. For limited buildings it
        // stays empty, the search below then finds nothing, and so each of them gets a stack of
        // its own.
        relatives.clear();
        if (!isLimited) model.GetConnectednessByTwoWays(relatives, {unit->SId()});
        // Looks for a stack whose first building is of a related kind. If B is related to A and
        // the stock holds A, B, the second round finds the stack of A and its count becomes 2.
        const auto own = std::ranges::find_first_of(stacks, relatives, {},
                                                    [](const StoredStack& stack) { return stack.First->SId(); });
        if (own == stacks.end())
            stacks.push_back({unit});
        else
            ++own->Count;
    }
    return stacks;
}

/// The level of a stored building as a text. For a building site, the text shows that it waits for workers.
std::string LevelOf(const UnitData& unit) {
    // Level 0 marks a building site, which gets the workers' sprite in place of a number.
    if (unit.Level() > 0) return CountedWords::Level(unit.Level());
    return fmt::format("<sprite={}>", IconHelper::GetSpriteName(StockManager::Workers));
}

UnitStockItemParams::Default CardOfStack(const StoredStack& stack, bool isLimited) {
    using PointerHelper::LoadLocale;
    const UnitData& unit = *stack.First;
    // A stack acts through its first building: the card has that one's id, title and picture, and
    // the button places that one. The action binds the id and not the record, so the card does not
    // depend on the pointer later.
    return {.Sid = unit.SId(),
            .StoredId = unit.Id(),
            .Bs = IconHelper::LoadSprite(unit.SId()),
            .Title = PointerHelper::LoadTitle(unit.SId()),
            .Description = isLimited ? LevelOf(unit) : fmt::format("x{}", stack.Count),
            .Button = LoadLocale("flash:1555944817"),
            .ButtonAction = std::bind_front(UnitStockSectionService::PutOnMapButtonAction, unit.Id()),
            .Counter = stack.Count};
}

}  // namespace

namespace UnitStockSectionService {

// ---- cards

bool IsLimited(int sid) {
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    // Without the shop's model, or for a kind that the shop lacks, a building counts as unlimited.
    // The order matters, as the item is read only after `IsContains` has confirmed it.
    return shop && shop->IsContains(sid) && shop->GetItem(sid)->LevelCount > 1;
}

Cards GetParams(bool isNeedLimited, int cellsOnTheScreen) {
    Cards cards;
    for (const StoredStack& stack : StacksOfSection(isNeedLimited))
        cards.push_back({.DefaultParams = CardOfStack(stack, isNeedLimited)});
    // Pads but never cuts: 3 cards for 5 cells get 2 empty ones, while 7 cards for 5 cells stay 7,
    // so no stored building drops out of view.
    if (std::ssize(cards) < cellsOnTheScreen) cards.resize(std::size_t(cellsOnTheScreen), GetEmptyParams());
    return cards;
}

Cards GetParamsByLimited() {
    // The cell for sale is added after the padding and so comes last. With 5 cells and 3 buildings
    // the list is 3 cards, 2 empty ones and the locked one, 6 in all.
    Cards cards = GetParams(true, StockManager::Data().CountAvailableCells());
    cards.push_back(GetLockedParams());
    return cards;
}

Cards GetParamsByUnlimited(int itemCountInARow) {
    return GetParams(false, 2 * itemCountInARow);
}

UnitStockItemParams GetEmptyParams() {
    return {.EmptyParams = {{PointerHelper::LoadLocale("flash:1555944263")}}};
}

UnitStockItemParams GetLockedParams() {
    // The same constant is shown, checked and charged, so the price on the card matches what
    // `UnlockCell` takes.
    return {.LockedParams = {{UnlockCellPrice, LockedCellCheckAvailability}}};
}

// ---- what is new

bool IsNew(int sid) {
    const UnitData* first = UnitsManager::GetUnitDataFromStockBySid(sid);
    return first && first->IsNew();
}

int GetStockNotificationsCount(bool isLimited) {
    // Counts cards, not buildings: a stack of five adds 1 at most, judged by the kind of its first
    // building.
    return int(std::ranges::count_if(StacksOfSection(isLimited),
                                     [](const StoredStack& stack) { return IsNew(stack.First->SId()); }));
}

int GetStockNotificationsCount() {
    return GetStockNotificationsCount(true) + GetStockNotificationsCount(false);
}

// ---- what the cards' buttons do

bool LockedCellCheckAvailability() {
    return WindowManagerHelper::CheckBucks(UnlockCellPrice);
}

bool UnlockCell() {
    // Payment comes first; if it fails, the number of cells stays as it was.
    if (!StockManager::Transaction().Remove({.Materials = {{StockManager::Bucks, UnlockCellPrice}}})) return false;
    // Keeps the bought cell free even if the stock holds more buildings than it has cells: gifts and purchases come
    // into a full stock, too.
    const int taken = int(StacksOfSection(true).size());
    // With 5 cells and 8 buildings the result is 9, where 5 + 1 would leave the player no free
    // cell. With 3 buildings it is 6.
    StockManager::Data().SetCountAvailableCells(std::max(StockManager::Data().CountAvailableCells(), taken) + 1);
    return true;
}

void PutOnMap(int storedId, Int2 cell) {
    // An id that is no longer in the stock ends the call before the window closes, so the player
    // stays where they were.
    const UnitData* record = UnitsManager::GetUnitDataFromStockById(storedId);
    if (!record) return;
    if (auto* window = WindowManager::Get<StockV3Window>()) window->CleanUp();
    PickUpManager::Instance().PickOnFreeGround(UnitsCreator::CreateNewUnit(*record, cell), UnitCreationType::FromStock);
}

// Takes nothing but the id, so that `CardOfStack` can bind it into an action without arguments.
void PutOnMapButtonAction(int storedId) {
    PutOnMap(storedId, {0, 0});
}

}  // namespace UnitStockSectionService
