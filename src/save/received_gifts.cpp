#include "save/received_gifts.h"

#include <algorithm>

#include "save/save_system.h"

bool ReceivedGifts::Add(const std::string& id) {
    const std::string list = SaveKeys::User("ReceivedGifts");
    std::vector<std::string> ids = SaveSystem::ReadKeys(list);
    if (std::ranges::count(ids, id) > 0) return false;
    ids.push_back(id);
    SaveSystem::WriteText(list, ToJson(ids));
    SaveSystem::AddChanged(list);
    return true;
}
