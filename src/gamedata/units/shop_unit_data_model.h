#pragma once
#include "gamedata/common/points.h"
#include "gamedata/list_model.h"
#include "gamedata/units/unit_admin_item.h"

/// What a building yields, as its card in the shop says. With `Count` 0 the card shows only the material, and with a
/// `Time` an income every so often.
struct BuildProfit {
    int Sid = 0, Count = 0, Time = 0;
    static void Describe(auto& f) {
        f("Sid", &BuildProfit::Sid, IgnoreNull | NamesThing);
        f("Count", &BuildProfit::Count, IgnoreNull);
        f("Time", &BuildProfit::Time, IgnoreNull);
    }
};

/// Backgrounds of the shop's cards.
enum class BackViewType { Default, Donate, Promotional };

/// The price and conditions of one copy of a building, such as the first or the second.
struct UnitInstance {
    int InstanceId = 0;
    int HappinessLevel = 0, UserLevel = 0;  // levels that the player needs
    int Passing = 0;                        // bucks that lift the lock for good
    InfrastructureRequirement InfrastructureRequirements;
    std::vector<ScriptableIntInt> LevelCost;  // the price of the first level, when that takes no time to build
    std::vector<ScriptableIntInt> Cost;
    CellXY ShopSpawnPosition{0, 0};

    static void Describe(auto& f) {
        using I = UnitInstance;
        f("InstanceId", &I::InstanceId, OmitDefault);
        f("HappinessLevel", &I::HappinessLevel, OmitDefault);
        f("UserLevel", &I::UserLevel, OmitDefault);
        f("Passing", &I::Passing, OmitDefault);
        f("InfrastructureRequirements", &I::InfrastructureRequirements, OmitDefault);
        f("LevelCost", &I::LevelCost, OmitDefault);
        f("Cost", &I::Cost);
        f("ShopSpawnPosition", &I::ShopSpawnPosition, MayBeNegative);
        f("happiness", &I::HappinessLevel, ByHand);
        f("level", &I::UserLevel, ByHand);
        f("p", &I::Passing, ByHand);
        f("infra", &I::InfrastructureRequirements, ByHand);
    }
};

/// An item of the shop: a kind of building, a road or a pack of goods.
struct ShopUnitDataItem {
    int Sid = 0;
    ShopUnitSection MarketId = ShopUnitSection::Invisible;
    std::string UpdateId;
    int MaxCountOnMap = 0;  // 0: any number
    int LevelCount = 0;
    bool IsVisible = false;
    CellXY UnitSizeForAdmin{0, 0};
    bool isAbandoned = false;  // stands in the world from the beginning, so no new level announces it
    std::vector<BuildProfit> Profit;
    BackViewType BackView = BackViewType::Default;
    int DefaultOrder = 0;
    bool IsNew = false;
    std::vector<::UnitInstance> UnitInstance;  // for the first copy, the second ...; the last one for all others

    static void Describe(auto& f) {
        using I = ShopUnitDataItem;
        f("ID", &I::Sid);
        f("market", &I::MarketId, IgnoreNull);
        f("update", &I::UpdateId, NamesUpdate);
        f("gcount", &I::MaxCountOnMap, IgnoreNull);
        f("LevelCount", &I::LevelCount);
        f("visible", &I::IsVisible);
        f("UnitSizeForAdmin", &I::UnitSizeForAdmin, OmitDefault);
        f("dark", &I::isAbandoned, IgnoreNull);
        f("Profit", &I::Profit, RowsOrObject | IgnoreNull);
        f("backviewcolor", &I::BackView, IgnoreNull | MayBeNegative);
        f("order", &I::DefaultOrder, IgnoreNull | MayBeNegative);
        f("IsNew", &I::IsNew, OmitDefault);
        f("UnitInstance", &I::UnitInstance);
        f("instance", &I::UnitInstance, ByHand);
        f("price", &I::UnitInstance, ByHand | NamesThing);
    }
};

/// The sids of the items in one section of the shop.
struct ShopSectionIdentifier {
    ShopUnitSection Key = ShopUnitSection::Invisible;
    std::vector<int> Identifiers;
    static void Describe(auto& f) {
        f("Key", &ShopSectionIdentifier::Key);
        f("Identifiers", &ShopSectionIdentifier::Identifiers);
    }
};

struct ShopUnitData {
    std::vector<ShopUnitDataItem> dataList;
    std::vector<ShopSectionIdentifier> SectionIdentifiers;
    static void Describe(auto& f) {
        f("dataList", &ShopUnitData::dataList);
        f("SectionIdentifiers", &ShopUnitData::SectionIdentifiers);
    }
};
class ShopUnitDataModel final : public ListModel<&ShopUnitData::dataList, &ShopUnitDataItem::Sid> {
public:
    /// Returns the shop's item of this sid; null, which is logged, for what the shop does not offer.
    const ShopUnitDataItem* GetItem(ItemId sid = {}) const override;
    bool IsContains(int sid) const { return ListModel::GetItem(sid); }
    const std::vector<ShopUnitDataItem>& GetCollection() const { return Items(); }
    const std::vector<ShopSectionIdentifier>& SectionIdentifiers() const { return _collection.SectionIdentifiers; }
};
