#pragma once
#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "save/save_object.h"

/// Stores the game's records. A record that has changed is written once, at the end of the frame, and everything of one
/// frame is one transaction of the store. What was written or deleted is remembered until the server has it.
class SaveSystem : public Current<SaveSystem> {
public:
    explicit SaveSystem(Event<>& frameEnding);
    ~SaveSystem();

    // ---- single records
    /// Queues the record for the end of the frame. Nothing happens to records that are not savable.
    static void SetDirty(::SaveObject& record);
    /// Stores the record now, as part of the coming syncs: for managers that save themselves regularly.
    static void SaveObject(const ::SaveObject& record);
    static void RemoveFromSave(::SaveObject& record);
    /// Reads a stored record into a fresh one. False, with a logged error, when there is none, or when it cannot be
    /// read: then `into` is fresh again, and `UnreadableRecords` takes care of the rest.
    template <class T>
    static bool LoadObject(const std::string& key, T& into) {
        return Load(key, Slot{&TypeOf<T>(), &into}, &Renew<T>);
    }
    static bool Load(const std::string& key, Slot into, void (*renew)(void*));
    /// The same for a record with a reader of its own, which throws `JsonError`.
    static bool LoadWith(const std::string& key, const std::function<void(const std::string& text)>& read);
    /// What is stored of the record, not what it holds now; empty when nothing is.
    static SaveTexts GetSaveData(const ::SaveObject& record);
    /// Writes what is queued: before the game pauses or ends, and before records are let go or read anew.
    static void WriteQueued();

    /// Stored texts in the clear.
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
    /// Records of the player and of his worlds as they are stored now.
    static Changed GetChangedDataForSync();
    static Deleted GetDeletedUnitsForSync();
    /// The server has what was last taken with the two calls above. What has changed since then stays.
    static void ClearChangedAndDeleteData();
    /// Makes a stored record part of the coming syncs until one succeeds.
    static void AddChanged(const std::string& key);
    /// The server may not have the record as it is stored now.
    static bool IsChanged(const std::string& key) { return Get()._changes.Contains(key); }

    // ---- another save
    /// The server's records take the place of all that is stored, or only of those with the same keys. It is one change
    /// of the store, so a game that dies now has the one save or the other. What is in memory belongs to the old save
    /// and is not written any more: whoever holds a record reads it anew.
    static void ReplaceAll(const SaveTexts& records);
    static void Overwrite(const SaveTexts& records);
    /// Grows with each of them. Records and lists keep the number with which they were made or read.
    static int SaveNumber() { return Exists() ? Get()._saveNumber : 0; }
    /// One of them has brought this record, in this run of the game.
    static bool IsFromServer(const std::string& key) { return Get()._fromServer.contains(key); }
    /// Of the device and not of the player: it stays, and no server hears of it.
    static bool IsOfDevice(std::string_view key);

    // ---- collections
    /// The keys of a list's items. A damaged list is made anew from the items that are stored, so it costs none of
    /// them.
    static std::vector<std::string> ReadKeys(const std::string& list);
    /// The keys of all stored lists, each with the player's before the worlds'.
    static std::vector<std::string> GetSaveCollections();
    /// The same with the keys of all items behind each list.
    static std::vector<std::string> GetSaveCollectionsKeys();

    /// The world whose records are in use: the one visited last until another one is set.
    static WorldName CurrentWorld();
    static void SetCurrentWorld(WorldName world);

private:
    struct Change {
        bool isDeleted = false;
        bool isSent = false;  // as it is now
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
