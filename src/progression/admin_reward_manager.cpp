#include "progression/admin_reward_manager.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"

namespace {

/// Materials come as amounts by sid, buildings as a list of their records.
std::vector<ScriptableIntInt> GiftsIn(const MergedData& data) {
    std::vector<ScriptableIntInt> gifts;
    if (data.Manager == "StockManager") {
        OrderedMap<int, int> amounts;
        FromJson(data.Container, amounts);
        for (const auto& [sid, amount] : amounts)
            if (amount > 0) gifts.push_back({sid, amount});
    } else if (data.Manager == "UnitsManager") {
        for (const Json& unit : ParseJson(data.Container)) {
            int sid = 0;
            FromJson(unit.at("sId"), sid);
            gifts.push_back({sid, 1});
        }
    }
    return gifts;
}

}  // namespace

void AdminRewardSaveData::Add(WorldName world, const std::vector<ScriptableIntInt>& rewards) {
    auto found = std::ranges::find(_rewardsData, world, &RewardData::worldName);
    if (found == _rewardsData.end()) found = _rewardsData.insert(found, {world, {}});
    found->rewards.insert(found->rewards.end(), rewards.begin(), rewards.end());
    SetDirty();
}

void AdminRewardManager::AddDataFoReward(const std::vector<MergedData>& data) {
    for (const MergedData& merged : data) {
        const WorldName world = merged.World == WorldName::Undefined ? SaveSystem::CurrentWorld() : merged.World;
        try {
            if (const auto gifts = GiftsIn(merged); !gifts.empty()) Instance()->SaveContainer.Add(world, gifts);
        } catch (const std::exception& e) {
            Log::Error("a present cannot be read: {}", e.what());  // the player has it all the same
        }
    }
}
