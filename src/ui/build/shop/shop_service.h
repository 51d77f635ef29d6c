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
        ::ShopTab ShopTab{};     // that is really shown
        int SearchedIndex = -1;  // of the card that was searched for
        bool IsZeroAnchored = false;
    };

    ShopServiceV2(ShowMoreInfo showMoreInfo, std::function<void()> hideMoreInfo)
        : _showMoreInfo(std::move(showMoreInfo)), _hideMoreInfo(std::move(hideMoreInfo)) {}

    // ---- what is shown
    /// Makes the cards of the current tab, which uses up the search. Nothing where there is no shop.
    std::optional<ShopContentViewerPanelData> GetDataForTabInit();
    /// Those that were made last, by sid. Their actions need this service.
    Rows& GetShopItemDatas() { return _itemDatas; }

    static ShopViewType GetViewType(bool isLocked, BackViewType backView);
    /// Packs and roads have none.
    static std::optional<ShopInfoPanelV2::Params> GetMoreInfoPanelParams(const ShopUnitDataItem& item,
                                                                         const UnitInstance& instance,
                                                                         const LockCheckService& locks,
                                                                         ShopViewType viewType);
    static ShopInfoPanelV2::ParamsByDefault GetMoreInfoPanelParamsByDefault();
    static QuestMarkerService::Params GetQuestMarkerParams(int sid);

    // ---- bucks; other materials are asked for when the building is placed
    static bool IsAvailablePurchasingForDollars(const std::vector<ScriptableIntInt>& cost);
    static bool IsAvailablePassing(const UnitInstance& instance);
    /// Lifts an item's lock for bucks, and answers with its card as it is then.
    static ShopItem::Params TryUnlockBuilding(ShopItem::Params params, BackViewType backView, int passing);

    // ---- buying
    /// As the current tab does it.
    static void Buy(const ShopUnitDataItem& item, const UnitInstance& instance);
    /// Pays and delivers at once.
    static void BuyPack(const ShopUnitDataItem& item, const UnitInstance& instance);
    static void BuyRoad(int sid);
    /// Puts a new building into the player's hand. It is paid when he confirms its place.
    static void BuyDefault(const ShopUnitDataItem& item, const UnitInstance& instance, Int2 cell);
    static void BuyDefault(int sid, Int2 cell);
    /// For the tutorial: at the cell that the design data names, which it answers with.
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
