#include "progression/admin_reward_manager.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/scene/scene_navigator.h"
#include "save/save_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"

namespace {

/// Reads the presents from a part of the save that the server has changed: materials as amounts by sid, buildings as a
/// list of records.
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

bool IsUnknownPresent(const ScriptableIntInt& gift) {
    if (FirstWithId(AdminDataHelper::GetModel()->All(), &CommonGameData::sId, gift.Key)) return false;
    Log::Error("a present has the unknown sid {}", gift.Key);
    return true;
}

/// Shows the presents from the game's makers, after the window that may welcome a returning player. The presents'
/// window is queued whatever pop-up is open or waits, because the record has forgotten them by now.
Routine ShowPresents(OrderedMap<int, int> presents) {
    co_await EndOfFrame();
    WindowManager::AddQueue<PopupWindow>(WindowPriority::High, ThanksPanelParams(std::move(presents)));
}

}  // namespace

void AdminRewardSaveData::Add(WorldName world, const std::vector<ScriptableIntInt>& rewards) {
    auto found = std::ranges::find(_rewardsData, world, &RewardData::worldName);
    if (found == _rewardsData.end()) found = _rewardsData.insert(found, {world, {}});
    found->rewards.insert(found->rewards.end(), rewards.begin(), rewards.end());
    SetDirty();
}

std::vector<ScriptableIntInt> AdminRewardSaveData::Take(WorldName world) {
    const auto found = std::ranges::find(_rewardsData, world, &RewardData::worldName);
    if (found == _rewardsData.end()) return {};
    std::vector<ScriptableIntInt> rewards = std::move(found->rewards);
    _rewardsData.erase(found);
    SetDirty();
    return rewards;
}

Routine AdminRewardManager::Load(GameState) {
    Initialize(this);
    PlayState::OnWorldLoaded().Subscribe(this, GetRewardForCurrentWorld);
    co_return;
}

void AdminRewardManager::GetRewardForCurrentWorld() {
    if (PlayState::CurrentGameState() == GameState::LoadFriendWorld) return;
    std::vector<ScriptableIntInt> gifts = Instance()->SaveContainer.Take(SaveSystem::CurrentWorld());
    std::erase_if(gifts, IsUnknownPresent);
    if (gifts.empty()) return;
    SceneNavigator::StartCoroutine(ShowPresents(ScriptableListHelper::ToDictionarySafe(gifts)));
    EventListener::OnDataUpdate(AdministrationRewardEventData(EventType::GetAdministrationReward, gifts, 0));
}

void AdminRewardManager::AddDataFoReward(const std::vector<MergedData>& data) {
    for (const MergedData& merged : data) {
        const WorldName world = merged.World == WorldName::Undefined ? SaveSystem::CurrentWorld() : merged.World;
        try {
            if (const auto gifts = GiftsIn(merged); !gifts.empty()) Instance()->SaveContainer.Add(world, gifts);
        } catch (const std::exception& e) {
            Log::Error("a present cannot be read: {}", e.what());  // the player has the present all the same
        }
    }
}
