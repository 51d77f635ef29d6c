/*
 * Stores a gift under two keys, the shared list and its own record, and refuses an id found under
 * either.
 */
#include "save/received_gifts.h"

#include <algorithm>

#include "save/save_system.h"

bool ReceivedGifts::Add(const std::string& id) {
    const std::string list = SaveKeys::User("ReceivedGifts"), record = list + "_" + id;
    std::vector<std::string> ids = SaveSystem::ReadKeys(list);
    if (SaveSystem::Has(record) || std::ranges::count(ids, id) > 0) return false;
    ids.push_back(id);
    for (const auto& [key, text] : {std::pair(list, ToJson(ids)), std::pair(record, std::string("{}"))}) {
        // `WriteText` alone would not queue the text for the server.
        SaveSystem::WriteText(key, text);
        SaveSystem::AddChanged(key);
    }
    return true;
}
