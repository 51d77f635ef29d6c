/*
 * Fills a pool of cards with the stored buildings of the section in `_section`. `Select` builds
 * the list from the top and may scroll to a card that glows, `Refresh` fills the same cards anew
 * and keeps the scroll position, and `Deselect` takes the cards away. `SetSection`, `SearchId` and
 * `IsNeedPurchaseLockedCellForUnit` have to be set before `Select`, which reads them. Cards in use
 * are the sign that the section was open.
 */
#include "ui/facilities/stock/units/unit_stock_section_panel.h"

#include <algorithm>

#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/layout.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "units/units_manager.h"

void UnitStockSectionPanel::Select() {
    GetObject().SetActive(true);
    Initialize();
}

void UnitStockSectionPanel::Deselect() {
    GetObject().SetActive(false);
    CleanUp();
}

UnitStockSectionService::Cards UnitStockSectionPanel::Cards() {
    UnitStockSectionService::Cards cards = _section == StockSection::UnitLimited
                                               ? UnitStockSectionService::GetParamsByLimited()
                                               : UnitStockSectionService::GetParamsByUnlimited(ItemCountInARow());
    // The purchase runs here, because the cards have to be updated after it.
    for (UnitStockItemParams& card : cards)
        if (card.LockedParams) card.LockedParams->ButtonAction = [this] { BuyCell(); };
    return cards;
}

void UnitStockSectionPanel::Refresh() {
    UnitStockSectionService::Cards cards = Cards();
    // Cards leave from the end, so the others keep their places: going from 6 to 5 returns just
    // the last.
    while (_items.InUse().size() > cards.size()) {
        UnitStockItem& last = *_items.InUse().back();
        last.CleanUp();
        _items.Return(last);
    }
    for (std::size_t i = 0; i < cards.size(); ++i) {
        // Has to be read first, since `TakeAgain` puts a card at this place.
        const bool isThere = i < _items.InUse().size();
        UnitStockItem& card = _items.TakeAgain(i, cards[i].What());
        // Cleans up only cards that begin or cease to sell a cell (room for one more stored building): the others may
        // remember the first of the two taps that buy it.
        if (isThere && card.IsForSale() != cards[i].LockedParams.has_value()) card.CleanUp();
        card.Initialize(std::move(cards[i]));
    }
}

void UnitStockSectionPanel::Initialize() {
    UnitStockSectionService::Cards cards = Cards();
    for (UnitStockItemParams& card : cards) _items.Take(card.What()).Initialize(std::move(card));
    _scrollRect->Stop();
    _scrollRect->Content()->SetAnchoredPosition({0, 0});

    if (SearchId != 0) {
        if (const auto index = IndexOf(SearchId)) ScrollDownOnActive(*index);
    } else if (IsNeedPurchaseLockedCellForUnit) {
        // The params were moved into the cards, but the list keeps its size, so this is the last
        // card.
        ScrollDownOnActive(cards.size() - 1);
    }
}

void UnitStockSectionPanel::CleanUp() {
    // Comes before `ReturnAll`, since without cards in use it would do nothing and the marks would
    // stay.
    SetUnitsAsNotNew();
    for (const Ref<UnitStockItem>& card : _items.InUse()) card->CleanUp();
    _items.ReturnAll();
}

/// Takes the mark "new" off all stored buildings behind the cards, or the second of two cottages would be new once the
/// first is placed.
void UnitStockSectionPanel::SetUnitsAsNotNew() const {
    if (_items.InUse().empty()) return;  // the section was not open
    bool hasChanged = false;
    for (UnitData* unit : UnitsManager::GetStockUnits()) {
        const bool isShown = UnitStockSectionService::IsLimited(unit->SId()) == (_section == StockSection::UnitLimited);
        if (!isShown || !unit->IsNew()) continue;
        unit->SetIsNew(false);
        hasChanged = true;
    }
    // Saves once for all changed buildings, and not at all if none was new.
    if (hasChanged) UnitsManager::SaveStock();
}

// ---- cards

/// Buys a cell for one more building in the stock: the card that sold it becomes the free cell, and the next one is for
/// sale.
void UnitStockSectionPanel::BuyCell() {
    if (UnitStockSectionService::UnlockCell()) Refresh();
}

std::optional<std::size_t> UnitStockSectionPanel::IndexOf(int sid) const {
    for (std::size_t i = 0; i < _items.InUse().size(); ++i)
        if (_items.InUse()[i]->Sid() == sid) return i;
    return {};
}

Vec2 UnitStockSectionPanel::ItemSize() const {
    return _items.Parent().Get<GridGroup>()->Cell();
}

int UnitStockSectionPanel::ItemCountInARow() const {
    // A viewport 1000 wide with cells of 240 gives 4. The minimum of 1 keeps `ScrollDownOnActive`
    // from dividing by 0.
    return std::max(1, int(_scrollRect->Viewport().Size().x / ItemSize().x));
}

void UnitStockSectionPanel::ScrollDownOnActive(std::size_t index) {
    _items.InUse()[index]->PointOnCard();
    RectTransform& content = *_scrollRect->Content();
    // The cards may have been added just now, so the content needs its new size before the end is
    // worked out.
    content.Rebuild();
    const float end = std::max(0.0f, content.Size().y - _scrollRect->Viewport().Size().y);
    // With 4 in a row, index 9 is in row 2. Cells 300 high put that at 600, but content of 1100 in
    // a viewport of 700 ends at 400.
    const int row = int(index) / ItemCountInARow();
    content.SetAnchoredPosition({content.AnchoredPosition().x, std::min(ItemSize().y * float(row), end)});
}

void UnitStockSectionPanel::SetTutorialState(int sid, std::function<void()> callback) {
    const auto index = IndexOf(sid);
    if (!index) return Log::Error("the stock shows no card of the kind {} to point at", sid);
    Object& button = _items.InUse()[*index]->PullButton();
    // Does not lift the block on other taps itself: that is left to `callback`.
    const auto onTap = [callback = std::move(callback)] {
        UiArrowService::Reset();
        if (callback) callback();
    };
    UISystem::UiRaycastBlocker().UiBlockAllExcept(false, onTap, RaycastBlocker::BlockMode::UiMode, {&button});
    RectTransform& target = *RectTransform::Of(button);
    if (TutorialManager::IsTutorialActive())
        FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, target, FingerPointer::FingerTurn::Bottom, true);
    else
        UiArrowService::SetArrowOnTarget(UiArrow::Turn::Top, target);
}

void UnitStockSectionPanel::Describe(Fields<UnitStockSectionPanel>& f) {
    f("scroll", &UnitStockSectionPanel::_scrollRect);
    f("items", &UnitStockSectionPanel::_items);
}
