#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/ui/controls/scroll_view.h"

/// The view that shows one row of a long list. Classes derive from `IScrollItem` (base_scroll_item.h).
class ScrollItemView : public Component {
public:
    /// Shows the row's data, which the view has just been given.
    virtual void Initialize() {}
    /// Called when a row's view goes back to the pool.
    virtual void CleanUp() {}
    /// Shows or hides a row's view, when the row is scrolled into sight or out of it.
    virtual void SetActive(bool value) { GetObject().SetActive(value); }
    /// Animations of a row: for the first filling of its list, for later ones, and for the row that the player was led
    /// to.
    virtual void PlayShowAnimation(float /*delay*/) {}
    virtual void PlayChangeAnimation(float /*delay*/) {}
    virtual void PlayAccentAnimation(float /*delay*/) {}
};

enum class ScrollType { Horizontal, Vertical };

/// How a long list looks, and whom it tells of scrolling.
struct ScrollSettings {
    std::string ItemOriginal, CarcassOriginal;  // the templates of a row and of its placeholder
    Ref<RectTransform> Repository;              // where idle views wait
    Int2 CarcassSize{0, 0};
    Ref<ScrollView> ScrollRect;  // the scroll view; its content has a layout group
    bool HasDummyItem = false;   // empty slots fill the view of a short list
    ::ScrollType ScrollType = ::ScrollType::Horizontal;
    std::function<int()> AdditionalAnchorPos;
    std::function<void()> OnHide, OnShow;  // called when the first row goes out of sight, or comes back
    std::function<void(Vec2)> OnScrollValueChanged;
};

/// The part of `BaseScrollItem` that needs no types. Every row has a light placeholder, its carcass, so the content has
/// its whole length. Only the views near the viewport are active. Neither carcasses nor views are ever destroyed.
class ScrollList : public Component {
public:
    /// Sets the list up; called once, when its parameters are set.
    void InitializeByDefault();
    /// Empties the list, the owner's collection too, and remembers how far the list was scrolled.
    void CleanUp();

    int RightmostCount() const { return RowCount(); }
    int RightmostIndex() const { return RowCount() - 1; }
    /// The first and the last row of the list that are in sight.
    Int2 IndexesByVisibleElements() const { return _window; }

    /// Takes one row's view out of the list; the owner removes the row's data.
    Routine PushStack(int key);
    /// Takes over a new order of the rows, given by their keys. The caller has already put the rows' placeholders
    /// (carcasses) in order.
    void UpdateBySorted(const std::vector<int>& keys);

protected:
    virtual const ScrollSettings& Settings() const = 0;
    virtual int RowCount() const = 0;
    virtual int KeyAt(int row) const = 0;
    virtual void Bind(ScrollItemView& view, int row) = 0;
    virtual bool IsUpToDate(const ScrollItemView& view, int row) const = 0;
    virtual void ClearRows() = 0;

    virtual int IndexOfItemOnPreviousContentAnchorPosX() const;
    virtual int IndexOfItemOnPreviousContentAnchorPosY() const;
    /// Where the list's content has to stand to show the row to which the player is led.
    virtual Vec2 AnchorPosition() const;
    virtual Vec2 CalculateHorizontalDisableMargin() const;
    virtual Vec2 CalculateVerticalDisableMargin() const;

    /// False, and logged, when the list was never set up or still holds rows.
    bool CanFill() const;
    void InitCarcasses();
    Routine InitCarcassesProcess();
    /// Which animation the rows play when the list is filled.
    enum class Entrance { None, First, Later };
    /// Scrolls the list to the row to which the player is led, or else to its beginning or to where it stood, and gives
    /// every row its view.
    void Fill(int indexOfActiveItem, Entrance entrance, bool isZeroAnchored);
    void ShowChangedRows();
    void InsertView(int row);

    OrderedMap<int, Ref<ScrollItemView>> Items;  // by key, in the order of the rows

private:
    bool IsVertical() const { return Settings().ScrollType != ScrollType::Horizontal; }
    int Step() const { return _isGrid ? 2 : 1; }
    int ItemCount() const { return int(Items.Size()); }
    int AdditionalAnchorPos() const;
    RectTransform& Content() const { return *Settings().ScrollRect->Content(); }
    ScrollItemView* ViewAt(int row) const;

    int CarcassCount() const;
    void LayCarcass(int index);
    void InstantiateCarcass();
    void MoveCarcass(int from, int to);
    void IgnoreLayoutElement();
    void SetSparesIgnored(bool isIgnored);

    int GetInitIndex(int indexOfActiveItem, bool isZeroAnchored) const;
    void IndexesByVisibleElementsRecalculate();
    void CoverViewport();
    void InitializeItems(Entrance entrance);
    void ReleaseAll();
    ScrollItemView& PopStack(Object& carcass);
    ScrollItemView& InstantiateItem(Object& carcass) const;
    void Release(ScrollItemView& view);
    void ShowWindow();

    void ScrollRectOnValueChanged();
    float Lead(const Object& object) const;
    bool BehindLeftSide(int row) const;
    bool BehindRightSide(int row) const;
    void SetRowsActive(int first, bool value);

    std::vector<Ref<RectTransform>> _carcasses;
    std::vector<Ref<ScrollItemView>> _itemsStack;
    Int2 _itemSizeWithSpacing{1, 1}, _window{0, 0};
    Vec2 _inset{0, 0};  // the content's padding at the left and the top
    Vec2 _previousContentAnchorPos{0, 0}, _lastActiveContentAnchorPos{0, 0};
    float _disableMargin = 0;
    int _searchedIndex = -1, _displayedCount = 0, _initIndex = 0;
    bool _isGrid = false, _isConfigured = false;
};

template <class V>
void InsertAt(OrderedMap<int, V>& map, int position, int key, V value) {
    std::vector<std::pair<int, V>> pairs(std::make_move_iterator(map.begin()), std::make_move_iterator(map.end()));
    pairs.emplace(pairs.begin() + position, key, std::move(value));
    map.Clear();
    for (auto& pair : pairs) map[pair.first] = std::move(pair.second);
}
