#pragma once
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"

enum class MaterialCategory { Industry, Product, Entertain };

struct FirstCostData {
    int Sid = 0;  // of the material in which the price is paid
    float Count = 0;
    static void Describe(auto& f) {
        f("Sid", &FirstCostData::Sid, NamesThing);
        f("Count", &FirstCostData::Count);
    }
};

struct MaterialDataItem {
    int Sid = 0;
    int Order = 0;
    std::string Update;              // the content update that brings the material
    std::string Title, Description;  // text keys
    std::string Preview;             // icon
    int PurchasingTypeId = 0;        // the id of its price curve
    FirstCostData FirstCost;
    bool ForGlobalStock = false;  // kept in the player's own stock, which all worlds share
    bool IsViewInStock = false;
    bool IsLimitedByStock = false;
    bool IsRecievedOnlyInQuestReward = false;
    bool IsTransportable = false;
    int SearchSource = 0;  // the building to which a search for the material leads
    ScriptablePair<int, float> Expirience;
    MaterialCategory Category = MaterialCategory::Industry;

    static void Describe(auto& f) {
        using M = MaterialDataItem;
        f("ID", &M::Sid);
        f("Order", &M::Order, MayBeNegative);
        f("Update", &M::Update, NamesUpdate);
        f("Title", &M::Title, NamesText);
        f("Description", &M::Description, NamesText);
        f("Preview", &M::Preview, NamesPicture);
        f("drop", &M::PurchasingTypeId);
        f("firstcost", &M::FirstCost);
        f("ForGlobalStock", &M::ForGlobalStock);
        f("IsViewInStock", &M::IsViewInStock);
        f("IsLimitedByStock", &M::IsLimitedByStock);
        f("IsRecievedOnlyInQuestReward", &M::IsRecievedOnlyInQuestReward);
        f("IsTransportable", &M::IsTransportable);
        f("findsource", &M::SearchSource, NamesThing);
        f("firstcostExp", &M::Expirience, OmitDefault);
        f("Category", &M::Category);
    }
};
struct MaterialData {
    std::vector<MaterialDataItem> dataList;  // sorted by sid
    static void Describe(auto& f) { f("dataList", &MaterialData::dataList); }
};
class MaterialDataModel final : public ListModel<&MaterialData::dataList, &MaterialDataItem::Sid> {
public:
    const std::vector<MaterialDataItem>& GetAllData() const { return Items(); }
};
