#pragma once
#include <string>
#include <string_view>
#include <vector>

/// What becomes of a stored record that cannot be read, whoever owns it: it is logged once, kept aside, and never sent.
/// Its owner finds no record and begins with his default. The key is *wanted* until the exchange of a start has brought
/// the server's copy, or has shown that there is none; so long, nothing under it leaves the device, or the default
/// would take the good copy's place. All of this is stored, and outlives a kill.
namespace UnreadableRecords {

/// Takes the record out of the save.
void SetAside(const std::string& key, std::string_view reason);
/// Whether the item that a list names is there. One that is gone is set aside too, or the exchange would remove the
/// server's copy of it.
bool HasItem(const std::string& key);
/// Only keeps the text: for what its owner has mended by himself.
void Keep(const std::string& key, std::string_view text);
bool IsKept(const std::string& key);

void Want(const std::string& key);
bool IsWanted(const std::string& key);
std::vector<std::string> Wanted();
/// What is stored under the key counts from now on.
void StopWanting(const std::string& key);
/// The server's copy has come. The kept text goes too, or a later loss of the record would pass for the old one.
void Forget(const std::string& key);

/// Whether a key of the store is one of those under which the texts and the wishes are kept.
bool IsOwnKey(std::string_view storeKey);

}  // namespace UnreadableRecords
