#pragma once
#include <algorithm>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "engine/ui/rect_transform.h"
#include "ui/framework/windows/purpose.h"

/// The rows or cards of a panel: as many are made from a template as are shown at once, and they are used again. The
/// panel's template names the items' template and parent: `"items": { "template": "parts/row", "parent": "#rows" }`
template <class T>
class ItemPool {
public:
    /// Shows one more item after all others. `what`: ids that tell the item from all others in the list (`Purpose`).
    /// Throws when the template has no `T`.
    template <class... Parts>
    T& Take(const Parts&... what) {
        if (_count == _items.size()) {
            T* item = Templates::Get().Create<T>(_template, _parent.Get());
            if (!item) throw std::runtime_error("no item can be made of the template " + _template);
            _items.emplace_back(item);
        }
        T& item = *_items[_count++];
        Purpose::Say(item.GetObject(), what...);
        item.GetObject().SetActive(true);
        return item;
    }
    /// Returns the item that is shown at this place, to be filled anew; a place behind the last item gets a new one.
    /// `what`: the ids of what it shows from now on.
    template <class... Parts>
    T& TakeAgain(std::size_t place, const Parts&... what) {
        if (place >= _count) return Take(what...);
        Purpose::Say(_items[place]->GetObject(), what...);
        return *_items[place];
    }
    /// Hides one item; the others close up.
    void Return(T& item) {
        const auto end = _items.begin() + std::ptrdiff_t(_count), at = std::find(_items.begin(), end, &item);
        if (at == end) return;
        std::rotate(at, at + 1, _items.end());
        --_count;
        item.GetObject().SetActive(false);
        item.GetObject().SetLast();
    }
    void ReturnAll() {
        for (const Ref<T>& item : InUse()) item->GetObject().SetActive(false);
        _count = 0;
    }
    /// The shown items, in their order on the screen.
    std::span<const Ref<T>> InUse() const { return {_items.data(), _count}; }
    /// Sorts the shown items; items that are equal keep their order.
    template <class Less>
    void Sort(Less less) {
        const auto isBefore = [&](const Ref<T>& a, const Ref<T>& b) { return less(*a, *b); };
        if (std::ranges::is_sorted(InUse(), isBefore)) return;
        std::stable_sort(_items.begin(), _items.begin() + std::ptrdiff_t(_count), isBefore);
        for (std::size_t i = 0; i < _count; ++i) _items[i]->GetObject().SetSiblingIndex(int(i));
        if (RectTransform* area = RectTransform::Of(*_parent)) area->MarkForLayout();
    }
    Object& Parent() const { return *_parent; }

    static void Describe(Fields<ItemPool>& f) {
        f("template", &ItemPool::_template);
        f("parent", &ItemPool::_parent);
    }

private:
    std::string _template;
    Ref<Object> _parent;
    std::vector<Ref<T>> _items;
    std::size_t _count = 0;
};
