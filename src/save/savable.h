#pragma once
#include "foundation/lifecycle/representative.h"
#include "save/save_system.h"

/// A manager whose records are saved. The creator of managers calls `LoadData` right before `Load`.
///
/// Each also has a `static void CheckRecords()`, which tries all its stored records, of all worlds, with
/// `SaveSystem::Check`. It runs before the save goes to the server, when most managers are not made yet, so that what
/// cannot be read does not replace the server's good copy. `SingleSavableRepresentative` brings it along.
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
    static void CheckRecords() { SaveSystem::Check<TSaveData>(); }
    /// A record of a world is read from the world that is current now.
    void LoadData() override {
        SaveSystem::WriteQueued();
        SaveContainer = TSaveData{};
        const std::string key = SaveContainer.GetSaveKey();
        if (SaveSystem::Has(key)) SaveSystem::LoadObject(key, SaveContainer);
    }
    void SaveData() override { SaveSystem::SaveObject(SaveContainer); }
    bool IsNeedSaveAuto() const override { return true; }
    SaveTexts GetSaveDataForSync() const override { return SaveSystem::GetSaveData(SaveContainer); }

protected:
    /// The same object for the manager's whole life; only its content is replaced.
    TSaveData SaveContainer;
};
