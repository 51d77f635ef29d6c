#pragma once
#include <string>
#include <string_view>
#include <vector>

/// Takes care of stored records that cannot be read: each is logged once, kept aside, and never sent. Its manager finds
/// no record and begins with a default. The record's key is *wanted* until the exchange at a start of the game has
/// brought the server's copy, or has shown that there is none. Until then nothing under this key leaves the device, or
/// the default would replace the server's good copy. All of this is stored, so it outlives a game that is killed.
namespace UnreadableRecords {

/// Takes an unreadable record out of the save and keeps its text aside.
void SetAside(const std::string& key, std::string_view reason);
/// True when the item that a collection's list names is stored. A missing item is set aside like an unreadable one, or
/// the exchange would remove the server's copy.
bool HasItem(const std::string& key);
/// Only keeps a damaged text aside, when the record's owner has already repaired it.
void Keep(const std::string& key, std::string_view text);
bool IsKept(const std::string& key);

void Want(const std::string& key);
bool IsWanted(const std::string& key);
std::vector<std::string> Wanted();
/// Ends the wait for the server's copy: what the device has stored under the key counts from now on.
void StopWanting(const std::string& key);
/// Called when the server's copy has come. Also deletes the damaged text: while that is kept, the record counts as set
/// aside, and a new loss of it would go unnoticed.
void Forget(const std::string& key);

/// True for a key of the store under which `UnreadableRecords` keeps a damaged text or notes a wanted record.
bool IsOwnKey(std::string_view storeKey);

}  // namespace UnreadableRecords
