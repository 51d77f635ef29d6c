/*
 * Keeps a long list cheap by switching on just the views of a window of rows around the viewport.
 * Carcasses are laid first, one for each row; `Fill` then scrolls the content, works out the
 * window and gives every carcass a view, from the pool `_itemsStack` where it can. Scrolling
 * afterwards moves the window along, and inserting, removing or sorting rows corrects it. `Items`
 * and the front of `_carcasses` run in the same order, so a position in one is the position in the
 * other. The window may begin below 0 or, in a grid, end one past the last row.
 */
#include "ui/framework/lists/scroll_list.h"

#include <glm/common.hpp>
#include <stdexcept>

#include "engine/core/frame_slice.h"
#include "engine/scene/template.h"
#include "foundation/scene/scene_navigator.h"
#include "ui/framework/elements/layout_group_transducer.h"
#include "ui/framework/lists/scroll_rules.h"

namespace {
constexpr float SecondsBetweenEntrances = 0.06f;

void SetIgnored(const RectTransform& carcass, bool isIgnored) {
    if (auto* element = carcass.Get<LayoutElement>()) element->SetIgnored(isIgnored);
}

/// How near a row's middle has to be to the view's middle for the row to be seen.
float ReachOfView(const ScrollSettings& settings) {
    const int axis = settings.ScrollType != ScrollType::Horizontal;
    // With a view of 600 and carcasses of 100 this is 350: at that distance the row's edge just
    // touches the view's edge.
    return (settings.ScrollRect->Viewport().Size()[axis] + float(settings.CarcassSize[axis])) / 2;
}
}  // namespace

// ---- setting up and emptying

void ScrollList::InitializeByDefault() {
    const ScrollSettings& settings = Settings();
    ScrollView* scroll = settings.ScrollRect.Get();
    const LayoutGroup* group = scroll && scroll->Content() ? scroll->Content()->Get<LayoutGroup>() : nullptr;
    // On this way out `_isConfigured` stays false, so `CanFill` refuses and `CleanUp` does
    // nothing.
    if (!group || !settings.Repository)
        return Log::Error("list {}: needs a repository and a scroll view with a layout group", GetObject().Name);

    const LayoutGroupTransducer layout(*group);
    const int axis = IsVertical();
    _isGrid = layout.IsGridLayoutGroup();
    _inset = {layout.Padding()[0], layout.Padding()[1]};
    // At least 1, because row numbers are worked out by dividing by it.
    _itemSizeWithSpacing = glm::max(settings.CarcassSize + layout.Spacing(), Int2(1));
    _displayedCount = ScrollRules::DisplayedCount(int(scroll->Viewport().Size()[axis]), _itemSizeWithSpacing[axis],
                                                  layout.FixedRowCount());
    // Just `x` is read, whatever the direction, so an override has to put its margin there.
    _disableMargin = (IsVertical() ? CalculateVerticalDisableMargin() : CalculateHorizontalDisableMargin()).x;
    scroll->ValueChanged.Subscribe(this, [this](Vec2 position) {
        ScrollRectOnValueChanged();
        if (Settings().OnScrollValueChanged) Settings().OnScrollValueChanged(position);
    });
    _isConfigured = true;
}

Vec2 ScrollList::CalculateHorizontalDisableMargin() const {
    return Vec2(Settings().ScrollRect->Get<RectTransform>()->Size().x / 2 + float(Settings().CarcassSize.x));
}
// A whole carcass beyond half the scroll view: 400 for a view of 600 and carcasses of 100, where
// `ReachOfView` gives 350 if the viewport is as large. The 50 between them keep a row at the edge
// from flickering on and off.
Vec2 ScrollList::CalculateVerticalDisableMargin() const {
    return Vec2(Settings().ScrollRect->Get<RectTransform>()->Size().y / 2 + float(Settings().CarcassSize.y));
}

void ScrollList::CleanUp() {
    if (!_isConfigured) return;
    Settings().ScrollRect->Stop();
    // Noted before the rows go; the next `Fill` returns here unless it is given a row or told to
    // begin at the start.
    _lastActiveContentAnchorPos = Content().AnchoredPosition();
    ReleaseAll();
    ClearRows();
}

// ---- carcasses

int ScrollList::CarcassCount() const {
    // Counts the carcasses already there too, so that those left over from a longer list are laid
    // again before `IgnoreLayoutElement` sorts them anew.
    return std::max({RowCount(), Settings().HasDummyItem ? _displayedCount : 0, int(_carcasses.size())});
}

void ScrollList::InitCarcasses() {
    for (int i = 0; i < CarcassCount(); ++i) LayCarcass(i);
}

Routine ScrollList::InitCarcassesProcess() {
    FrameSlice slice(SceneNavigator::FrameSplittingMilliseconds / 1000);
    // The count is taken again on each pass, so rows added while this waits for a frame get their
    // carcasses as well.
    for (int i = 0; i < CarcassCount(); ++i) {
        LayCarcass(i);
        if (slice.IsOver()) co_await NextFrame();
    }
}

void ScrollList::LayCarcass(int index) {
    // Makes one carcass at most, so `index` may not lie further than one past the end; callers go
    // upwards from 0 or ask for the first spare.
    if (index == int(_carcasses.size())) InstantiateCarcass();
    _carcasses[index]->GetObject().SetActive(true);
    SetIgnored(*_carcasses[index], false);
}

void ScrollList::InstantiateCarcass() {
    Object* object = Templates::Get().Create(Settings().CarcassOriginal, &Content().GetObject());
    if (!object) throw std::runtime_error("list " + GetObject().Name + " has no template for its carcasses");
    RectTransform& carcass = object->GetOrAdd<RectTransform>();
    carcass.SetAnchors({{0, 1}, {0, 1}});  // an empty slot then stays in its place when the content shrinks
    carcass.SetSize(Settings().CarcassSize);
    if (auto* element = object->Get<LayoutElement>()) element->SetPreferred(Settings().CarcassSize);
    _carcasses.emplace_back(&carcass);
}

void ScrollList::MoveCarcass(int from, int to) {
    // A copy, since the erase below destroys the element. `to` counts as the place after the move:
    // from 5 to 2, the carcasses 2 to 4 become 3 to 5.
    const Ref<RectTransform> carcass = _carcasses[from];
    carcass->GetObject().SetSiblingIndex(_carcasses[to]->GetObject().SiblingIndex());
    _carcasses.erase(_carcasses.begin() + from);
    _carcasses.insert(_carcasses.begin() + to, carcass);
    Content().MarkForLayout();
}

void ScrollList::IgnoreLayoutElement() {
    for (int i = 0; i < int(_carcasses.size()); ++i) {
        // With 3 rows and 6 displayed, carcasses 0 to 2 are laid, 3 to 6 are empty slots and later
        // ones are hidden. In a grid, number 3 is laid too, to complete the pair.
        const ScrollRules::Slot slot = ScrollRules::SlotOf(i, RowCount(), _displayedCount, _isGrid);
        if (slot == ScrollRules::Slot::Empty) SetIgnored(*_carcasses[i], true);
        if (slot == ScrollRules::Slot::Hidden) _carcasses[i]->GetObject().SetActive(false);
    }
}

void ScrollList::SetSparesIgnored(bool isIgnored) {
    for (std::size_t i = Items.Size(); i < _carcasses.size(); ++i) SetIgnored(*_carcasses[i], isIgnored);
}

// ---- filling

bool ScrollList::CanFill() const {
    // Filling over old rows would overwrite their entries in `Items`, and their views would never
    // get back to the pool.
    if (_isConfigured && Items.IsEmpty()) return true;
    Log::Error("list {}: cannot be filled before it is {}", GetObject().Name, _isConfigured ? "emptied" : "set up");
    return false;
}

void ScrollList::Fill(int indexOfActiveItem, Entrance entrance, bool isZeroAnchored) {
    // Expects a carcass for every row. The second rebuild shrinks the content to the laid rows,
    // while the empty slots keep the places they got in the first.
    Content().Rebuild();  // gives the empty slots their places too
    IgnoreLayoutElement();
    Content().Rebuild();

    _searchedIndex = indexOfActiveItem;
    // Has to come before `GetInitIndex`, which reads the content's position; `AnchorPosition` in
    // turn needs the index found there.
    if (_searchedIndex == -1) Content().SetAnchoredPosition(isZeroAnchored ? Vec2(0) : _lastActiveContentAnchorPos);
    _initIndex = GetInitIndex(indexOfActiveItem, isZeroAnchored);
    if (_searchedIndex != -1) Content().SetAnchoredPosition(AnchorPosition());
    _previousContentAnchorPos = Content().AnchoredPosition();

    IndexesByVisibleElementsRecalculate();
    CoverViewport();
    InitializeItems(entrance);
}

void ScrollList::ShowChangedRows() {
    if (RowCount() != ItemCount()) {
        _lastActiveContentAnchorPos = Content().AnchoredPosition();
        ReleaseAll();
        InitCarcasses();
        return Fill(-1, Entrance::None, false);
    }
    // Collected apart, because `ViewAt` goes on reading the old `Items` by position until the loop
    // is done. The keys may have changed even where the views stay.
    OrderedMap<int, Ref<ScrollItemView>> items;
    for (int row = 0; row < RowCount(); ++row) {
        ScrollItemView& view = *ViewAt(row);
        items[KeyAt(row)] = &view;
        if (IsUpToDate(view, row)) continue;
        // `Initialize` can be overridden and might switch the view on, so its state is put back
        // afterwards.
        const bool isInSight = view.GetObject().IsActiveSelf();
        Bind(view, row);
        view.Initialize();
        view.GetObject().SetActive(isInSight);
    }
    Items = std::move(items);
}

int ScrollList::GetInitIndex(int indexOfActiveItem, bool isZeroAnchored) const {
    // Begins half a view before the wanted row: for row 20 with 6 displayed, at 17. Without one,
    // -1 gives -4, which is clamped to 0.
    if (indexOfActiveItem != -1 || isZeroAnchored)
        return ScrollRules::ClampRow(indexOfActiveItem - _displayedCount / 2, RowCount());
    const int shown =
        IsVertical() ? IndexOfItemOnPreviousContentAnchorPosY() : IndexOfItemOnPreviousContentAnchorPosX();
    return ScrollRules::ClampRow(shown - 1, RowCount());
}

int ScrollList::AdditionalAnchorPos() const {
    return Settings().AdditionalAnchorPos ? Settings().AdditionalAnchorPos() : 0;
}
int ScrollList::IndexOfItemOnPreviousContentAnchorPosX() const {
    // The content moves left as the list scrolls on: at -330, with steps of 110 and no inset, this
    // gives 3.
    return int((float(AdditionalAnchorPos()) - Content().AnchoredPosition().x - _inset.x) /
               float(_itemSizeWithSpacing.x));
}
int ScrollList::IndexOfItemOnPreviousContentAnchorPosY() const {
    return int(Content().AnchoredPosition().y - float(AdditionalAnchorPos()) - _inset.y) / _itemSizeWithSpacing.y;
}
Vec2 ScrollList::AnchorPosition() const {
    const int line = _initIndex / Step();  // a grid has two rows in each line
    const int row = line + (line > 2);
    if (IsVertical()) return Int2(0, int(_inset.y) + _itemSizeWithSpacing.y * (row + 1) + AdditionalAnchorPos());
    return Int2(AdditionalAnchorPos() - int(_inset.x) - _itemSizeWithSpacing.x * row, 0);
}

void ScrollList::IndexesByVisibleElementsRecalculate() {
    // From row 17 with 6 displayed this gives 17 to 23, but 13 to 19 if there are just 20 rows. A
    // list of 3 rows gets -4 to 2.
    _window = ScrollRules::WindowFrom(_initIndex, _displayedCount, RowCount());
    if (_isGrid) _window = ScrollRules::InWholePairs(_window);
}

/// Moves the window of active rows until it covers the view. When a list is filled, the window may begin before the
/// first row in view and thus end before the last one, or, in a list that leaves room before the row to which the
/// player is led, begin too late.
void ScrollList::CoverViewport() {
    const float reach = ReachOfView(Settings());
    // A short list's window begins below 0, where there is no carcass; row 0 stands in then.
    const auto lead = [&](int row) { return Lead(_carcasses[std::max(row, 0)]->GetObject()); };
    while (_window.y < RightmostIndex() && lead(_window.x) >= reach && lead(_window.y + 1) > -reach) _window += Step();
    while (_window.x > 0 && lead(std::min(_window.y, RightmostIndex())) <= -reach && lead(_window.x - 1) < reach)
        _window -= Step();
}

void ScrollList::InitializeItems(Entrance entrance) {
    if (const auto& tell = _window.x <= 0 ? Settings().OnShow : Settings().OnHide) tell();
    int entered = 0;
    for (int row = 0; row < RowCount(); ++row) {
        ScrollItemView& view = PopStack(_carcasses[row]->GetObject());
        // Keys must differ: two rows with the same key would share one entry, and all later
        // positions would be off.
        Items[KeyAt(row)] = &view;
        Bind(view, row);
        view.Initialize();
        view.GetObject().SetActive(ScrollRules::IsInWindow(row, _window));
        if (!view.GetObject().IsActiveSelf() || entrance == Entrance::None) continue;

        // Counts the rows in the window alone, so the third one shown starts after 0.12 s however
        // far the list is scrolled.
        const float delay = SecondsBetweenEntrances * float(entered++);
        if (_searchedIndex == -1)
            entrance == Entrance::First ? view.PlayShowAnimation(delay) : view.PlayChangeAnimation(delay);
        else if (row == _searchedIndex)
            view.PlayAccentAnimation(0);
    }
}

// ---- the pool of views

ScrollItemView& ScrollList::InstantiateItem(Object& carcass) const {
    auto* view = Templates::Get().Create<ScrollItemView>(Settings().ItemOriginal, &carcass);
    if (!view) throw std::runtime_error("list " + GetObject().Name + " has no template for its rows");
    return *view;
}

ScrollItemView& ScrollList::PopStack(Object& carcass) {
    if (_itemsStack.empty()) return InstantiateItem(carcass);
    // Refers to the view itself, not to the stack's entry, and so outlives the `pop_back`.
    ScrollItemView& view = *_itemsStack.back();
    _itemsStack.pop_back();
    view.GetObject().SetParent(&carcass);
    return view;
}

void ScrollList::Release(ScrollItemView& view) {
    // Leaves `Items` alone, so `ReleaseAll` can call this while it walks through them; callers
    // remove the entry afterwards.
    view.SetActive(false);
    view.CleanUp();
    view.GetObject().SetParent(&Settings().Repository->GetObject());
    _itemsStack.emplace_back(&view);
}

void ScrollList::ReleaseAll() {
    for (const auto& item : Items) Release(*item.second);
    Items.Clear();
}

ScrollItemView* ScrollList::ViewAt(int row) const {
    // Null outside the list, which lets callers pass the ends of a window that overhangs it.
    return row >= 0 && row < ItemCount() ? Items.begin()[row].second.Get() : nullptr;
}

// ---- single rows

void ScrollList::InsertView(int row) {
    // Takes the first spare carcass or a new one. `Items` does not hold the new row yet, but the
    // owner's data must, since `KeyAt` and `Bind` read it below.
    LayCarcass(ItemCount());
    MoveCarcass(ItemCount(), row);
    Object& carcass = _carcasses[row]->GetObject();
    carcass.Name = "Instantiated Carcass";

    ScrollItemView& view = InstantiateItem(carcass);
    Bind(view, row);
    view.SetActive(true);
    InsertAt(Items, row, KeyAt(row), Ref<ScrollItemView>(&view));

    SetSparesIgnored(false);  // the empty slots move on by one
    Content().Rebuild();
    IgnoreLayoutElement();
    _initIndex = std::max(_window.x, 0);  // the list may have been scrolled since it was filled
    IndexesByVisibleElementsRecalculate();
    ShowWindow();
}

Routine ScrollList::PushStack(int key) {
    const auto item = std::find_if(Items.begin(), Items.end(), [key](const auto& one) { return one.first == key; });
    if (item == Items.end()) co_return Log::Error("list {}: has no row with the key {}", GetObject().Name, key);
    // The carcass becomes the last spare. From here on rows are counted by `Items`, as the owner
    // may not have removed the row's data yet.
    MoveCarcass(int(item - Items.begin()), int(_carcasses.size()) - 1);
    Release(*item->second);
    Items.Remove(key);
    // Moves the window back when its end is gone: with 9 rows left, 3 to 9 becomes 2 to 8. In a
    // grid, 4 to 9 becomes 3 to 8 and then, in whole pairs, 2 to 9.
    if (ItemCount() - 1 < _window.y && _window.y > 0) _window = {std::max(_window.x - 1, 0), _window.y - 1};
    if (_isGrid) _window = ScrollRules::InWholePairs({_window.x, std::min(_window.y, ItemCount() - 1)});
    ShowWindow();

    SetSparesIgnored(false);  // for one layout, which gives the empty slots their places
    co_await EndOfFrame();
    SetSparesIgnored(true);
}

void ScrollList::UpdateBySorted(const std::vector<int>& keys) {
    const auto isKnown = [&](int key) { return Items.Contains(key); };
    OrderedMap<int, Ref<ScrollItemView>> sorted;
    for (const int key : keys) sorted[key] = Items.Get(key);
    // For rows 1, 2, 3, the size gives away 1, 2, 2 and the second test 1, 2, 9. `Items` is
    // unchanged in both cases.
    if (sorted.Size() != Items.Size() || !std::all_of(keys.begin(), keys.end(), isKnown))
        return Log::Error("list {}: the new order is not one of its rows", GetObject().Name);
    Items = std::move(sorted);
    // Each view hangs in its own carcass, so the parents give the carcasses in the new order.
    for (int row = 0; row < ItemCount(); ++row) _carcasses[row] = RectTransform::Of(*ViewAt(row)->GetObject().Parent());
    ShowWindow();
}

/// Shows the rows in sight and hides all others, after rows have changed places.
void ScrollList::ShowWindow() {
    for (int row = 0; row < ItemCount(); ++row) {
        const bool isShown = ScrollRules::IsInWindow(row, _window);
        if (ViewAt(row)->GetObject().IsActiveSelf() != isShown) ViewAt(row)->SetActive(isShown);
    }
}

// ---- scrolling

/// Moves the window of active rows along with the scrolling, by several rows when a fling passes them in one frame.
void ScrollList::ScrollRectOnValueChanged() {
    if (_window == Int2(0)) return;
    const Int2 before = _window;
    // Measured from where the window last moved, not from the last frame, so slow scrolling adds
    // up; just the direction counts.
    const Vec2 way = Content().AnchoredPosition() - _previousContentAnchorPos;
    const float onwards = IsVertical() ? way.y : -way.x;
    while (onwards > 0 && BehindLeftSide(std::max(_window.x, 0))) {
        // Works on the old window: 4 to 10 hides 4, shows 11 and becomes 5 to 11. The way back
        // moves the window first, and so hides `_window.y + 1`.
        SetRowsActive(_window.x, false);
        SetRowsActive(_window.y + 1, true);
        _window += Step();
    }
    while (onwards < 0 && BehindRightSide(std::min(_window.y, ItemCount() - 1))) {
        _window -= Step();
        SetRowsActive(_window.y + 1, false);
        SetRowsActive(_window.x, true);
    }
    if (_window == before) return;
    _previousContentAnchorPos = Content().AnchoredPosition();
    // The owner hears of it just when row 0 enters or leaves the window, not at every step.
    if ((before.x <= 0) == (_window.x <= 0)) return;
    if (const auto& tell = _window.x <= 0 ? Settings().OnShow : Settings().OnHide) tell();
}

/// How far an object lies from the view's middle towards the list's beginning.
float ScrollList::Lead(const Object& object) const {
    const RectTransform& scroll = *Settings().ScrollRect->Get<RectTransform>();
    const Vec2 middle = RectTransform::Of(object)->WorldBounds().Center();
    // Measured in the scroll view's own space, so its scale on the screen does not matter. Upwards
    // and leftwards count as positive.
    const Vec2 way = scroll.GetObject().World().Inverse(middle) - scroll.Local().Center();
    return IsVertical() ? way.y : -way.x;
}

// A row is hidden when it has passed the view's edge by a margin, or as soon as it is out of sight if the next row
// comes into view at the other end: that row would be missing otherwise.
bool ScrollList::BehindLeftSide(int row) const {
    // Stops at the list's end, which also makes sure that the carcass after the window exists
    // below.
    if (!ViewAt(row) || _window.y >= ItemCount() - 1) return false;
    const float lead = Lead(_carcasses[row]->GetObject()), reach = ReachOfView(Settings());
    return lead >= _disableMargin || (lead >= reach && Lead(_carcasses[_window.y + 1]->GetObject()) > -reach);
}
bool ScrollList::BehindRightSide(int row) const {
    if (!ViewAt(row) || _window.x <= 0) return false;
    const float lead = Lead(_carcasses[row]->GetObject()), reach = ReachOfView(Settings());
    return lead < -_disableMargin || (lead <= -reach && Lead(_carcasses[_window.x - 1]->GetObject()) < reach);
}

void ScrollList::SetRowsActive(int first, bool value) {
    // A whole pair in a grid; places without a view are passed over.
    for (int row = first; row < first + Step(); ++row)
        if (ScrollItemView* view = ViewAt(row)) view->SetActive(value);
}
