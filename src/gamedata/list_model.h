#pragma once
#include <unordered_map>

#include "gamedata/scriptable_object_base.h"

namespace list_model_detail {

template <class Pointer>
struct Member;
template <class C, class V>
struct Member<V C::*> {
    using Class = C;
    using Value = V;
};
template <auto Pointer>
using ClassOf = typename Member<decltype(Pointer)>::Class;
template <auto Pointer>
using ValueOf = typename Member<decltype(Pointer)>::Value;

}  // namespace list_model_detail

/// A design data model that finds its items by their id in a hash table. Of several items with one id, the first
/// counts.
///
///     class PlantDataModel final : public ListModel<&PlantCollection::Items, &PlantItem::sId> {};
template <auto ListField, auto IdField, class TCollection = list_model_detail::ClassOf<ListField>,
          class TItem = typename list_model_detail::ValueOf<ListField>::value_type>
class ListModel : public ScriptableObjectBase<TCollection, TItem> {
public:
    const TItem* GetItem(ItemId id = {}) const override {
        const std::optional<Key> key = id.As<Key>();
        const auto found = key ? _index.find(*key) : _index.end();
        return found == _index.end() ? nullptr : found->second;
    }

protected:
    const std::vector<TItem>& Items() const { return this->_collection.*ListField; }
    void OnLoad() override {
        for (const TItem& item : Items()) _index.try_emplace(Key(item.*IdField), &item);
    }

private:
    using Value = list_model_detail::ValueOf<IdField>;
    using Key = std::conditional_t<std::is_same_v<Value, std::string>, std::string_view, int>;

    std::unordered_map<Key, const TItem*> _index;
};
