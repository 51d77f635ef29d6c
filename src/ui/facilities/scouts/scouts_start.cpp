/*
 * Makes the component types of the scouts' windows known and adds a question about a single scout.
 * StartScouts has to run before anything looks these types up or asks the question.
 */
#include "ui/facilities/scouts/scouts_start.h"

#include <nlohmann/json.hpp>

#include "activities/mission_house_manager.h"
#include "engine/app/operations.h"
#include "ui/facilities/scouts/mission_house_card.h"
#include "ui/facilities/scouts/mission_house_info_panel.h"
#include "ui/facilities/scouts/mission_house_require_field.h"
#include "ui/facilities/scouts/mission_house_window.h"
#include "ui/facilities/scouts/scout_info_window.h"
#include "ui/facilities/scouts/scout_looks.h"

namespace {
Json ScoutOfCamp(const Words& words) {
    // Indexed by the number of the ScoutState, so the words must stay in the order of its values.
    constexpr const char* States[] = {"home", "out", "back"};
    const MissionHouseScoutsService& scouts = MissionHouseManager::MissionHouseScoutsService();
    const ScoutKey key{words.Int(0), words.Int(1)};
    // The pairs become a JSON object with the state's word and the seconds left.
    return {{"state", States[int(scouts.StateOf(key))]}, {"left", scouts.SecondsLeft(key)}};
}
}  // namespace

void StartScouts() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<MissionHouseWindow>();
    types.Register<MissionHouseCard>();
    types.Register<MissionHouseInfoPanel>();
    types.Register<MissionHouseRequireField>();
    types.Register<MissionHouseRewardField>();
    types.Register<ScoutInfoWindow>();
    types.Register<ScoutLooks>();
    types.Register<ScoutDecor>();
    Operations::Get().AddQuestion("scout CAMP INDEX", ScoutOfCamp);
}
