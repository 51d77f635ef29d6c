#include "progression/progression_start.h"

#include <nlohmann/json.hpp>

#include "activities/annex_manager.h"
#include "engine/app/operations.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "progression/daily_reward_manager.h"
#include "progression/quests/quest_operations.h"

namespace {

/// The states and saved records of one kind of time-limited things, such as the annexes (side goals), by their ids.
template <class TState>
Json StatesOf(const IntervalService<TState>& family) {
    Json states = Json::object();
    for (const TState& window : family.States()) {
        Json& answer = states[std::to_string(window.OriginData.Id)] = Json::parse(ToJson(window.SaveData));
        answer["state"] = NameOf(window.State());
    }
    return states;
}

Json Bonuses() {
    using D = DailyRewardManager;
    return {{"daily", {{"day", D::DayCounter()}, {"claimed", D::WasGetDailyBonus()}}},
            {"time", {{"day", D::TimeBonusDay()}, {"taken", D::TimeBonusReward()}, {"left", D::GetTimeBonusTime()}}},
            {"start", {{"day", D::StartBonusDayCounter()}, {"collected", D::StartBonusCollected()}}}};
}

}  // namespace

void StartProgression() {
    StartQuestOperations();
    Operations& operations = Operations::Get();
    operations.AddAction("gifts quiet|shown", [](const Words& words) {
        Doorkeeper::Get().Set({Unasked::Gift, Unasked::Quest}, words.Text(0) == "shown");
    });
    operations.AddAction("day-back", DailyRewardManager::SetLastDailyOneDayBack);
    operations.AddAction("play-for SECONDS", [](const Words& words) { DailyRewardManager::AddPlayTime(words.Int(0)); });
    operations.AddAction("claim-daily", DailyRewardManager::GetDailyReward);
    operations.AddQuestion("bonuses", Bonuses);

    operations.AddQuestion("time-windows", [] { return Json{{"annexes", StatesOf(AnnexManager::Annexes())}}; });
}
