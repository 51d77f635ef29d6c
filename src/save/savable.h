#pragma once
#include "foundation/lifecycle/representative.h"
#include "save/save_object.h"

/// What managers with records need of the `SaveSystem`. Its own header is for those who exchange whole saves.
namespace StoredRecords {

void WriteQueued();
/// Leaves a fresh record as it is when none is stored, or when that one cannot be read.
void Read(const std::string& key, Slot into, void (*renew)(void*));
template <class T>
void Read(const std::string& key, T& into) {
    Read(key, Slot{&TypeOf<T>(), &into}, &Renew<T>);
}
/// Tries all records of a kind, of all worlds.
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

/// A manager whose records are saved. The creator of managers calls `LoadData` right before `Load`.
///
/// Each also has a `static void CheckRecords()`, which tries all its stored records, of all worlds, with
/// `StoredRecords::Check`. It runs before the save goes to the server, when most managers are not made yet, so that
/// what cannot be read does not replace the server's good copy. `SingleSavableRepresentative` brings it along.
class ISavableV2 {
public:
    virtual ~ISavableV2() = default;
    virtual void LoadData() = 0;
    virtual void SaveData() = 0;
    /// Whether the regular saving every few seconds takes part.
    virtual bool IsNeedSaveAuto() const = 0;
    virtual SaveTexts GetSaveDataForSync() const = 0;
};

/// A manager with one record:
///
///     class ShopManager : public SingleSavableRepresentative<ShopManager, ShopSaveDataWorld>, public IManager { ... };
template <class TManager, std::derived_from<SaveObject> TSaveData>
class SingleSavableRepresentative : public Representative<TManager>, public ISavableV2 {
public:
    static void CheckRecords() { StoredRecords::Check<TSaveData>(); }
    /// A record of a world is read from the world that is current now.
    void LoadData() override {
        StoredRecords::WriteQueued();
        SaveContainer = TSaveData{};
        StoredRecords::Read(SaveContainer.GetSaveKey(), SaveContainer);
    }
    void SaveData() override { StoredRecords::Write(SaveContainer); }
    bool IsNeedSaveAuto() const override { return true; }
    SaveTexts GetSaveDataForSync() const override { return StoredRecords::TextsOf(SaveContainer); }

protected:
    /// The same object for the manager's whole life; only its content is replaced.
    TSaveData SaveContainer;
};
