/*
 * Turns the list of changes in a server's answer into `MergedData` entries and holds them until
 * `OnWorldLoaded` hands them on. Entries of several answers pile up in `_mergedData`, and the
 * first load after them empties it.
 */
#include "save/sync/save_merge_service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "progression/admin_reward_manager.h"
#include "progression/quest_manager.h"

void SaveMergeService::DeserializeChangedField(const std::string& changed) {
    if (changed.empty()) return;
    const Json tree = ParseJson(changed);
    if (!tree.is_object()) return;
    const auto part = tree.contains("userData") ? tree.find("userData") : tree.find("worldData");
    if (part == tree.end() || part->empty()) return;
    Log::Info("Changed by the server: {}", changed);
    try {
        // Gathered apart first, so that an exception at a later entry leaves `_mergedData` as it
        // was.
        std::vector<MergedData> merged;
        for (const auto& [operation, records] : part->items()) {
            for (const auto& [key, content] : records.items()) {
                if (!content.is_structured()) throw JsonError(key + " is no change");
                if (content.empty()) continue;
                const Json& container = content.is_array() ? content : content.begin().value();
                // `StockManager_Brannock` gives the manager `StockManager` and takes the world
                // from `Brannock`. An ending that names no world gives `Undefined`.
                merged.push_back({operation, key.substr(0, key.find('_')), container.dump(),
                                  FromName<WorldName>(key.substr(key.rfind('_') + 1)).value_or(WorldName::Undefined)});
            }
        }
        _mergedData.insert(_mergedData.end(), merged.begin(), merged.end());
    } catch (const Json::exception& e) {
        throw JsonError(e.what());
    }
}

void SaveMergeService::OnWorldLoaded() {
    const auto quests = std::ranges::find(_mergedData, "QuestManager", &MergedData::Manager);
    if (quests != _mergedData.end()) QuestManager::QuestChanged(*quests);
    // Has to come after `QuestChanged`, which gets a reference into the list that is emptied here.
    AdminRewardManager::AddDataFoReward(std::exchange(_mergedData, {}));
    AdminRewardManager::GetRewardForCurrentWorld();
}
