/*
 * Turns the requests behind "Find" buttons into one `SearchParams` goal and hands it to the search
 * services. `Search` closes the map, raises `OnSearch` and then passes on whether a service
 * succeeded. Searches for quests of this world, materials and required buildings go through
 * `SearchOrExplain`, which opens a dialog when that fails. Those for a quest of another world or
 * for a scout call `Search` directly, so a failure there shows no dialog.
 */
#include "progression/search_system.h"

#include <algorithm>

#include "activities/transition_map_controller.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/texts.h"
#include "gamedata/progression/quest_data_model.h"
#include "progression/quests/quest_state_data.h"
#include "progression/search/search_services.h"
#include "progression/search/towns.h"
#include "progression/search_action_helper.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/units_manager.h"

namespace {
bool Search(const SearchParams& goal) {
    TransitionMapController::CloseMap();  // what is found lies in the city
    SearchSystem::OnSearch().Raise();
    return TrySearchWithService(goal);
}

// The first id in `goal.Storage` that some town has decides the text, so the order of that list
// matters. Empty when no id leads to a town.
std::string TextAboutOtherTown(const SearchParams& goal) {
    for (const int sid : goal.Storage)
        if (const WorldName town = Towns::ThatHas(sid); town != WorldName::Undefined)
            return Replace(
                Replace(PointerHelper::LoadLocale("search:other_town"), "%name", PointerHelper::LoadTitle(sid)),
                "%town", Towns::TitleOf(town));
    return "";
}

// A hint about another town takes precedence over `textKey`, which is looked up only when that
// hint is empty.
void SearchOrExplain(const SearchParams& goal, const std::string& textKey) {
    if (Search(goal)) return;
    std::string text = TextAboutOtherTown(goal);
    if (text.empty() && !textKey.empty()) text = PointerHelper::LoadLocale(textKey);
    WindowManagerHelper::OpenTitleDescriptionDialog(text, {});
}
}  // namespace

void SearchSystem::SearchByQuest(const QuestDataItem& quest, const MissionData& mission, int done) {
    if (!QuestStateData::IsOfCurrentWorld(quest)) {
        Search({.EventType = EventType::VisitLand, .WorldName = WorldName(quest.Worlds.front())});
        return;
    }
    // `Missing` never falls below 1: with an amount of 5 and 3 done it is 2, with 5 done it is
    // still 1.
    SearchParams goal{.EventType = mission.Event,
                      .Ids = mission.MapIds,
                      .Crafting = mission.Crafting,
                      .Annex = mission.Annex,
                      .WorldName = mission.Land,
                      .Count = mission.Amount,
                      .Level = mission.Level,
                      .Missing = std::max(1, mission.Amount - done)};
    // Joins both lists without repeats, `MapSids` first.
    for (const std::vector<int>* sids : {&mission.MapSids, &mission.Target})
        for (const int sid : *sids)
            if (!std::ranges::count(goal.Storage, sid)) goal.Storage.push_back(sid);
    SearchOrExplain(goal, mission.Description);
}

void SearchSystem::SearchByPurchasing(int materialSid) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(materialSid);
    // Without design data for the material the key is empty, and no text is looked up for it.
    SearchOrExplain({.EventType = EventType::AddToStock, .Storage = {materialSid}},
                    material ? material->Description : "");
}

void SearchSystem::SearchByInfrastructureRequirement(const InfrastructureRequirement& requirement) {
    // Only buildings of the required kind itself count here, though the search also covers related
    // kinds. If 3 are required and 1 has the level, 2 are missing.
    const auto isMet = [&](const UnitBase* unit) { return unit->UnitData.Level() >= requirement.Level; };
    const auto has = std::ranges::count_if(UnitsManager::GetMany.BySid(requirement.Sid), isMet);
    SearchOrExplain({.EventType = EventType::ReadyUpgrade,
                     .Storage = SearchActionHelper::WithRelatedKinds({requirement.Sid}),
                     .Count = requirement.Count,
                     .Level = requirement.Level,
                     .Missing = std::max(1, requirement.Count - int(has))},
                    "flash:1587975420");
}

void SearchSystem::SearchByMissionHouseEntity(int scoutSid) {
    Search({.EventType = EventType::FinishMissionHouse, .Ids = {scoutSid}});
}
