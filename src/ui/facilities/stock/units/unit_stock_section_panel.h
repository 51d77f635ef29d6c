#pragma once
#include "ui/facilities/stock/stock_v3_content.h"
#include "ui/facilities/stock/units/unit_stock_item.h"
#include "ui/framework/lists/item_pool.h"

class ScrollView;

/// Shows the stock's two sections of buildings, one at a time.
class UnitStockSectionPanel : public Component, public IStockV3Content {
public:
    // Which card glows when the section is selected: that of the kind `SearchId`, or else the cell for sale.
    int SearchId = 0;
    bool IsNeedPurchaseLockedCellForUnit = false;

    StockSection Section() const override { return _section; }
    void SetSection(StockSection section) { _section = section; }
    void Initialize() override;
    /// Called when buildings have come, gone or grown: updates the cards without making the list anew.
    void Refresh();
    /// Takes the cards away. The buildings that they showed are no longer new.
    void CleanUp() override;
    void Select() override;
    void Deselect() override;

    /// Lets the player tap only the button on the card of the kind `sid`, which then calls back instead of doing its
    /// work.
    void SetTutorialState(int sid, std::function<void()> callback);

    static void Describe(Fields<UnitStockSectionPanel>& f);

private:
    UnitStockSectionService::Cards Cards();
    void BuyCell();
    void SetUnitsAsNotNew() const;
    /// The place of the card that shows this kind of building.
    std::optional<std::size_t> IndexOf(int sid) const;
    void ScrollDownOnActive(std::size_t index);
    Vec2 ItemSize() const;
    int ItemCountInARow() const;

    Ref<ScrollView> _scrollRect;
    ItemPool<UnitStockItem> _items;
    StockSection _section = StockSection::UnitLimited;
};
