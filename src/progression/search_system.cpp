#include "progression/search_system.h"

#include <algorithm>

#include "activities/transition_map_controller.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/texts.h"
#include "gamedata/progression/quest_data_model.h"
#include "progression/search/search_services.h"
#include "progression/search_action_helper.h"
#include "ui/framework/windows/window_manager_helper.h"

namespace {
bool Search(const SearchParams& goal) {
    TransitionMapController::CloseMap();  // what is found lies in the city
    SearchSystem::OnSearch().Raise();
    return TrySearchWithService(goal);
}

void SearchOrExplain(const SearchParams& goal, const std::string& textKey) {
    if (Search(goal)) return;
    WindowManagerHelper::OpenTitleDescriptionDialog(textKey.empty() ? "" : PointerHelper::LoadLocale(textKey), {});
}
}  // namespace

void SearchSystem::SearchByQuest(const QuestDataItem& quest, const MissionData& mission) {
    SearchParams goal{.EventType = mission.Event,
                      .Ids = mission.MapIds,
                      .Crafting = mission.Crafting,
                      .Annex = mission.Annex,
                      .OnlyInWorlds = quest.Worlds,
                      .WorldName = mission.Land,
                      .Count = mission.Amount,
                      .Level = mission.Level};
    for (const std::vector<int>* sids : {&mission.MapSids, &mission.Target})
        for (const int sid : *sids)
            if (!std::ranges::count(goal.Storage, sid)) goal.Storage.push_back(sid);
    SearchOrExplain(goal, mission.Description);
}

void SearchSystem::SearchByPurchasing(int materialSid) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(materialSid);
    SearchOrExplain({.EventType = EventType::AddToStock, .Storage = {materialSid}},
                    material ? material->Description : "");
}

void SearchSystem::SearchByInfrastructureRequirement(const InfrastructureRequirement& requirement) {
    SearchOrExplain({.EventType = EventType::ReadyUpgrade,
                     .Storage = SearchActionHelper::WithRelatedKinds({requirement.Sid}),
                     .Count = requirement.Count,
                     .Level = requirement.Level},
                    "flash:1587975420");
}

void SearchSystem::SearchByMissionHouseEntity(int scoutSid) {
    Search({.EventType = EventType::FinishMissionHouse, .Ids = {scoutSid}});
}
