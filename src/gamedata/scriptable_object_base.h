#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/assets/assets.h"

/// The id of an item in a design data model: its sid or another number, or for a few models a text. An empty id names
/// nothing. Small enough to be passed in registers, since the game looks up items all the time.
class ItemId {
public:
    ItemId() = default;
    ItemId(int id) : _number(id), _kind(Kind::Number) {}
    template <class E>
    requires std::is_enum_v<E> ItemId(E id) : ItemId(int(id)) {}
    ItemId(std::string_view id) : _text(id.data()), _number(int(id.size())), _kind(Kind::Text) {}
    ItemId(const std::string& id) : ItemId(std::string_view(id)) {}
    ItemId(const char* id) : ItemId(std::string_view(id)) {}

    /// Returns the id as an `int` or a `std::string_view`; no value when it is of the other kind.
    template <class T>
    std::optional<T> As() const {
        if constexpr (std::is_same_v<T, int>)
            return _kind == Kind::Number ? std::optional(_number) : std::nullopt;
        else
            return _kind == Kind::Text ? std::optional(T(_text, std::size_t(_number))) : std::nullopt;
    }
    friend bool operator==(ItemId a, ItemId b) {
        if (a._kind != b._kind || a._kind == Kind::None) return false;
        return a._kind == Kind::Number ? a._number == b._number : a.As<std::string_view>() == b.As<std::string_view>();
    }

private:
    enum class Kind : std::uint8_t { None, Number, Text };
    const char* _text = nullptr;
    int _number = 0;  // for a text, its length
    Kind _kind = Kind::None;
};

template <class TItem>
class IScriptableItem {
public:
    virtual ~IScriptableItem() = default;
    virtual const TItem* GetItem(ItemId id = {}) const = 0;
};

/// Base of all design data models, for code that does not know their records: import, tools, the reading of files.
class DesignModel : public Asset {
public:
    /// Reads the model's records from JSON. Throws `JsonError`.
    void Read(std::string_view json) { ReadJson(json, Records()); }
    std::string Text() {
        JsonWriter out;
        Records().type->Write(out, Records().target, 0);
        return out.Take();
    }
    /// Returns one item of the model as JSON; "null" when there is none.
    virtual std::string ItemText(ItemId id) const = 0;

    virtual Slot Records() = 0;
    virtual const FieldTable& Table() const = 0;  // the fields of the records
};

/// Base of the design data models: a collection of records in one file. `GetItem` answers a single record for any id;
/// models with a list override it, mostly by deriving from `ListModel`. Indexes are built in `OnLoad`.
template <class TCollection, class TItem>
class ScriptableObjectBase : public DesignModel, public IScriptableItem<TItem> {
public:
    using Item = TItem;

    const TItem* GetItem(ItemId = {}) const override {
        if constexpr (std::is_convertible_v<const TCollection*, const TItem*>)
            return &_collection;
        else
            return nullptr;
    }
    std::string ItemText(ItemId id) const override {
        const TItem* item = GetItem(id);
        return item ? ToJson(*item) : "null";
    }
    Slot Records() override { return {&TypeOf<TCollection>(), &_collection, 0, nullptr}; }
    const FieldTable& Table() const override { return TableOf<TCollection>(); }

protected:
    TCollection _collection;
};

/// A class of design data models.
struct DesignModelType {
    std::string Name;
    std::unique_ptr<DesignModel> (*Make)();

    template <class T>
    static DesignModelType Of() {
        return {std::string(component_detail::NameOfClass<T>()),
                []() -> std::unique_ptr<DesignModel> { return std::make_unique<T>(); }};
    }
    /// Registers this class of models, so that files with such models can be read.
    void Register(Assets& assets) const {
        assets.Register(Name, [make = Make](const std::string&, std::string_view content) -> std::unique_ptr<Asset> {
            auto model = make();
            model->Read(content);
            return model;
        });
    }
};
template <class... T>
std::vector<DesignModelType> DesignModelTypes() {
    return {DesignModelType::Of<T>()...};
}
template <class T>
void RegisterModel(Assets& assets) {
    DesignModelType::Of<T>().Register(assets);
}

/// Returns the first item whose `field` is `id`; null when there is none.
template <class T, class Id, class Owner>
const T* FirstWithId(const std::vector<T>& items, Id Owner::*field, ItemId id) {
    for (const T& item : items)
        if (ItemId(item.*field) == id) return &item;
    return nullptr;
}
