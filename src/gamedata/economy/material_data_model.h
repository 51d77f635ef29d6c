#pragma once
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"

enum class MaterialCategory { Industry, Product, Entertain };

struct FirstCostData {
    int Sid = 0;  // of the material in which it is paid
    float Count = 0;
    static void Describe(Fields<FirstCostData>& f) { f("Sid", &FirstCostData::Sid)("Count", &FirstCostData::Count); }
};

struct MaterialDataItem {
    int Sid = 0;
    int Order = 0;
    std::string Update;              // the content update that brings it
    std::string Title, Description;  // text keys
    std::string Preview;             // icon
    int PurchasingTypeId = 0;        // its price curve
    FirstCostData FirstCost;
    bool ForGlobalStock = false;  // in the player's own stock, which all worlds share
    bool IsViewInStock = false;
    bool IsLimitedByStock = false;
    bool IsRecievedOnlyInQuestReward = false;
    bool IsTransportable = false;
    int SearchSource = 0;  // the building to which the search leads
    ScriptablePair<int, float> Expirience;
    MaterialCategory Category = MaterialCategory::Industry;

    static void Describe(Fields<MaterialDataItem>& f) {
        using M = MaterialDataItem;
        f("ID", &M::Sid)("Order", &M::Order)("Update", &M::Update)("Title", &M::Title)("Description", &M::Description)(
            "Preview", &M::Preview)("drop", &M::PurchasingTypeId)("firstcost", &M::FirstCost)(
            "ForGlobalStock", &M::ForGlobalStock)("IsViewInStock", &M::IsViewInStock)(
            "IsLimitedByStock", &M::IsLimitedByStock)("IsRecievedOnlyInQuestReward", &M::IsRecievedOnlyInQuestReward)(
            "IsTransportable", &M::IsTransportable)("findsource", &M::SearchSource)(
            "firstcostExp", &M::Expirience, OmitDefault)("Category", &M::Category);
    }
};
struct MaterialData {
    std::vector<MaterialDataItem> dataList;  // by sid
    static void Describe(Fields<MaterialData>& f) { f("dataList", &MaterialData::dataList); }
};
class MaterialDataModel final : public ListModel<&MaterialData::dataList, &MaterialDataItem::Sid> {
public:
    const std::vector<MaterialDataItem>& GetAllData() const { return Items(); }
};
