/*
 * Keeps its notes in the same store as the records themselves, under the record's key with a
 * prefix: one for the damaged text, one for the wish for the server's copy. `SetAside` can write
 * both, `StopWanting` ends only the wish, and `Forget` removes both.
 */
#include "save/unreadable_records.h"

#include "engine/core/log.h"
#include "engine/store/store.h"
#include "save/save_system.h"

namespace {
// These are part of stored keys, such as `Wanted:StockManager_User`: with other prefixes, notes
// already on a device would no longer be found.
const std::string KeptPrefix = "Unreadable:", WishPrefix = "Wanted:";
}

void UnreadableRecords::SetAside(const std::string& key, std::string_view reason) {
    Log::Error("{} cannot be read and is kept aside: {}", key, reason);
    Store& store = Store::Get();
    // The text has to be copied before the record is deleted, or there would be nothing left to
    // keep.
    Keep(key, store.GetText(key));
    store.Delete(key);
    // A damaged record from the server is not asked for again, as the server would only send the same.
    if (!SaveSystem::IsOfDevice(key) && !SaveSystem::IsFromServer(key)) Want(key);
}

bool UnreadableRecords::HasItem(const std::string& key) {
    if (SaveSystem::Has(key)) return true;
    // An item already kept aside is not set aside again, as that would log it at every call and
    // overwrite the kept text.
    if (!IsKept(key)) SetAside(key, "its list names it, but it is gone");
    return false;
}

void UnreadableRecords::Keep(const std::string& key, std::string_view text) {
    Store::Get().SetText(KeptPrefix + key, text);
}
bool UnreadableRecords::IsKept(const std::string& key) {
    return Store::Get().Has(KeptPrefix + key);
}

void UnreadableRecords::Want(const std::string& key) {
    // The number has no meaning: `IsWanted` only looks whether the key exists.
    Store::Get().SetInt(WishPrefix + key, 1);
}
bool UnreadableRecords::IsWanted(const std::string& key) {
    return Store::Get().Has(WishPrefix + key);
}
std::vector<std::string> UnreadableRecords::Wanted() {
    std::vector<std::string> keys;
    for (const std::string& key : Store::Get().Keys())
        if (key.starts_with(WishPrefix)) keys.push_back(key.substr(WishPrefix.size()));
    return keys;
}
void UnreadableRecords::StopWanting(const std::string& key) {
    Store::Get().Delete(WishPrefix + key);
}
void UnreadableRecords::Forget(const std::string& key) {
    StopWanting(key);
    Store::Get().Delete(KeptPrefix + key);
}

bool UnreadableRecords::IsOwnKey(std::string_view storeKey) {
    return storeKey.starts_with(KeptPrefix) || storeKey.starts_with(WishPrefix);
}
