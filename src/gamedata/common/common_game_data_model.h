#pragma once
#include <unordered_map>

#include "gamedata/names.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/type_match_service.h"

/// What a building or another thing produces.
struct ProfitData {
    int Sid = 0, Count = 0, Time = 0;
    static void Describe(auto& f) {
        f("Sid", &ProfitData::Sid, IgnoreNull | NamesThing);
        f("Count", &ProfitData::Count, IgnoreNull);
        f("Time", &ProfitData::Time, IgnoreNull);
    }
};

/// What everything with a sid (its number in the design data) has in common: materials, buildings, roads.
struct CommonGameData {
    int sId = 0;
    std::vector<ProfitData> Profit;
    std::string Title;          // text key
    std::string Preview;        // sprite
    std::string StatisticName;  // the name in analytics events
    std::string RawType;
    EntityType TypedId = EntityType::Undefined;
    std::vector<int> Relation;  // sids that belong together for the stock, the search and the shop
    bool IsDontShowTips = false;

    static void Describe(auto& f) {
        using D = CommonGameData;
        f("ID", &D::sId, IgnoreNull);
        f("Profit", &D::Profit, RowsOrObject | IgnoreNull | OmitDefault);
        f("Title", &D::Title, NamesText);
        f("Preview", &D::Preview, NamesPicture);
        f("StatisticName", &D::StatisticName, IgnoreNull | OmitDefault);
        f("type", &D::RawType, IgnoreNull);
        f("TypedId", &D::TypedId);
        f("Relation", &D::Relation, RowsOrObject | OmitDefault | NamesThing);
        f("IsDontShowTips", &D::IsDontShowTips, IgnoreNull | OmitDefault);
    }
};
struct CommonGameDataCollection {
    std::vector<CommonGameData> Data;
    static void Describe(auto& f) { f("Data", &CommonGameDataCollection::Data); }
};

/// The master table of the design data: one record for each material, building or road, by its sid.
class CommonGameDataModel final : public ScriptableObjectBase<CommonGameDataCollection, CommonGameData> {
public:
    const std::vector<CommonGameData>& All() const { return _collection.Data; }
    /// Returns the record of a sid, never null: an unknown sid is logged and gives an empty record.
    const CommonGameData* GetItem(ItemId sid = {}) const override;

    /// Adds to `result` those of `sids` that are known, and the sids that they name in `Relation`. `result` then has
    /// every sid once.
    void GetConnectednessByMainSid(std::vector<int>& result, const std::vector<int>& sids) const;
    /// Adds to `result` the group of each of `sids`: the sids that it names in `Relation`, and those that name it.
    /// `result` then has every sid once.
    void GetConnectednessByTwoWays(std::vector<int>& result, const std::vector<int>& sids) const;
    /// Returns the sids of everything that produces the material, by the `Profit` in its record.
    std::vector<int> GetProductionSources(int materialSid) const;

protected:
    void OnLoad() override;

private:
    std::unordered_map<int, const CommonGameData*> _dictionary;
    std::vector<std::vector<int>> _connectednessByTwoWays;
    std::unordered_map<int, std::size_t> _firstGroup;  // by sid: an index into `_connectednessByTwoWays`
};
