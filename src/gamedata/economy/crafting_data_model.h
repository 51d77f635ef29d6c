/*
 * Maps recipes from the raw data to fields and keys them by `formulaId`, not by product, so
 * several recipes may make the same material. The model adds the way back, from a product to its
 * recipes.
 */
#pragma once
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"

/// A recipe: which materials make which product.
struct CraftingDataItem {
    int formulaId = 0;
    std::string Title;
    std::vector<ScriptableIntInt> Formula;  // the materials that it takes
    int OutMaterialId = 0, CountMaterial = 0;
    int CraftingTime = 0;
    int VisualRecipeId = 0;  // the sid that is shown in place of the product

    // 0 means that the product shows itself: with `OutMaterialId` 12, a `VisualRecipeId` of 0
    // gives 12, and one of 40 gives 40.
    int OutViewId() const { return VisualRecipeId ? VisualRecipeId : OutMaterialId; }
    static void Describe(auto& f) {
        using C = CraftingDataItem;
        f("ID", &C::formulaId);
        f("name", &C::Title);
        f("items", &C::Formula, RowsOrObject);
        f("out", &C::OutMaterialId, NamesThing);
        f("count", &C::CountMaterial);
        f("time", &C::CraftingTime);
        f("visual", &C::VisualRecipeId, NamesThing);
    }
};
struct CraftingData {
    std::vector<CraftingDataItem> Items;
    static void Describe(auto& f) { f("Items", &CraftingData::Items); }
};
class CraftingDataModel final : public ListModel<&CraftingData::Items, &CraftingDataItem::formulaId> {
public:
    // Scans the whole list and returns copies in list order; a material without a recipe gives an
    // empty vector.
    std::vector<CraftingDataItem> GetRecipesProducingMaterial(int sid) const {
        std::vector<CraftingDataItem> recipes;
        for (const CraftingDataItem& recipe : Items())
            if (recipe.OutMaterialId == sid) recipes.push_back(recipe);
        return recipes;
    }
};
