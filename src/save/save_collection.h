#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "save/save_system.h"

/// Many records of one kind, each stored on its own, and a stored list of their keys. The records belong to whoever
/// registers them.
class SaveCollection {
public:
    /// Reads the collection's stored list of keys, or stores an empty one if there is none.
    explicit SaveCollection(std::string collectionSaveKey);

    const std::string& CollectionSaveKey() const { return _collectionSaveKey; }
    /// The keys of all items, in the order of their registration.
    const std::vector<std::string>& CollectionKeys() const { return _allKeys; }

    void RegisterObject(SaveObject& item);
    /// Takes an item off the list and deletes its record.
    void RemoveObject(SaveObject& item);
    /// Takes a key off the list in memory, without writing anything.
    void RemoveKey(const std::string& key);

    void SaveKeys() const;
    /// The stored list of keys as JSON; empty when there is none.
    std::string GetSavedKeys() const { return SaveSystem::ReadText(_collectionSaveKey); }

private:
    std::string _collectionSaveKey;
    int _saveNumber = SaveSystem::SaveNumber();  // the save that this list belongs to
    std::vector<std::string> _allKeys;
    std::unordered_set<std::string> _known;
};
