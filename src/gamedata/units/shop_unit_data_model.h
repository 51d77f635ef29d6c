#pragma once
#include "gamedata/common/points.h"
#include "gamedata/list_model.h"
#include "gamedata/units/unit_admin_item.h"

/// What the shop says that a building yields. 0 shows only the material, a time an income every so often.
struct BuildProfit {
    int Sid = 0, Count = 0, Time = 0;
    static void Describe(Fields<BuildProfit>& f) {
        f("Sid", &BuildProfit::Sid, IgnoreNull)("Count", &BuildProfit::Count, IgnoreNull)("Time", &BuildProfit::Time,
                                                                                          IgnoreNull);
    }
};

/// Backgrounds of the shop's cards.
enum class BackViewType { Default, Donate, Promotional };

/// Price and conditions of one more building of a kind.
struct UnitInstance {
    int InstanceId = 0;
    int HappinessLevel = 0, UserLevel = 0;  // needed
    int Passing = 0;                        // bucks that lift the lock for good
    InfrastructureRequirement InfrastructureRequirements;
    std::vector<ScriptableIntInt> LevelCost;  // for the first level, when it takes no time
    std::vector<ScriptableIntInt> Cost;
    CellXY ShopSpawnPosition{0, 0};

    static void Describe(Fields<UnitInstance>& f) {
        using I = UnitInstance;
        f("InstanceId", &I::InstanceId, OmitDefault)("HappinessLevel", &I::HappinessLevel, OmitDefault)(
            "UserLevel", &I::UserLevel, OmitDefault)("Passing", &I::Passing, OmitDefault)(
            "InfrastructureRequirements", &I::InfrastructureRequirements, OmitDefault)(
            "LevelCost", &I::LevelCost, OmitDefault)("Cost", &I::Cost)("ShopSpawnPosition", &I::ShopSpawnPosition);
    }
};

/// What the shop offers of one kind: a building, a road, a pack.
struct ShopUnitDataItem {
    int Sid = 0;
    ShopUnitSection MarketId = ShopUnitSection::Invisible;
    std::string UpdateId;
    int MaxCountOnMap = 0;  // 0: any number
    int LevelCount = 0;
    bool IsVisible = false;
    CellXY UnitSizeForAdmin{0, 0};
    bool isAbandoned = false;  // a dark card
    std::vector<BuildProfit> Profit;
    BackViewType BackView = BackViewType::Default;
    int DefaultOrder = 0;
    bool IsNew = false;
    std::vector<::UnitInstance> UnitInstance;  // for the first building, the second ...; the last one for all others

    static void Describe(Fields<ShopUnitDataItem>& f) {
        using I = ShopUnitDataItem;
        f("ID", &I::Sid)("market", &I::MarketId, IgnoreNull)("update", &I::UpdateId)(
            "gcount", &I::MaxCountOnMap, IgnoreNull)("LevelCount", &I::LevelCount)("visible", &I::IsVisible)(
            "UnitSizeForAdmin", &I::UnitSizeForAdmin, OmitDefault)("dark", &I::isAbandoned, IgnoreNull)(
            "Profit", &I::Profit, RowsOrObject | IgnoreNull)("backviewcolor", &I::BackView, IgnoreNull)(
            "order", &I::DefaultOrder, IgnoreNull)("IsNew", &I::IsNew, OmitDefault)("UnitInstance", &I::UnitInstance);
    }
};

/// The sids on one shelf.
struct ShopSectionIdentifier {
    ShopUnitSection Key = ShopUnitSection::Invisible;
    std::vector<int> Identifiers;
    static void Describe(Fields<ShopSectionIdentifier>& f) {
        f("Key", &ShopSectionIdentifier::Key)("Identifiers", &ShopSectionIdentifier::Identifiers);
    }
};

struct ShopUnitData {
    std::vector<ShopUnitDataItem> dataList;
    std::vector<ShopSectionIdentifier> SectionIdentifiers;
    static void Describe(Fields<ShopUnitData>& f) {
        f("dataList", &ShopUnitData::dataList)("SectionIdentifiers", &ShopUnitData::SectionIdentifiers);
    }
};
class ShopUnitDataModel final : public ListModel<&ShopUnitData::dataList, &ShopUnitDataItem::Sid> {
public:
    /// Nothing, with a logged line, for what the shop does not offer.
    const ShopUnitDataItem* GetItem(ItemId sid = {}) const override;
    bool IsContains(int sid) const { return ListModel::GetItem(sid); }
    const std::vector<ShopUnitDataItem>& GetCollection() const { return Items(); }
    const std::vector<ShopSectionIdentifier>& SectionIdentifiers() const { return _collection.SectionIdentifiers; }
};
