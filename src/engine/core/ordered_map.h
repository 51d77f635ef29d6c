#pragma once
#include <functional>
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

/// A map that keeps the order in which keys were added, as saved records and messages need it. Looking up is fast,
/// removing costs as much as the map is long.
template <class K, class V>
class OrderedMap {
public:
    using Item = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Item> items) {
        for (const Item& item : items) (*this)[item.first] = item.second;
    }

    V& operator[](const K& key) {
        if (V* found = Find(key)) return *found;
        if (!_index.empty()) _index.emplace(key, _items.size());
        return _items.emplace_back(key, V{}).second;
    }
    V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    const V* Find(const K& key) const {
        const std::size_t at = PositionOf(key);
        return at < _items.size() ? &_items[at].second : nullptr;
    }
    bool Contains(const K& key) const { return Find(key); }
    V Get(const K& key, V otherwise = {}) const {
        const V* found = Find(key);
        return found ? *found : otherwise;
    }
    bool Remove(const K& key) {
        const std::size_t at = PositionOf(key);
        if (at >= _items.size()) return false;
        _items.erase(_items.begin() + std::ptrdiff_t(at));
        _index.clear();
        return true;
    }
    void Clear() {
        _items.clear();
        _index.clear();
    }

    std::size_t Size() const { return _items.size(); }
    bool IsEmpty() const { return _items.empty(); }
    /// The items' values may be changed, but not their keys.
    auto begin() { return _items.begin(); }
    auto end() { return _items.end(); }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }
    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._items == b._items; }

private:
    static constexpr std::size_t SmallSize = 12;  // up to here a walk through the items beats an index

    std::size_t PositionOf(const K& key) const {
        if (_items.size() > SmallSize) {
            Index();
            const auto found = _index.find(key);
            return found == _index.end() ? _items.size() : found->second;
        }
        std::size_t at = 0;
        while (at < _items.size() && !(_items[at].first == key)) ++at;
        return at;
    }
    void Index() const {
        if (!_index.empty()) return;
        for (std::size_t i = 0; i < _items.size(); ++i) _index.emplace(_items[i].first, i);
    }

    std::vector<Item> _items;
    mutable std::unordered_map<K, std::size_t> _index;  // empty until a larger map is first searched
};
