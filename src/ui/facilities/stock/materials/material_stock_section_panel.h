#pragma once
#include "ui/facilities/stock/materials/material_stock_section_service.h"
#include "ui/facilities/stock/stock_v3_content.h"
#include "ui/framework/lists/item_pool.h"

class Button;
class ScrollView;

/// The stock's goods, one of three categories at a time.
class MaterialStockSectionPanel : public Component, public IStockV3Content {
public:
    StockSection Section() const override { return StockSection::Material; }
    void Initialize() override { Initialize(MaterialStockSectionService::GetParams()); }
    void Initialize(MaterialList itemDatas);
    /// Called for new kinds of goods or more room: brings all rows up to date, and adds new ones.
    void Refresh();
    void CleanUp() override;
    void Select() override;
    void Deselect() override { GetObject().SetActive(false); }

    void SelectCategory(int category);

    static void Describe(Fields<MaterialStockSectionPanel>& f);

private:
    static int SidOf(const Ref<MaterialStockItem>& item) { return item->Sid(); }
    void ShowCategory();
    void RefreshItemsOrder();

    Ref<ScrollView> _scrollRect;
    std::vector<Ref<Button>> _materialButton;  // by category
    Ref<Object> _nothing;                      // shown in a category without goods
    ItemPool<MaterialStockItem> _items;
    MaterialCategory _category = MaterialCategory::Industry;
};
