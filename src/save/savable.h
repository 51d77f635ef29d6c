#pragma once
#include "foundation/lifecycle/representative.h"
#include "save/save_object.h"

/// The part of `SaveSystem` that managers with records need; `save_system.h` is for code that exchanges whole saves.
namespace StoredRecords {

void WriteQueued();
/// Reads a stored record into a fresh one, which stays fresh when there is none that can be read.
void Read(const std::string& key, Slot into, void (*renew)(void*));
template <class T>
void Read(const std::string& key, T& into) {
    Read(key, Slot{&TypeOf<T>(), &into}, &Renew<T>);
}
/// Tries to read all stored records of a kind, in all worlds, to set damaged ones aside.
template <class T>
void Check() {
    for (const std::string& key : SaveKeys::InAllWorlds(T().GetSaveKey())) {
        T record;
        Read(key, record);
    }
}
void Write(const SaveObject& record);
SaveTexts TextsOf(const SaveObject& record);

}  // namespace StoredRecords

/// A manager whose records are saved. `ManagersCreator` calls `LoadData` right before `Load`.
///
/// Each such manager also has a `static void CheckRecords()`, which tries to read all its stored records with
/// `StoredRecords::Check`. It runs before the save goes to the server, when most managers are not made yet, so that no
/// unreadable record replaces the server's good copy. `SingleSavableRepresentative` brings `CheckRecords` along.
class ISavableV2 {
public:
    virtual ~ISavableV2() = default;
    virtual void LoadData() = 0;
    virtual void SaveData() = 0;
    /// True when the regular saving every few seconds includes this manager.
    virtual bool IsNeedSaveAuto() const = 0;
    virtual SaveTexts GetSaveDataForSync() const = 0;
};

/// Base of managers with one record:
///
///     class ShopManager : public SingleSavableRepresentative<ShopManager, ShopSaveDataWorld>, public IManager { ... };
template <class TManager, std::derived_from<SaveObject> TSaveData>
class SingleSavableRepresentative : public Representative<TManager>, public ISavableV2 {
public:
    static void CheckRecords() { StoredRecords::Check<TSaveData>(); }
    /// Reads the manager's record: the current world's, if each world has its own.
    void LoadData() override {
        StoredRecords::WriteQueued();
        SaveContainer = TSaveData{};
        StoredRecords::Read(SaveContainer.GetSaveKey(), SaveContainer);
    }
    void SaveData() override { StoredRecords::Write(SaveContainer); }
    bool IsNeedSaveAuto() const override { return true; }
    SaveTexts GetSaveDataForSync() const override { return StoredRecords::TextsOf(SaveContainer); }

protected:
    /// The manager's record: one object for the manager's whole life, whose content is replaced.
    TSaveData SaveContainer;
};
