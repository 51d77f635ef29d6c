#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/ref.h"
#include "gamedata/world_name.h"

/// Stored records by their full keys, as they stand in the store but in the clear: `ToJson` gives one object with a
/// record for each key, as the server wants them.
using SaveTexts = OrderedMap<std::string, JsonText>;

/// Base of everything that is saved: a record knows its key and its text, and asks to be stored when it changes. Derive
/// through `SaveRecord`:
///
///     class ShopSaveDataWorld : public SaveRecord<ShopSaveDataWorld> {
///     public:
///         void SetPurchases(int value) { Change(_purchases, value); }   // stored at the end of this frame
///         std::string GetSaveKey() const override { return _key; }
///         static void Describe(Fields<ShopSaveDataWorld>& f) { f("Purchases", &ShopSaveDataWorld::_purchases); }
///     private:
///         int _purchases = 0;
///         std::string _key = SaveKeys::World("ShopManager");  // the world in which it was made
///     };
class SaveObject : public Watched {
public:
    /// False for what does not belong to the city yet, or to somebody else's: it changes without being stored.
    bool IsSavable = true;
    /// Set for the items of a collection: their keys begin with it.
    std::string SaveCollectionPrefix;

    virtual std::string GetSaveKey() const = 0;
    void MarkSavable() { IsSavable = true; }

    std::string FullKey() const { return SaveCollectionPrefix + GetSaveKey(); }
    virtual std::string ToText() const = 0;

protected:
    SaveObject();
    // Copies are records of their own, which nobody has asked to store yet.
    SaveObject(const SaveObject& other)
        : Watched(other),
          IsSavable(other.IsSavable),
          SaveCollectionPrefix(other.SaveCollectionPrefix),
          _saveNumber(other._saveNumber) {}
    SaveObject& operator=(const SaveObject& other) {
        IsSavable = other.IsSavable;
        SaveCollectionPrefix = other.SaveCollectionPrefix;
        _saveNumber = other._saveNumber;
        return *this;
    }

    /// For setters: stores the record only when the value is another one.
    template <class V>
    void Change(V& field, std::type_identity_t<V> value) {
        if (field == value) return;
        field = std::move(value);
        SetDirty();
    }
    void SetDirty();

private:
    friend class SaveSystem;
    bool _isQueued = false;
    int _saveNumber;  // the save that it belongs to: see `SaveSystem::SaveNumber`
};

/// Lets a record write itself by its own field table. `Base` is for records that share more than `SaveObject`.
template <class T, std::derived_from<SaveObject> Base = SaveObject>
class SaveRecord : public Base {
public:
    using Base::Base;
    std::string ToText() const override { return ToJson(static_cast<const T&>(*this)); }
};

/// The scope of a record is written in its key: "ShopManager_Brannock" belongs to a world, "VipManager_User" to the
/// player in all worlds. `owner` is the manager's name.
namespace SaveKeys {

std::string User(std::string_view owner);
/// Of the world that is current at this moment.
std::string World(std::string_view owner);
std::string World(std::string_view owner, WorldName world);
/// The same record's key in each world; only the key itself when it does not end in a world.
std::vector<std::string> InAllWorlds(const std::string& key);

/// Everything else belongs to a world, or to the device.
inline bool IsUser(std::string_view key) {
    return key.find("_User") != key.npos;
}
inline bool IsOfWorld(std::string_view key, WorldName world) {
    return key.find(NameOf(world)) != key.npos;
}
bool IsOfAnyWorld(std::string_view key);

}  // namespace SaveKeys
