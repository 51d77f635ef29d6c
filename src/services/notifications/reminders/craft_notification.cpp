/*
 * Keeps a list of long crafts and turns it into one reminder for the moment when the last of them
 * ends. Follow and Forget hold the list to one entry per unit and world. Schedule takes back the
 * reminder it set before, then sets a new one if the list is long enough.
 */
#include "services/notifications/reminders/craft_notification.h"

#include <algorithm>

#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/crafting_data_model.h"
#include "server/time/unix_time.h"
#include "world/world_manager.h"

void CraftNotification::Follow(int unitId, int formulaId) {
    Forget(unitId);  // a building works on one recipe at a time
    const CraftingDataItem* recipe = PointerHelper::LoadData<CraftingDataModel>(formulaId);
    if (!recipe) return Log::Warning("no reminder for the unknown recipe {}", formulaId);
    // The unit's earlier entry is gone by now, so a short craft also ends the tracking of the one
    // before it.
    if (recipe->CraftingTime < ShortestCraft) return;
    _allActiveCrafts.push_back({unitId, WorldManager::CurrentWorldName(), UnixTime::NowTime() + recipe->CraftingTime});
}

void CraftNotification::Forget(int unitId) {
    std::erase_if(_allActiveCrafts, [=](const ActiveCraftParams& craft) {
        // Unit numbers are compared within the current world, so a unit with the same number
        // elsewhere keeps its entry.
        return craft.UnitId == unitId && craft.World == WorldManager::CurrentWorldName();
    });
}

void CraftNotification::Schedule() {
    if (_notificationId) NotificationPlatform::Notifications().Cancel(*_notificationId);
    if (_allActiveCrafts.size() < FewestCrafts) return;
    // Ends at 1000, 4000, 2500 and 3000 give one reminder, for 4000.
    const ActiveCraftParams last = std::ranges::max(_allActiveCrafts, {}, &ActiveCraftParams::CraftEndTime);
    _notificationId = _reminders.SendAt(_kind, last.CraftEndTime);
}
