/*
 * Keeps one row for each listed material in a pool and shows those of the chosen category.
 * Initialize creates the rows, and Select then applies the category, sorts and makes the panel
 * visible. Refresh updates the rows in place and adds those for new materials. Rows call back into
 * RefreshItemsOrder when their star or amount changes, so the order follows without a rebuild.
 */
#include "ui/facilities/stock/materials/material_stock_section_panel.h"

#include <algorithm>

#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "foundation/lookups/texts.h"

void MaterialStockSectionPanel::Initialize(MaterialList itemDatas) {
    constexpr const char* Captions[] = {"flash:1612870911", "flash:1612871000", "flash:1612871028"};
    // The template needs a button for each caption, as at() throws when one is missing.
    for (std::size_t i = 0; i < std::size(Captions); ++i)
        _materialButton.at(i)->GetObject().GetBelow<Label>(true)->SetText(PointerHelper::LoadLocale(Captions[i]));
    _nothing->GetBelow<Label>(true)->SetText(PointerHelper::LoadLocale("stock:no_goods"));
    for (MaterialStockItem::Params& entry : itemDatas) {
        entry.RefreshItemsOrder = [this] { RefreshItemsOrder(); };
        _items.Take(entry.Sid).Initialize(std::move(entry));
    }
    _category = MaterialCategory::Industry;
}

void MaterialStockSectionPanel::Refresh() {
    for (const Ref<MaterialStockItem>& item : _items.InUse()) item->Refresh();
    for (MaterialStockItem::Params& entry : MaterialStockSectionService::GetParams()) {
        // A material that already has a row was brought up to date above, so just the new ones go
        // on.
        if (std::ranges::count(_items.InUse(), entry.Sid, &MaterialStockSectionPanel::SidOf)) continue;
        entry.RefreshItemsOrder = [this] { RefreshItemsOrder(); };
        _items.Take(entry.Sid).Initialize(std::move(entry));
    }
    // New rows don't know the selected category yet, and the notice for an empty category may have
    // to go.
    ShowCategory();
    RefreshItemsOrder();
}

void MaterialStockSectionPanel::CleanUp() {
    Deselect();
    // Ends the rows' subscriptions before they go back to the pool.
    for (const Ref<MaterialStockItem>& item : _items.InUse()) item->CleanUp();
    _items.ReturnAll();
}

void MaterialStockSectionPanel::Select() {
    // Takes the category that was open last, or Industry after Initialize.
    SelectCategory(int(_category));
    RefreshItemsOrder();
    GetObject().SetActive(true);
}

void MaterialStockSectionPanel::SelectCategory(int category) {
    _category = MaterialCategory(category);
    // The chosen category's button can't be pressed again: for category 1, buttons 0 and 2 stay
    // usable.
    for (int i = 0; i < std::ssize(_materialButton); ++i)
        _materialButton[std::size_t(i)]->SetInteractable(i != category);
    ShowCategory();
    // Stopped first, so that a scroll still under way doesn't carry the content off from the top.
    _scrollRect->Stop();
    _scrollRect->Content()->SetAnchoredPosition({0, 0});
}

void MaterialStockSectionPanel::ShowCategory() {
    bool isAnyShown = false;
    for (const Ref<MaterialStockItem>& item : _items.InUse()) {
        item->SetSelectedCategory(_category);
        // Asks for the row's own flag, since Select comes here before the panel itself is active.
        isAnyShown |= item->GetObject().IsActiveSelf();
    }
    _nothing->SetActive(!isAnyShown);
}

void MaterialStockSectionPanel::RefreshItemsOrder() {
    _items.Sort([](const MaterialStockItem& a, const MaterialStockItem& b) { return a.Rank() < b.Rank(); });
}

void MaterialStockSectionPanel::Describe(Fields<MaterialStockSectionPanel>& f) {
    using P = MaterialStockSectionPanel;
    f("scroll", &P::_scrollRect);
    f("categories", &P::_materialButton);
    f("nothing", &P::_nothing);
    f("items", &P::_items);
    f.Method("SelectCategory", &P::SelectCategory);
}
