#pragma once
#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "save/save_object.h"

/// Stores the game's records. All changes of a frame are written at its end, in one transaction of the store, and
/// remembered until the server has them.
class SaveSystem : public Current<SaveSystem> {
public:
    explicit SaveSystem(Event<>& frameEnding);
    ~SaveSystem();

    // ---- single records
    /// Queues a record to be stored at the end of the frame, if it is savable.
    static void SetDirty(::SaveObject& record);
    /// Stores a record now, as part of the coming syncs: for managers that save themselves regularly.
    static void SaveObject(const ::SaveObject& record);
    static void RemoveFromSave(::SaveObject& record);
    /// Reads a stored record into a fresh one. False, and logged, when there is none, or none that can be read: then
    /// `into` is fresh again, and `UnreadableRecords` takes care of the stored text.
    template <class T>
    static bool LoadObject(const std::string& key, T& into) {
        return Load(key, Slot{&TypeOf<T>(), &into}, &Renew<T>);
    }
    static bool Load(const std::string& key, Slot into, void (*renew)(void*));
    /// Loads a stored record with a reader of its own, which throws `JsonError` for an unreadable text.
    static bool LoadWith(const std::string& key, const std::function<void(const std::string& text)>& read);
    /// A record's stored text, not what it holds in memory now; empty when nothing is stored.
    static SaveTexts GetSaveData(const ::SaveObject& record);
    /// Writes the queued records now: before the game pauses or ends, and before records are let go or read anew.
    static void WriteQueued();

    /// `Has`, `ReadText` and `WriteText` work with stored texts by their keys, in the clear even where the store holds
    /// them disguised.
    static bool Has(std::string_view key);
    static std::string ReadText(std::string_view key);
    static void WriteText(std::string_view key, std::string_view text);

    // ---- what the server does not have yet
    struct Changed {
        SaveTexts WorldSave, UserSave;
        static void Describe(auto& f) {
            f("WorldSave", &Changed::WorldSave);
            f("UserSave", &Changed::UserSave);
        }
    };
    struct Deleted {
        std::vector<std::string> WorldSave, UserSave;
        static void Describe(auto& f) {
            f("WorldSave", &Deleted::WorldSave);
            f("UserSave", &Deleted::UserSave);
        }
    };
    /// The changed records of the player and of the worlds, as they are stored now.
    static Changed GetChangedDataForSync();
    static Deleted GetDeletedUnitsForSync();
    /// Called when the server has got what `GetChangedDataForSync` and `GetDeletedUnitsForSync` returned last. Later
    /// changes stay for the next sync.
    static void ClearChangedAndDeleteData();
    /// Makes a stored record part of the coming syncs until one succeeds.
    static void AddChanged(const std::string& key);
    /// True while the server may not have the record as it is stored now.
    static bool IsChanged(const std::string& key) { return Get()._changes.Contains(key); }

    // ---- another save
    /// Puts the server's records in place of all that is stored, or (`Overwrite`) only of those with the same keys.
    /// This is one change of the store: a game that is killed meanwhile has either the old save or the new one. Records
    /// in memory belong to the old save and are no longer written: code that holds a record reads it anew.
    static void ReplaceAll(const SaveTexts& records);
    static void Overwrite(const SaveTexts& records);
    /// The number of the current save, which grows with each `ReplaceAll` and `Overwrite`. Records and lists keep the
    /// number of the save to which they belong.
    static int SaveNumber() { return Exists() ? Get()._saveNumber : 0; }
    /// True when `ReplaceAll` or `Overwrite` has brought this record in this run of the game.
    static bool IsFromServer(const std::string& key) { return Get()._fromServer.contains(key); }
    /// True for a record of the device, not of the player: a new save leaves it alone, and the server never gets it.
    static bool IsOfDevice(std::string_view key);

    // ---- collections
    /// The keys of the records in a collection (many records of one kind), from its stored list. A damaged list is made
    /// anew from the stored records, so none of them is lost.
    static std::vector<std::string> ReadKeys(const std::string& list);
    /// The keys of all collections' stored lists of records; of each kind, the player's list comes before the worlds'.
    static std::vector<std::string> GetSaveCollections();
    /// The keys of all collections' stored lists, each followed by the keys of its records.
    static std::vector<std::string> GetSaveCollectionsKeys();

    /// The world whose records are in use: the one visited last until another one is set.
    static WorldName CurrentWorld();
    static void SetCurrentWorld(WorldName world);

private:
    struct Change {
        bool isDeleted = false;
        bool isSent = false;  // true when the record was sent as it is now
    };
    static bool CanWrite(const ::SaveObject& record);
    void BeginNewSave();
    template <class Take>
    void TakeForSync(bool deleted, Take take);

    Event<>& _frameEnding;
    Subscription _frameEnd;
    std::vector<Ref<::SaveObject>> _queue;
    OrderedMap<std::string, Change> _changes;
    std::set<std::string> _fromServer;
    std::optional<WorldName> _currentWorld;
    int _saveNumber = 0;
};
