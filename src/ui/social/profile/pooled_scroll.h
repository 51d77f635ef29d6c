#pragma once
#include <vector>

#include "engine/ui/controls/scroll_view.h"
#include "ui/framework/lists/item_pool.h"

/// A short list in a scroll view whose items are used again: the numbers of a profile, the choices of a picker. An item
/// has `Initialize(Params)`, whose `What()` tells it from the others.
template <class Item>
class PooledScroll {
public:
    void Initialize(const std::vector<typename Item::Params>& itemDatas) {
        _items.ReturnAll();
        for (const auto& data : itemDatas) _items.Take(data.What()).Initialize(data);
        _scrollRect->IsElastic = !itemDatas.empty();
        _scrollRect->Content()->SetAnchoredPosition({0, 0});
        _isInitialized = true;
    }
    void CleanUp() {
        _items.ReturnAll();
        _isInitialized = false;
    }
    bool IsInitialized() const { return _isInitialized; }
    std::span<const Ref<Item>> Items() const { return _items.InUse(); }

    static void Describe(Fields<PooledScroll>& f) {
        f("scrollRect", &PooledScroll::_scrollRect);
        f("items", &PooledScroll::_items);
    }

private:
    Ref<ScrollView> _scrollRect;
    ItemPool<Item> _items;
    bool _isInitialized = false;
};
