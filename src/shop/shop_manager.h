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

/// What the player has unlocked with bucks in the shop of one world, and what he has seen there.
class ShopSaveDataWorld final : public SaveRecord<ShopSaveDataWorld> {
public:
    std::vector<int> ShopItemPurchasedUnlocks;
    ShopNewUnitsService::Params NewUnitServicePrams;

    /// Stored in the frame in which it was paid for.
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
    std::string _key = SaveKeys::World("ShopManager");  // of that world, while the game already prepares the next one
};

/// Knows what the shop sells in this world, opens it where a thing is to be had, and takes the price of what was bought
/// once the player has placed it:
///
///     ShopManager::OpenShopWindow({57}, false);                                    // at the fisher's cottage
///     ShopManager::PurchasingCheckAvailabilityForMaterials(PutItThere, TakeItAway);  // the player confirms
class ShopManager final : public SingleSavableRepresentative<ShopManager, ShopSaveDataWorld>, public IManager {
public:
    using Items = std::vector<ShopUnitDataItem>;
    using Cost = OrderedMap<int, int>;  // amounts by sid
    using Callback = std::function<void()>;

    // ---- what is on offer, in the order of the design data. Nothing is in a friend's world.
    static const std::map<ShopTab, Items>& OrderedByTabsShopUnitData() { return Instance()->_byTabs; }
    static const std::map<std::string, Items>& OrderedByUpdatesShopUnitData() { return Instance()->_byUpdates; }
    static const Items& ItemsOf(ShopTab tab);
    /// Works both out anew: at every load, and for whoever switches the developers' tab.
    static void OrderShopDataByStates();

    static ShopTab MarketToTab(ShopUnitSection section);
    static bool IsVisible(const ShopUnitDataItem& item);
    static bool IsShopDataValid(const ShopUnitDataItem& item, const std::vector<std::string>& currentUpdateIds);
    /// Sorts items of all sections into one row.
    static int GetOrderForUpdate(ShopUnitSection section, int order);

    /// What the design data says of a sid, whether it is on offer or not; null when it says nothing.
    static const ShopUnitDataItem* FindItem(int sid);
    /// What the player meets there now: another one for him, one that asks for a level or a building first, one for
    /// bucks, one of which he has all that he may have, or nothing.
    enum class Offer { Open, Locked, ForBucks, AllOwned, None };
    static Offer OfferOf(int sid);
    /// Price and conditions of the player's next building of that kind; null when the shop names none.
    static const UnitInstance* GetShopUnitDataInstance(const ShopUnitDataItem& item, bool isNeedIgnoreFoundations);
    static bool HasSingleLevel(int sid);

    // ---- what it remembers
    static ShopNewUnitsService& NewUnitsService() { return Instance()->_newUnitsService; }
    static const std::vector<int>& PurchasedUnlocks() { return Instance()->SaveContainer.ShopItemPurchasedUnlocks; }
    /// From now on the item asks for no levels and no other buildings.
    static void UnlockBuilding(int sid) { Instance()->SaveContainer.Unlock(sid); }

    // ---- where the window opens
    static constexpr int NoSid = -1;
    static ShopTab CurrentShopTab() { return Instance()->_currentShopTab; }
    static void SetCurrentShopTab(ShopTab tab) { Instance()->_currentShopTab = tab; }
    /// The item that the next page points at.
    static int SidOfSearchedUnit() { return Instance()->_sidOfSearchedUnit; }
    static void SetSidOfSearchedUnit(int sid) { Instance()->_sidOfSearchedUnit = sid; }
    /// The id of the update whose items the tab `UpdateContent` lists.
    static const std::optional<std::string>& OpenedUpdate() { return Instance()->_openedUpdate; }
    static void SetOpenedUpdate(std::string id) { Instance()->_openedUpdate = std::move(id); }

    /// Chooses the tab of the first of these that is on offer, and searches for it. False when none is.
    static bool SetOpenShopParams(const std::vector<int>& sids, bool isNeedSearchInAdmin);
    static bool OpenShopWindow(const std::vector<int>& sids, bool isNeedSearchInAdmin);
    static void OpenShopWindow(ShopTab tab);
    /// Also for whoever is in the shop already. False when it is not on offer.
    static bool OpenShopAt(int sid, WindowPriority priority);
    /// At one of these, by chance: rather at an open one than a locked one, and last at one that costs bucks.
    static bool OpenShopWindowByPrioritiesFromRandom(const std::vector<int>& sids);

    // ---- the purchase in progress: what stands on the map and is not paid yet
    static void SetDataForBuildingOnAMapAvailableForPurchasing(int sidOfPurchasedUnit,
                                                               std::optional<Cost> costDictionary, int limitOnMap);
    static int SidOfPurchasedUnitOnMap() { return Instance()->_purchase.Sid; }
    static const std::optional<Cost>& CostDictionary() { return Instance()->_purchase.Cost; }
    static int LimitOnMap() { return Instance()->_purchase.LimitOnMap; }  // 0: none
    /// Decorations are put down one after the other, unless they were found in a list of another kind.
    static bool IsFollowedByNextCopy() { return Instance()->_purchase.Tab == ShopTab::Decor; }

    static bool IsAvailablePurchasingForMaterials();
    /// The stock holds the price. Otherwise the player is sent for what is missing, and the first callback follows when
    /// he has bought it. His answer counts only while this purchase is in progress.
    static bool CheckPrice(Callback onBoughtCallback, Callback onCanceledCallback);
    /// Pays, or sends the player for what is missing.
    static void PurchasingCheckAvailabilityForMaterials(Callback onCompletedCallback, Callback onCanceledCallback);
    /// Takes the price and runs the callback, or does neither when the stock cannot pay. The purchase of a decoration
    /// goes on, for its next copy.
    static void BuyConfirmation(const Callback& confirmCallback);
    /// Ends the purchase. Whoever takes an unpaid building off the map calls it.
    static void OnCanceledPurchasing(const Callback& callback = {});

    Routine Load(GameState state) override;

private:
    struct Purchase {
        int Sid = 0;
        std::optional<ShopManager::Cost> Cost{};
        int LimitOnMap = 0;
        int Number = 0;                 // tells it from all before it
        ShopTab Tab = ShopTab::Living;  // in which it was chosen; the shop may meanwhile have been opened elsewhere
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
