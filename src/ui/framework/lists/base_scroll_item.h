#pragma once
#include "engine/core/log.h"
#include "ui/framework/lists/scroll_list.h"
#include "ui/framework/windows/purpose.h"

/// The view of a list's row. The row's record is a `TData`, whose `What()` tells what the row is about (`Purpose`).
template <class TData>
class IScrollItem : public ScrollItemView {
public:
    virtual void InitialInitialize(const TData& data) = 0;
};

/// The settings of a long list, with the functions by which its owner hands over the rows. These get the tab whose rows
/// are shown and the index of the row to scroll to. The owner's collection of rows must live until the list's next
/// `CleanUp`, which empties it.
template <class TType, class TData>
struct ScrollParams : ScrollSettings {
    using Rows = OrderedMap<int, TData>;
    std::function<Rows&(TType, int)> DataCollectionByType;
    /// Hands the rows to the given callback, possibly after some frames. Used by `InitializeProcess`.
    std::function<Routine(TType, int, std::function<void(Rows&)>)> GettingCollectionProcess;
};

/// A scroll list for windows with many rows or cards, such as the shop:
///
///     class ShopList : public BaseScrollItem<ShopCard, ShopOffer, ShopTab> {};
///
///     list.ScrollParams.ItemOriginal = "parts/shop_card"; ...; list.InitializeByDefault();     // once
///     list.CleanUp(); list.Initialize(tab, -1, isFirstFill, true);                             // for every tab
template <class TItem, class TData, class TType>
class BaseScrollItem : public ScrollList {
public:
    using Rows = OrderedMap<int, TData>;
    ::ScrollParams<TType, TData> ScrollParams;

    /// Fills the emptied list. `indexOfActiveItem` is the position of a row to show, or -1: then the list stands at its
    /// start when `isZeroAnchored`, else where it stood. `isInit` marks a window's first fill.
    void Initialize(TType tabType, int indexOfActiveItem, bool isInit, bool isZeroAnchored) {
        if (!CanFill()) return;
        _rows = &ScrollParams.DataCollectionByType(tabType, indexOfActiveItem);
        InitCarcasses();
        Fill(indexOfActiveItem, isInit ? Entrance::First : Entrance::Later, isZeroAnchored);
    }
    /// Reads the rows anew, and shows them where the list stands. A view whose `bool Shows(const TData&) const` is true
    /// is left alone.
    void Refresh(TType tabType) {
        _rows = &ScrollParams.DataCollectionByType(tabType, -1);
        ShowChangedRows();
    }
    /// Fills the list as `Initialize` does, but over several frames, so that the game does not stall.
    Routine InitializeProcess(TType tabType, int indexOfActiveItem, bool isInit, bool isZeroAnchored) {
        if (!CanFill()) co_return;
        const std::function<void(Rows&)> take = [this](Rows& rows) { _rows = &rows; };
        co_await ScrollParams.GettingCollectionProcess(tabType, indexOfActiveItem, take);
        co_await InitCarcassesProcess();
        if (CanFill()) Fill(indexOfActiveItem, isInit ? Entrance::First : Entrance::Later, isZeroAnchored);
    }

    /// Puts a row into the filled list, and into the owner's collection of rows.
    void AddByIndex(TData data, int index, int key) {
        if (!_rows || index < 0 || index > std::min(RowCount(), int(Items.Size())))
            return Log::Error("list {}: no row can be put in at {}", GetObject().Name, index);
        if (_rows->Contains(key) || Items.Contains(key))
            return Log::Error("list {}: has a row with the key {} already", GetObject().Name, key);
        InsertAt(*_rows, index, key, std::move(data));
        InsertView(index);
    }

    /// The view of the row with this key; null when there is none.
    TItem* GetItem(int key) const { return static_cast<TItem*>(Items.Get(key).Get()); }
    std::vector<TItem*> GetItems() const {
        std::vector<TItem*> views;
        for (const auto& item : Items) views.push_back(static_cast<TItem*>(item.second.Get()));
        return views;
    }

private:
    const ScrollSettings& Settings() const final { return ScrollParams; }
    int RowCount() const final { return _rows ? int(_rows->Size()) : 0; }
    int KeyAt(int row) const final { return _rows->begin()[row].first; }
    void Bind(ScrollItemView& view, int row) final {
        const TData& data = _rows->begin()[row].second;
        if constexpr (std::is_class_v<TData>)
            Purpose::Say(view.GetObject(), data.What());
        else
            Purpose::Say(view.GetObject(), data);
        dynamic_cast<TItem&>(view).InitialInitialize(data);
    }
    bool IsUpToDate(const ScrollItemView& view, int row) const final {
        if constexpr (requires(const TItem& item, const TData& data) { item.Shows(data); })
            return dynamic_cast<const TItem&>(view).Shows(_rows->begin()[row].second);
        return false;
    }
    void ClearRows() final {
        if (Rows* rows = std::exchange(_rows, nullptr)) rows->Clear();
    }

    Rows* _rows = nullptr;
};
