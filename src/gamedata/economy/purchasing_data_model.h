#pragma once
#include "gamedata/names.h"
#include "gamedata/scriptable_object_base.h"

/// How a price grows with the amount: see `PurchasingPriceService`.
enum class TemplateType { Power = 1, Quadratic, Coefficient, Cubic, FirstCost };

/// A price curve: how the price of a material grows with the amount bought.
struct PurchasingDataItem {
    int Id = 0;
    std::string Title;
    TemplateType Template{};
    float k = 0, a = 0, b = 0, c = 0, d = 0;
    float ExpRatio = 0;

    static void Describe(auto& f) {
        using P = PurchasingDataItem;
        f("Id", &P::Id);
        f("Title", &P::Title);
        f("Template", &P::Template);
        f("k", &P::k);
        f("a", &P::a);
        f("b", &P::b);
        f("c", &P::c);
        f("d", &P::d);
        f("ExpRatio", &P::ExpRatio);
    }
};
struct PurchasingData {
    std::vector<PurchasingDataItem> List;
    static void Describe(auto& f) { f("List", &PurchasingData::List, MayBeNegative); }
};
class PurchasingDataModel final : public ScriptableObjectBase<PurchasingData, PurchasingData> {
public:
    using ScriptableObjectBase::GetItem;
    /// Returns the price curve with this id, or else the one titled "Fallback". Throws `std::out_of_range` when neither
    /// is there.
    const PurchasingDataItem& GetItem(int purchasingDataId) const {
        if (const auto* curve = FirstWithId(_collection.List, &PurchasingDataItem::Id, purchasingDataId)) return *curve;
        if (const auto* curve = FirstWithId(_collection.List, &PurchasingDataItem::Title, "Fallback")) return *curve;
        throw std::out_of_range("there is no price curve " + std::to_string(purchasingDataId) + " and no Fallback");
    }
};
