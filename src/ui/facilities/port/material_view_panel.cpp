/*
 * Loads goods into a vehicle's open boxes, one box at a time. SelectBox gathers the open boxes;
 * after that, each change of material or amount goes through SetCargo to the port service, and
 * ShowCargo reads the outcome back from the boxes, so the panel holds no amount of its own.
 * OnUpdate repeats the step of a held button, while arrows and dots slide boxes between three
 * anchors. The methods that use the current box need SelectBox to have found an open one, since
 * CurrentBox throws on a bad index.
 */
#include "ui/facilities/port/material_view_panel.h"

#include <algorithm>
#include <limits>

#include "activities/port_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/clock.h"
#include "tutorial/tutorial_port_state.h"
#include "ui/facilities/port/port_guidance.h"
#include "ui/framework/lists/horisontal_scroll_with_dots.h"

void MaterialViewPanel::Describe(Fields<MaterialViewPanel>& f) {
    using P = MaterialViewPanel;
    f("scroll", &P::_scrollRect);
    f("items", &P::_items);
    f("counter", &P::_materialCounter);
    f("incrementButton", &P::_incrementButton);
    f("loadAllButton", &P::_loadAllButton);
    f("loadAllMock", &P::_loadAllButtonMock);
    f("arrows", &P::_arrows);
    f("nothing", &P::_nothing);
    f("dots", &P::_pointNavigator);
    f("leftAnchor", &P::_leftAnchor);
    f("focusAnchor", &P::_focusAnchor);
    f("rightAnchor", &P::_rightAnchor);
    f.Method("OnStepButtonDown", &P::OnStepButtonDown);
    f.Method("OnButtonUp", &P::OnButtonUp);
    f.Method("OnLoadAllButtonClick", &P::OnLoadAllButtonClick);
    f.Method("OnArrowClick", &P::OnArrowClick);
}

void MaterialViewPanel::SelectBox(WorldName destination, std::string choosedUnitId,
                                  std::span<const Ref<PortElementBox>> boxes, int boxIndex) {
    _destination = destination;
    _unitId = std::move(choosedUnitId);
    // Empties the item list too, so that ListStock builds it anew instead of keeping the items of
    // an earlier visit.
    CleanUp();
    ListStock();
    _scrollRect->Stop();
    _scrollRect->Content()->SetAnchoredPosition({0, 0});

    _boxInstants.clear();
    for (const Ref<PortElementBox>& box : boxes) {
        const bool isCurrent = box->Index() == boxIndex;
        box->GetObject().SetWorldPosition((isCurrent ? _focusAnchor : _leftAnchor)->WorldPosition());
        // Counts the open boxes gathered so far. With box 1 of 0, 1, 2 locked, `boxIndex` 2
        // becomes 1 here. The chosen box must itself be open for this index to mean it.
        if (isCurrent) _currentBoxIndex = int(_boxInstants.size());
        if (box->CurrentState() != PortElementBox::State::Locked) _boxInstants.push_back(box);
    }
    _arrows->SetActive(_boxInstants.size() > 1);
    _pointNavigator->Initialize(int(_boxInstants.size()), [this](int index) { OnNavigationPointActive(index); });
    _pointNavigator->SetAsSelected(_currentBoxIndex);
    ShowCargo();
}

// Stops what would otherwise go on by itself, the slide and the repeated step, and then gives the
// items back.
void MaterialViewPanel::CleanUp() {
    _slide.Kill();
    OnButtonUp();
    ReturnItems();
}

void MaterialViewPanel::ReturnItems() {
    for (const Ref<MaterialStockItem>& item : _items.InUse()) item->CleanUp();
    _items.ReturnAll();
}

void MaterialViewPanel::Refresh() {
    // The list comes first, because ShowCargo writes counts and fading onto the items that
    // ListStock may just have created.
    ListStock();
    ShowCargo();
}

/// Lists the goods in the stock, without interrupting a button that is held or a box of goods that slides in.
void MaterialViewPanel::ListStock() {
    MaterialList stock = _service.GetParams([this](int sid) { OnMaterialSelect(sid); });
    _nothing->SetActive(stock.empty());
    const auto isListed = [this](const MaterialStockItem::Params& entry) {
        return std::ranges::any_of(_items.InUse(), [&](const auto& item) { return item->Sid() == entry.Sid; });
    };
    // Equal size and every entry listed means the same materials, so the items stay and ShowCargo
    // corrects their amounts. Going from materials 1, 2 to 1, 3 rebuilds the list.
    if (stock.size() == _items.InUse().size() && std::ranges::all_of(stock, isListed)) return;
    ReturnItems();
    for (MaterialStockItem::Params& entry : stock) {
        entry.RefreshItemsOrder = [this] {
            _items.Sort([](const MaterialStockItem& a, const MaterialStockItem& b) { return a.Rank() < b.Rank(); });
        };
        MaterialStockItem& item = _items.Take(entry.Sid);
        item.GetObject().Name = fmt::format("cargo{}", entry.Sid);
        item.Initialize(std::move(entry));
    }
}

// ---- the current box

void MaterialViewPanel::SetCargo(int sid, int count) {
    // The amount is passed on as asked, with no limit applied here; the counter then shows what
    // the box really holds.
    PortManager::Service().SetCargo(_unitId, CurrentBox().Index(), {sid, count});
    ShowCargo();
}

void MaterialViewPanel::ShowCargo() {
    CurrentBox().Reinit();
    const auto [sid, amount] = CurrentBox().Content();
    const int capacity = PortManager::Service().GetCargoboxCapacity(_unitId, _destination);
    // The largest int stands for a box without a limit.
    _materialCounter->SetText(fmt::format(
        "{}/{}", amount, capacity == std::numeric_limits<int>::max() ? "Infinity" : std::to_string(capacity)));
    // Material 0 means an empty box, for which there is nothing to load more of.
    _loadAllButton->SetActive(sid != 0);
    _loadAllButtonMock->SetActive(sid == 0);

    std::vector<ScriptableIntInt> loaded;
    for (const Ref<PortElementBox>& box : _boxInstants) loaded.push_back(box->Content());
    for (const Ref<MaterialStockItem>& item : _items.InUse()) {
        // Adds up this material over all open boxes, not just the current one: boxes with 3 and 4
        // of it give 7, so the item is overridden with -7 and faded.
        const int reserved = int(CheckService::Sum(loaded, item->Sid()));
        _service.OverrideCount(*item, {item->Sid(), -reserved});
        item->SetFadeActive(reserved != 0);
    }
}

// Keeps the amount when the material changes: 8 of one become 8 of the other, and an empty box
// starts with 1.
void MaterialViewPanel::OnMaterialSelect(int sid) {
    SetCargo(sid, std::max(CurrentBox().Content().Value, 1));
}

void MaterialViewPanel::OnLoadAllButtonClick() {
    SetCount(StockManager::Data().Count(CurrentBox().Content().Key));
}

void MaterialViewPanel::OnStepButtonDown(int step) {
    _incFactor = step;
    // OnUpdate counts the moment of the press as tick 1 too, so the step made here is not repeated
    // at once.
    _pressTicks = 1;
    _pressTime = Clock::Get().RealTime();
    SetCount(CurrentBox().Content().Value + step);
}

/// Repeats the step of a button that is held: after a short wait by ones, and later by fives.
void MaterialViewPanel::OnUpdate() {
    constexpr int TicksPerSecond = 60, FirstWait = 40, Interval = 20, LastSingle = 100, LargeStep = 5;
    // Time is counted in ticks of a sixtieth of a second since the press. The loop works through
    // all ticks since the last update, so the pace does not depend on the frame rate.
    const int now = 1 + int(std::lround((Clock::Get().RealTime() - _pressTime) * TicksPerSecond));
    while (_incFactor != 0 && _pressTicks < now) {
        // Ticks 20 and 40 fall within the first wait, so repeats come at 60, 80, 100 and so on,
        // the first about a second after the press.
        if (++_pressTicks <= FirstWait || _pressTicks % Interval != 0) continue;
        const int amount = CurrentBox().Content().Value;
        // Ticks 60, 80 and 100 step by one; from 120 on the amount moves along multiples of five,
        // so 13 goes up to 15 and then 20.
        SetCount(_pressTicks <= LastSingle ? amount + _incFactor : (amount / LargeStep + _incFactor) * LargeStep);
    }
}

void MaterialViewPanel::OnNavigationPointActive(int index) {
    constexpr float SlideTime = 1;
    const int count = int(_boxInstants.size());
    // Wraps both ways: with 3 boxes, -1 becomes 2 and 3 becomes 0. The direction below is judged
    // after wrapping, so going on from the last box to the first slides like a step back.
    index = (index + count) % count;
    if (index == _currentBoxIndex) return;
    const bool isForward = index > _currentBoxIndex;
    const Vec2 out = (isForward ? _leftAnchor : _rightAnchor)->WorldPosition();
    const Vec2 in = (isForward ? _rightAnchor : _leftAnchor)->WorldPosition();

    // Brings a slide that is still running to its end, so that the new one starts from settled
    // positions.
    _slide.Complete();
    // Taken before the index changes, because CurrentBox follows the index.
    PortElementBox& leaving = CurrentBox();
    _currentBoxIndex = index;
    CurrentBox().GetObject().SetWorldPosition(in);
    _slide = Sequence()
                 .Append(MoveWorldTo(leaving, out, SlideTime).Ease(Ease::OutCubic))
                 .Join(MoveWorldTo(CurrentBox(), _focusAnchor->WorldPosition(), SlideTime).Ease(Ease::OutCubic));
    _pointNavigator->SetAsSelected(index);
    ShowCargo();
}

void MaterialViewPanel::SetTutorialState(TutorialPortState state, std::function<void()> nextStep) {
    using enum FingerPointer::FingerTurn;
    constexpr int Coal = 364;
    if (state == TutorialPortState::IncrementCount) return PortGuidance::PointAt(*_incrementButton, Left, nextStep);
    if (state == TutorialPortState::LoadAllClick) return PortGuidance::PointAt(*_loadAllButton, Top, nextStep);
    if (state != TutorialPortState::ChooseMaterial) return;
    // If the stock lists no coal, nothing is pointed at. The tap selects coal through the given
    // action instead of the item's usual effect.
    for (const Ref<MaterialStockItem>& item : _items.InUse())
        if (item->Sid() == Coal)
            PortGuidance::PointAt(item->GetTutorialClickObject(), Bottom, nextStep, [this] { OnMaterialSelect(Coal); });
}
