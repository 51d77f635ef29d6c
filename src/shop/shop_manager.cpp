/*
 * Sorts the design data into what the shop sells in this world, points the shop window at an item,
 * and carries one purchase from placement to payment. Load empties the lists and refills them
 * through OrderShopDataByStates; the opening methods search those lists, while FindItem goes to
 * the design data directly. A purchase starts with SetDataForBuildingOnAMapAvailableForPurchasing,
 * has its price tested by CheckPrice, and is then paid in BuyConfirmation or dropped by
 * OnCanceledPurchasing. The static methods share the state behind Instance: the lists, the current
 * tab, the searched sid and the purchase.
 */
#include "shop/shop_manager.h"

#include <algorithm>

#include "content/content_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/debug/debug_options.h"
#include "foundation/extensions/list_extensions.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/world/world_characteristic_model.h"
#include "progression/updates_manager.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "shop/lock_check_service.h"
#include "shop/shop_count.h"
#include "ui/build/shop/shop_window.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/screen/player_help_service.h"
#include "units/units_manager.h"

namespace {
/// The order of the shop's sections in a list that mixes them.
constexpr std::array OrderTabsForUpdate{
    ShopUnitSection::Living, ShopUnitSection::Agrarian, ShopUnitSection::Commercial, ShopUnitSection::Production,
    ShopUnitSection::Decor,  ShopUnitSection::Road,     ShopUnitSection::Important,  ShopUnitSection::Pack};

bool Holds(const ShopManager::Items& items, int sid) {
    return std::ranges::count(items, sid, &ShopUnitDataItem::Sid) > 0;
}

std::vector<ScriptableIntInt> PairsOf(const ShopManager::Cost& cost) {
    std::vector<ScriptableIntInt> pairs;
    for (const auto& [sid, amount] : cost) pairs.push_back({sid, amount});
    return pairs;
}
}  // namespace

Routine ShopManager::Load(GameState state) {
    Initialize(this);
    _newUnitsService.SetDependency(SaveContainer.NewUnitServicePrams);
    // Drops a purchase left from before the load and raises its number, so that a late answer from
    // its offer window does nothing.
    OnCanceledPurchasing();
    _byTabs.clear();
    _byUpdates.clear();
    // In a friend's world both maps stay empty as just cleared, so TabThatSells finds nothing and
    // the shop cannot be opened at an item.
    if (state != GameState::LoadFriendWorld) OrderShopDataByStates();
    co_return;
}

// ---- what is on offer

std::vector<std::string> ShopManager::CurrentUpdateIds() {
    // The administration update is kept out of the loop and added at the end, so that the debug
    // option alone decides about it.
    const std::string& admin = AdminDataHelper::WorldData().Update.Admin;
    std::vector<std::string> ids;
    for (const UpdateData* update : UpdatesManager::StartedUpdatesData())
        if (update->IsViewInShop && update->Id != admin &&
            std::ranges::count(update->Lands, int(SaveSystem::CurrentWorld())) > 0 &&
            std::ranges::count(ContentManager::DownloadedUpdates(), update->Order) > 0)
            ids.push_back(update->Id);
    if (DebugOptions::Current().EnableAdminShopTab) ids.push_back(admin);
    return ids;
}

void ShopManager::OrderShopDataByStates() {
    ShopManager& shop = *Instance();
    shop._byUpdates.clear();
    for (const ShopTabRow& row : ShopTabs) shop._byTabs[row.Tab].clear();

    const auto* model = PointerHelper::LoadModel<ShopUnitDataModel>();
    if (!model) return;
    const std::vector<std::string> updates = CurrentUpdateIds();
    for (const ShopUnitDataItem& item : model->GetCollection()) {
        if (!IsShopDataValid(item, updates)) continue;
        shop._byTabs[MarketToTab(item.MarketId)].push_back(item);
        // The entry is made even for an invisible item, so an update can be present with an empty
        // list.
        Items& ofUpdate = shop._byUpdates[item.UpdateId];
        if (item.MarketId != ShopUnitSection::Invisible) ofUpdate.push_back(item);
    }
}

const ShopManager::Items& ShopManager::ItemsOf(ShopTab tab) {
    static const Items none;
    const auto found = Instance()->_byTabs.find(tab);
    return found == Instance()->_byTabs.end() ? none : found->second;
}

ShopTab ShopManager::MarketToTab(ShopUnitSection section) {
    // Sections in this range share their numbers with ShopTab, which makes the cast valid; a
    // section outside it goes to the page of updates. A new section with its own tab needs the
    // same number in both enums.
    const bool hasTab = section >= ShopUnitSection::Production && section <= ShopUnitSection::Agrarian;
    return hasTab ? ShopTab(section) : ShopTab::Update;
}

bool ShopManager::IsVisible(const ShopUnitDataItem& item) {
    const bool isForPlayers =
        item.MarketId != ShopUnitSection::Invisible && item.MarketId != ShopUnitSection::Resources;
    return (item.IsVisible && isForPlayers) || DebugOptions::Current().EnableAdminShopTab;
}

bool ShopManager::IsShopDataValid(const ShopUnitDataItem& item, const std::vector<std::string>& currentUpdateIds) {
    return std::ranges::count(currentUpdateIds, item.UpdateId) > 0 && IsVisible(item);
}

int ShopManager::GetOrderForUpdate(ShopUnitSection section, int order) {
    const auto found = std::ranges::find(OrderTabsForUpdate, section);
    const int rank = int(found - OrderTabsForUpdate.begin()) + 1;
    // Living with order 5 gives 1 * 1000 + 5 = 1005, and Agrarian gives 2005. A section that is
    // not in the array gets rank 9 and so 900005, behind the rest. Listed sections stay apart only
    // while order lies between 0 and 999.
    return rank * (found == OrderTabsForUpdate.end() ? 100000 : 1000) + order;
}

const ShopUnitDataItem* ShopManager::FindItem(int sid) {
    const auto* model = PointerHelper::LoadModel<ShopUnitDataModel>();
    return model && model->IsContains(sid) ? model->GetItem(sid) : nullptr;
}

ShopManager::Offer ShopManager::OfferOf(int sid) {
    const ShopUnitDataItem* item = FindItem(sid);
    const UnitInstance* instance = item ? GetShopUnitDataInstance(*item, false) : nullptr;
    if (!instance || !IsShopDataValid(*item, CurrentUpdateIds())) return Offer::None;
    // Calculate returns a reference to the temporary, which is gone after this statement, so the
    // result has to be copied.
    const LockCheckService locks = LockCheckService(*item, instance).Calculate();
    if (locks.IsLockedByInstanceLimit) return Offer::AllOwned;
    // Tested before the remaining locks, so an item for bucks that also lacks a level counts as
    // ForBucks, not Locked.
    if (std::ranges::count(instance->Cost, StockManager::Bucks, &ScriptableIntInt::Key) > 0) return Offer::ForBucks;
    return locks.IsLocked() ? Offer::Locked : Offer::Open;
}

const UnitInstance* ShopManager::GetShopUnitDataInstance(const ShopUnitDataItem& item, bool isNeedIgnoreFoundations) {
    if (item.UnitInstance.empty()) return nullptr;
    // Each copy has its own entry, and the last one serves all further copies: with 3 entries,
    // owning 0 gives entry 0, and owning 2 or 7 gives entry 2. An empty list must be turned away
    // first, as size() - 1 would wrap round.
    const auto owned = std::size_t(ShopCount::Of(item.Sid, isNeedIgnoreFoundations));
    return &item.UnitInstance[std::min(owned, item.UnitInstance.size() - 1)];
}

bool ShopManager::HasSingleLevel(int sid) {
    const ShopUnitDataItem* item = FindItem(sid);
    return item && item->LevelCount < 2;
}

// ---- where the window opens

/// Finds the tab that sells an item. A shop that already lists the items of a game update, with this one among them,
/// stays at that list.
std::optional<ShopTab> ShopManager::TabThatSells(int sid, bool isNeedSearchInAdmin) {
    if (OpenedUpdate() && CurrentShopTab() == ShopTab::UpdateContent) {
        const auto opened = Instance()->_byUpdates.find(*OpenedUpdate());
        if (opened != Instance()->_byUpdates.end() && Holds(opened->second, sid)) return ShopTab::UpdateContent;
    }
    for (const auto& [tab, items] : Instance()->_byTabs)
        if ((isNeedSearchInAdmin || tab != ShopTab::Administration) && Holds(items, sid)) return tab;
    return std::nullopt;
}

bool ShopManager::SetOpenShopParams(const std::vector<int>& sids, bool isNeedSearchInAdmin) {
    for (const int sid : sids) {
        const std::optional<ShopTab> tab = TabThatSells(sid, isNeedSearchInAdmin);
        // Sids that are not on offer are passed over; if none is left, the tab and the searched
        // sid stay as they were.
        if (!tab) continue;
        SetCurrentShopTab(*tab);
        SetSidOfSearchedUnit(sid);
        if (PlayerHelpService::IsHelpActive())
            PlayerHelpService::SetHelpState(PlayerHelpService::HelpState::OpenShopWindow);
        return true;
    }
    return false;
}

bool ShopManager::OpenShopWindow(const std::vector<int>& sids, bool isNeedSearchInAdmin) {
    if (!SetOpenShopParams(sids, isNeedSearchInAdmin)) return false;
    WindowManager::AddUnique<ShopWindow>(WindowPriority::High);
    return true;
}

void ShopManager::OpenShopWindow(ShopTab tab) {
    SetCurrentShopTab(tab);
    WindowManager::AddUnique<ShopWindow>(WindowPriority::High);
}

bool ShopManager::OpenShopAt(int sid, WindowPriority priority) {
    if (!SetOpenShopParams({sid}, false)) return false;
    // Has to be asked before Close. A player who was already in the shop gets High in place of the
    // given priority.
    const bool isThere = WindowManager::IsWindowOpen<ShopWindow>();
    ShopWindow::Close();
    WindowManager::AddUnique<ShopWindow>(isThere ? WindowPriority::High : priority);
    return true;
}

bool ShopManager::OpenShopWindowByPrioritiesFromRandom(const std::vector<int>& sids) {
    for (const Offer wanted : {Offer::Open, Offer::Locked, Offer::ForBucks, Offer::AllOwned}) {
        std::vector<int> choice;
        std::ranges::copy_if(sids, std::back_inserter(choice), [&](int sid) { return OfferOf(sid) == wanted; });
        // OfferOf also accepts items that are only in the administration tab, which this search
        // leaves out; then the next kind gets its turn.
        if (choice.empty() || !SetOpenShopParams({ListExtensions::Random(choice)}, false)) continue;
        WindowManager::AddUnique<ShopWindow>(WindowPriority::OverOtherWindows);
        return true;
    }
    return false;
}

// ---- paying

void ShopManager::SetDataForBuildingOnAMapAvailableForPurchasing(int sidOfPurchasedUnit,
                                                                 std::optional<Cost> costDictionary, int limitOnMap) {
    Purchase& purchase = Instance()->_purchase;
    // The new number is worked out from the old one before the assignment. Cancelling comes
    // through here too, so both starting and ending a purchase make earlier numbers stale.
    purchase = {sidOfPurchasedUnit, std::move(costDictionary), limitOnMap, purchase.Number + 1, CurrentShopTab()};
}

bool ShopManager::IsAvailablePurchasingForMaterials() {
    return CostDictionary() &&
           (Instance()->_purchase.Tab == ShopTab::Administration || StockManager::Check().IsEnough(*CostDictionary()));
}

void ShopManager::PurchasingCheckAvailabilityForMaterials(Callback onCompletedCallback, Callback onCanceledCallback) {
    // One callback serves both ways: it runs at once when the price can be paid, or later from the
    // offer window when the missing materials have been bought.
    const Callback buy = [then = std::move(onCompletedCallback)] { BuyConfirmation(then); };
    if (CheckPrice(buy, std::move(onCanceledCallback))) buy();
}

bool ShopManager::CheckPrice(Callback onBoughtCallback, Callback onCanceledCallback) {
    if (IsAvailablePurchasingForMaterials() || AppConfigRoot::Get().IsMapEditorEnabled()) return true;

    if (WindowManager::IsWindowOpen<ShopWindow>()) WindowManager::Get<ShopWindow>()->CloseButtonAction();
    if (!CostDictionary()) return false;
    // A price that includes bucks leads to the bank. Neither callback is passed on there, and the
    // purchase stays in progress.
    if (CostDictionary()->Contains(StockManager::Bucks))
        WindowManagerHelper::OpenBank(StockManager::Bucks);
    else
        OfferMissingMaterials(std::move(onBoughtCallback), std::move(onCanceledCallback));
    return false;
}

/// Offers to buy the materials that are missing for a building. The offer's window may outlast the building's purchase,
/// as when the player leaves the app, and then the answer does nothing. The window also closes when the missing coins
/// have come from elsewhere: then the player can go on and confirm the placement.
void ShopManager::OfferMissingMaterials(Callback onBought, Callback onCanceled) {
    const auto isInProgress = [number = Instance()->_purchase.Number] {
        return Instance()->_purchase.Number == number;
    };
    PurchasingService::ExternalParams params;
    params.Requirements = PairsOf(*CostDictionary());
    params.OnCompleted = [=] {
        if (isInProgress()) onBought();
    };
    params.OnCanceled = [=] {
        if (isInProgress() && !IsAvailablePurchasingForMaterials()) OnCanceledPurchasing(onCanceled);
    };
    params.TransactionContext.Target = SidOfPurchasedUnitOnMap();
    WindowManager::AddUnique<PurchasingWindow>(WindowPriority::OverOtherWindows, std::move(params));
}

void ShopManager::BuyConfirmation(const Callback& confirmCallback) {
    const bool isMapEditor = AppConfigRoot::Get().IsMapEditorEnabled();
    const Purchase purchase = Instance()->_purchase;  // a copy: the callback may end it, or begin that of the next copy
    const auto pay = [&] {
        return purchase.Tab == ShopTab::Administration ||
               StockManager::Transaction().Remove(
                   {.Materials = PairsOf(*purchase.Cost),
                    .TransactionContext = {{.EventType = EventType::BuyFromShop, .Target = purchase.Sid}}});
    };
    // pay dereferences the price, so the test for one has to come first. The map editor tries the
    // payment too, but goes on if it fails.
    const bool isPaid = purchase.Cost && pay();
    if (!isPaid && !isMapEditor) return Log::Warning("shop: the stock cannot pay for {}", purchase.Sid);

    if (confirmCallback) confirmCallback();
    // Comes after the callback, which can still read the current purchase. The tab is taken from
    // the copy, so the next decoration that the callback may have begun is not cancelled.
    if (purchase.Tab != ShopTab::Decor && !isMapEditor) OnCanceledPurchasing();
}

void ShopManager::OnCanceledPurchasing(const Callback& callback) {
    // The purchase is cleared first, so the callback sees sid 0 and no price, and a purchase that
    // it begins is kept.
    SetDataForBuildingOnAMapAvailableForPurchasing(0, std::nullopt, 0);
    if (callback) callback();
}
