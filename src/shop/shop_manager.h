#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "shop/shop_new_units_service.h"
#include "shop/shop_tab.h"

enum class WindowPriority;

/// What the player has unlocked with bucks in the shop of one world, and what they have seen there.
class ShopSaveDataWorld final : public SaveRecord<ShopSaveDataWorld> {
public:
    std::vector<int> ShopItemPurchasedUnlocks;
    ShopNewUnitsService::Params NewUnitServicePrams;

    /// Unlocks an item of the shop, and has that saved in the frame of its payment.
    void Unlock(int sid) {
        ShopItemPurchasedUnlocks.push_back(sid);
        SetDirty();
    }
    std::string GetSaveKey() const override { return _key; }
    static void Describe(Fields<ShopSaveDataWorld>& f) {
        f("ShopItemPurchasedUnlocks", &ShopSaveDataWorld::ShopItemPurchasedUnlocks);
        f("NewUnitServicePrams", &ShopSaveDataWorld::NewUnitServicePrams);
    }

private:
    std::string _key = SaveKeys::World("ShopManager");  // of this world, while the game already prepares the next one
};

/// Knows what the shop sells in this world, opens the shop at an item, and takes the price of what was bought once the
/// player has placed it:
///
///     ShopManager::OpenShopWindow({57}, false);                                    // at the fisher's cottage
///     ShopManager::PurchasingCheckAvailabilityForMaterials(PutItThere, TakeItAway);  // the player confirms
class ShopManager final : public SingleSavableRepresentative<ShopManager, ShopSaveDataWorld>, public IManager {
public:
    using Items = std::vector<ShopUnitDataItem>;
    using Cost = OrderedMap<int, int>;  // amounts by sid
    using Callback = std::function<void()>;

    // ---- what is on offer, in the order of the design data. In a friend's world nothing is.
    static const std::map<ShopTab, Items>& OrderedByTabsShopUnitData() { return Instance()->_byTabs; }
    static const std::map<std::string, Items>& OrderedByUpdatesShopUnitData() { return Instance()->_byUpdates; }
    static const Items& ItemsOf(ShopTab tab);
    /// Sorts the items on offer into the shop's tabs and the lists of game updates: at every load, and when the
    /// developers' tab is switched on or off.
    static void OrderShopDataByStates();

    static ShopTab MarketToTab(ShopUnitSection section);
    static bool IsVisible(const ShopUnitDataItem& item);
    static bool IsShopDataValid(const ShopUnitDataItem& item, const std::vector<std::string>& currentUpdateIds);
    /// The number that sorts an item in a list with several sections of the shop.
    static int GetOrderForUpdate(ShopUnitSection section, int order);

    /// The design data of the item with this sid, whether it is on offer or not; null when there is none.
    static const ShopUnitDataItem* FindItem(int sid);
    /// What the shop offers of an item now: another one to buy, one that asks for a level or a building first, one for
    /// bucks, one of which the player has all that they may have, or nothing.
    enum class Offer { Open, Locked, ForBucks, AllOwned, None };
    static Offer OfferOf(int sid);
    /// Price and conditions of the player's next building of the item's kind; null when the shop names none.
    static const UnitInstance* GetShopUnitDataInstance(const ShopUnitDataItem& item, bool isNeedIgnoreFoundations);
    static bool HasSingleLevel(int sid);

    // ---- what the shop remembers
    static ShopNewUnitsService& NewUnitsService() { return Instance()->_newUnitsService; }
    static const std::vector<int>& PurchasedUnlocks() { return Instance()->SaveContainer.ShopItemPurchasedUnlocks; }
    /// Unlocks an item, which then asks for no levels and no other buildings.
    static void UnlockBuilding(int sid) { Instance()->SaveContainer.Unlock(sid); }

    // ---- where the window opens
    static constexpr int NoSid = -1;
    static ShopTab CurrentShopTab() { return Instance()->_currentShopTab; }
    static void SetCurrentShopTab(ShopTab tab) { Instance()->_currentShopTab = tab; }
    /// The sid of the item that the shop points at on the next page it opens.
    static int SidOfSearchedUnit() { return Instance()->_sidOfSearchedUnit; }
    static void SetSidOfSearchedUnit(int sid) { Instance()->_sidOfSearchedUnit = sid; }
    /// The id of the game update whose items the tab `UpdateContent` lists.
    static const std::optional<std::string>& OpenedUpdate() { return Instance()->_openedUpdate; }
    static void SetOpenedUpdate(std::string id) { Instance()->_openedUpdate = std::move(id); }

    /// Prepares the shop to open at the first of `sids` that is on offer: chooses its tab, and points at the item.
    /// False when there is none.
    static bool SetOpenShopParams(const std::vector<int>& sids, bool isNeedSearchInAdmin);
    static bool OpenShopWindow(const std::vector<int>& sids, bool isNeedSearchInAdmin);
    static void OpenShopWindow(ShopTab tab);
    /// Opens the shop at an item, also for a player who is in the shop already. False when the item is not on offer.
    static bool OpenShopAt(int sid, WindowPriority priority);
    /// Opens the shop at a random one of `sids`. Items that can be bought go first, then locked ones, then those for
    /// bucks, and last those of which the player has all that they may have.
    static bool OpenShopWindowByPrioritiesFromRandom(const std::vector<int>& sids);

    // ---- the purchase in progress: what stands on the map and is not paid yet
    static void SetDataForBuildingOnAMapAvailableForPurchasing(int sidOfPurchasedUnit,
                                                               std::optional<Cost> costDictionary, int limitOnMap);
    static int SidOfPurchasedUnitOnMap() { return Instance()->_purchase.Sid; }
    static const std::optional<Cost>& CostDictionary() { return Instance()->_purchase.Cost; }
    static int LimitOnMap() { return Instance()->_purchase.LimitOnMap; }  // 0: no limit
    /// True while the player buys from the decorations' own tab: after each copy that they place, the next one follows.
    static bool IsFollowedByNextCopy() { return Instance()->_purchase.Tab == ShopTab::Decor; }

    static bool IsAvailablePurchasingForMaterials();
    /// True when the stock holds the price of the current purchase. Otherwise offers the player what is missing, and
    /// calls `onBoughtCallback` when they have bought it while this purchase is still in progress.
    static bool CheckPrice(Callback onBoughtCallback, Callback onCanceledCallback);
    /// Pays for the purchase, or offers the player what is missing.
    static void PurchasingCheckAvailabilityForMaterials(Callback onCompletedCallback, Callback onCanceledCallback);
    /// Takes the price and runs the callback, or does neither when the stock cannot pay. The purchase of a decoration
    /// goes on with its next copy.
    static void BuyConfirmation(const Callback& confirmCallback);
    /// Ends the purchase. Must be called when an unpaid building is taken off the map.
    static void OnCanceledPurchasing(const Callback& callback = {});

    Routine Load(GameState state) override;

private:
    struct Purchase {
        int Sid = 0;
        std::optional<ShopManager::Cost> Cost{};
        int LimitOnMap = 0;
        int Number = 0;                 // tells this purchase from all before it
        ShopTab Tab = ShopTab::Living;  // where the item was chosen; the shop may since show another tab
    };
    static std::vector<std::string> CurrentUpdateIds();
    static std::optional<ShopTab> TabThatSells(int sid, bool isNeedSearchInAdmin);
    static void OfferMissingMaterials(Callback onBought, Callback onCanceled);

    std::map<ShopTab, Items> _byTabs;
    std::map<std::string, Items> _byUpdates;
    ShopNewUnitsService _newUnitsService;
    ShopTab _currentShopTab = ShopTab::Living;
    int _sidOfSearchedUnit = NoSid;
    std::optional<std::string> _openedUpdate;
    Purchase _purchase;
};
