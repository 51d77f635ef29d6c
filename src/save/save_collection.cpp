/*
 * Keeps the keys in order, with a set beside them for lookup, and stores the list when an item
 * joins or leaves.
 */
#include "save/save_collection.h"
#include "save/save_system.h"

#include <cassert>

SaveCollection::SaveCollection(std::string collectionSaveKey)
    : _collectionSaveKey(std::move(collectionSaveKey)), _allKeys(SaveSystem::ReadKeys(_collectionSaveKey)) {
    if (!SaveSystem::Has(_collectionSaveKey)) SaveKeys();
    _known.insert(_allKeys.begin(), _allKeys.end());
}

void SaveCollection::RegisterObject(SaveObject& item) {
    // The prefix comes before `SetDirty`, whose listeners may already ask for the full key.
    item.SaveCollectionPrefix = _collectionSaveKey + "_";
    SaveSystem::SetDirty(item);
    if (!_known.insert(item.GetSaveKey()).second) return;
    _allKeys.push_back(item.GetSaveKey());
    SaveKeys();
}

void SaveCollection::RemoveObject(SaveObject& item) {
    const std::string key = item.GetSaveKey();
    if (!_known.contains(key)) return;
    RemoveKey(key);
    SaveSystem::RemoveFromSave(item);
    SaveKeys();
}

void SaveCollection::RemoveKey(const std::string& key) {
    // Erases every occurrence, since `ReadKeys` can return a list that names an item twice.
    if (_known.erase(key)) std::erase(_allKeys, key);
}

void SaveCollection::SaveKeys() const {
    assert(!_collectionSaveKey.empty() && "Collection save key not assign");
    const std::string keys = ToJson(_allKeys);
    // A list made for an earlier save must not overwrite the current one's.
    if (_saveNumber != SaveSystem::SaveNumber() || GetSavedKeys() == keys) return;
    SaveSystem::WriteText(_collectionSaveKey, keys);
    SaveSystem::AddChanged(_collectionSaveKey);
}
