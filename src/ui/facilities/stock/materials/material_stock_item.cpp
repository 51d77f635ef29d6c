/*
 * Shows one material's amount, bar and star, and keeps them in step with the stock. Initialize
 * resets the row, fills it from its params and then subscribes to changes, which arrive in
 * OnValueChanged. The params are the row's state: changes of amount and star are written back to
 * them, because Rank and SetFulfillState read them. After such a change the row asks its list to
 * sort anew through RefreshItemsOrder.
 */
#include "ui/facilities/stock/materials/material_stock_item.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/ui/controls/toggle.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/elements/masked_progress_bar.h"
#include "ui/framework/tips/tip_handler.h"

float MaterialStockItem::PartOfVolume(int amount) {
    const int volume = StockManager::Data().Volume();
    // An amount of 25 in a room of 100 gives 0.25. The result isn't capped, so 150 gives 1.5.
    return volume > 0 ? float(amount) / float(volume) : 1;
}

void MaterialStockItem::Initialize(Params params) {
    CleanUp();
    _toggle->SetOn(params.IsFavorite);  // before the params are there, so that no change is reported
    _params = std::move(params);
    _preview->SetSprite(_params.Icon);
    _title->SetText(PointerHelper::LoadTitle(Sid()));
    _count->SetText(_params.Count);
    _bar->SetProgressState(_params.CountFromCapacity);
    _tipHandlerIcon->sid = _tipHandlerFade->sid = Sid();
    ApplyStyle(_params.StyleType);
    SetFulfillState();
    _subscription.Begin(*this, [this](int sid) { OnValueChanged(sid); });
}

void MaterialStockItem::CleanUp() {
    // Also drops the callbacks, so a row that was put away no longer reports to its list.
    _params = {};
    _subscription.End();
    _filling.Kill();
    GetObject().SetActive(false);
}

void MaterialStockItem::ApplyStyle(StyleType type) {
    const auto style = std::ranges::find(_styles, type, &Style::Type);
    // Without an entry for this type the row keeps the colours it has.
    if (style == _styles.end()) return;
    _iconBack->SetColor(style->IconBack);
    _barFill->SetColor(style->Bar);
    TextStyle count = _count->Style();
    count.Edge = style->CountEdge;
    _count->SetStyle(count);
}

void MaterialStockItem::SetSelectedCategory(MaterialCategory category) {
    _selectedCategory = category;
    SetFulfillState();
}

void MaterialStockItem::SetFulfillState() {
    // Until a category is selected, the row is compared with its own category and so passes.
    const bool isOfCategory = _selectedCategory.value_or(_params.Category) == _params.Category;
    // A free material disappears when it runs out, while others stay in view, faded.
    GetObject().SetActive(isOfCategory && !(_params.IsFree && _params.IsEmpty));
    SetFadeActive(_params.IsEmpty);
}

void MaterialStockItem::OnValueChanged(int sid) {
    constexpr float FillTime = 0.5f;
    if (sid != Sid()) return;
    const int amount = StockManager::Data().Count(sid);
    // The slash in the first text tells whether the row shows the room. "30/100" stays in that
    // form, and "30" stays a plain number.
    const bool hasLimit = _params.Count.find('/') != std::string::npos;
    const std::string count =
        hasLimit ? fmt::format("{}/{}", amount, StockManager::Data().Volume()) : std::to_string(amount);
    // Compares the whole text, so a larger room counts as a change too: "30/100" becomes "30/200"
    // with the same amount.
    if (count == _count->Text()) return;
    _params.IsEmpty = amount == 0;
    _count->SetText(count);
    // Ends a filling that is still running, so that two don't move the bar at once. The new one
    // starts from where the bar stands.
    _filling.Kill();
    _filling = _bar->SetProgressStateSequence(_bar->CurrentProgressState, PartOfVolume(amount), FillTime);
    SetFulfillState();
    // Rank puts empty materials behind others of the same kind, so a new amount can move the row.
    if (_params.RefreshItemsOrder) _params.RefreshItemsOrder();
}

void MaterialStockItem::OnToggleChanged() {
    // Has to be set before the list is sorted below, since Rank reads it.
    _params.IsFavorite = _toggle->IsOn();
    if (_params.ChangeFavoriteState) _params.ChangeFavoriteState(_params.IsFavorite);
    if (_params.RefreshItemsOrder) _params.RefreshItemsOrder();
}

void MaterialStockItem::RemoveMaterialButtonAction() {
    // Runs a copy, because the action may lead to CleanUp, which would clear the stored function
    // while it runs.
    if (const auto action = _params.OnClickAction) action();
}

void MaterialStockItem::Style::Describe(Fields<Style>& f) {
    f("type", &Style::Type);
    f("iconBack", &Style::IconBack);
    f("bar", &Style::Bar);
    f("countEdge", &Style::CountEdge);
}

void MaterialStockItem::Describe(Fields<MaterialStockItem>& f) {
    using I = MaterialStockItem;
    f("preview", &I::_preview);
    f("iconBack", &I::_iconBack);
    f("title", &I::_title);
    f("count", &I::_count);
    f("bar", &I::_bar);
    f("barFill", &I::_barFill);
    f("toggle", &I::_toggle);
    f("fade", &I::_fade);
    f("clickHandler", &I::_clickHandler);
    f("tipHandlerIcon", &I::_tipHandlerIcon);
    f("tipHandlerFade", &I::_tipHandlerFade);
    f("styles", &I::_styles);
    f.Method("OnToggleChanged", &I::OnToggleChanged);
    f.Method("RemoveMaterialButtonAction", &I::RemoveMaterialButtonAction);
}
