#pragma once
#include <optional>
#include <vector>

#include "shop/shop_manager.h"
#include "ui/build/shop/cards/shop_info_panel.h"
#include "ui/build/shop/cards/shop_item.h"
#include "ui/progression/quests/quest_marker.h"

class LockCheckService;

/// Works out the cards of the shop's current tab, and buys what the player chooses among them.
class ShopServiceV2 {
public:
    using Rows = OrderedMap<int, ShopItem::Params>;
    using ShowMoreInfo = std::function<void(const std::optional<ShopInfoPanelV2::Params>&, RectTransform& card)>;

    struct ShopContentViewerPanelData {
        ::ShopTab ShopTab{};     // the tab that is really shown
        int SearchedIndex = -1;  // the place of the card that was searched for; -1 for none
        bool IsZeroAnchored = false;
    };

    ShopServiceV2(ShowMoreInfo showMoreInfo, std::function<void()> hideMoreInfo)
        : _showMoreInfo(std::move(showMoreInfo)), _hideMoreInfo(std::move(hideMoreInfo)) {}

    // ---- what is shown
    /// Makes the cards of the current tab, and forgets the item that was searched for. No value in a world without a
    /// shop.
    std::optional<ShopContentViewerPanelData> GetDataForTabInit();
    /// The shop's cards that were made last, by sid. The service must outlive them, since their actions call it.
    Rows& GetShopItemDatas() { return _itemDatas; }

    static ShopViewType GetViewType(bool isLocked, BackViewType backView);
    /// What an item's information panel shows. Packs and roads have no such panel.
    static std::optional<ShopInfoPanelV2::Params> GetMoreInfoPanelParams(const ShopUnitDataItem& item,
                                                                         const UnitInstance& instance,
                                                                         const LockCheckService& locks,
                                                                         ShopViewType viewType);
    static ShopInfoPanelV2::ParamsByDefault GetMoreInfoPanelParamsByDefault();
    static QuestMarkerService::Params GetQuestMarkerParams(int sid);

    // ---- bucks; other materials are asked for when the building is placed
    static bool IsAvailablePurchasingForDollars(const std::vector<ScriptableIntInt>& cost);
    static bool IsAvailablePassing(const UnitInstance& instance);
    /// Lifts an item's lock for bucks, and answers with the item's card as it is afterwards.
    static ShopItem::Params TryUnlockBuilding(ShopItem::Params params, BackViewType backView, int passing);

    // ---- buying
    /// Buys an item in the way of the current tab: lays a road, delivers a pack, or has a building placed.
    static void Buy(const ShopUnitDataItem& item, const UnitInstance& instance);
    static void BuyPack(const ShopUnitDataItem& item, const UnitInstance& instance);
    static void BuyRoad(int sid);
    /// Puts a new building into the player's hand. It is paid for when the player confirms its place.
    static void BuyDefault(const ShopUnitDataItem& item, const UnitInstance& instance, Int2 cell);
    static void BuyDefault(int sid, Int2 cell);
    /// Buys a building for the tutorial, at the cell that the design data names, and answers with that cell.
    static Int2 BuyDefaultPresetPosition(int sid);
    static Int2 GetDefaultUnitSpawnPosition(int sid);

private:
    static const ShopManager::Items* ItemsToShow(ShopTab tab);
    std::optional<ShopItem::Params> GetShopItemData(const ShopUnitDataItem& item, bool isAdmin, int searchedSid) const;
    /// Sends a player who cannot pay to the bank.
    bool CheckBucks(bool areEnough) const;

    ShowMoreInfo _showMoreInfo;
    std::function<void()> _hideMoreInfo;
    Rows _itemDatas;
    std::vector<int> _questTargetUnit;
};
