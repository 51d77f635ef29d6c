#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/ref.h"
#include "gamedata/world_name.h"

/// The JSON texts of saved records by their full keys; the device's store holds the texts disguised. `ToJson` makes one
/// object of them with a record for each key, as the server wants it.
using SaveTexts = OrderedMap<std::string, JsonText>;

/// Base of everything that is saved: a record knows its key and text, and asks to be stored when it changes. Derive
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
    /// False for a record that is not part of the player's city yet, or part of somebody else's: its changes are not
    /// stored.
    bool IsSavable = true;
    /// What the full key of a collection's item begins with; empty for all other records.
    std::string SaveCollectionPrefix;

    virtual std::string GetSaveKey() const = 0;
    void MarkSavable() { IsSavable = true; }

    std::string FullKey() const { return SaveCollectionPrefix + GetSaveKey(); }
    virtual std::string ToText() const = 0;

protected:
    SaveObject();
    // Copies everything but the request to store the record: nobody has asked to store the copy yet.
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

    /// Sets a field, and stores the record only if the value has changed.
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
    int _saveNumber;  // the save that this record belongs to: see `SaveSystem::SaveNumber`
};

/// Lets a record write itself by its own field table. `Base` is for records that share more than `SaveObject`.
template <class T, std::derived_from<SaveObject> Base = SaveObject>
class SaveRecord : public Base {
public:
    using Base::Base;
    std::string ToText() const override { return ToJson(static_cast<const T&>(*this)); }
};

/// A record's key names its scope: "ShopManager_Brannock" belongs to a world, "VipManager_User" to the player in all
/// worlds. `owner` is the manager's name.
namespace SaveKeys {

std::string User(std::string_view owner);
/// The key of a manager's record in the current world.
std::string World(std::string_view owner);
std::string World(std::string_view owner, WorldName world);
/// The keys of a record in each world; only `key` itself if it does not end in a world's name.
std::vector<std::string> InAllWorlds(const std::string& key);

/// True for a record of the player in all worlds; all others belong to a world, or to the device.
inline bool IsUser(std::string_view key) {
    return key.find("_User") != key.npos;
}
inline bool IsOfWorld(std::string_view key, WorldName world) {
    return key.find(NameOf(world)) != key.npos;
}
bool IsOfAnyWorld(std::string_view key);

}  // namespace SaveKeys
