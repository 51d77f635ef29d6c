/*
 * Registers the component types of the road map and a question that reports its progress as JSON.
 * The report is built from the mission states, grouped by stage, so a stage without any state does
 * not appear in it.
 */
#include "ui/progression/road_map/road_map_start.h"

#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "foundation/lookups/design_data.h"
#include "progression/road_map_manager.h"
#include "ui/progression/road_map/road_map_mission_popup.h"
#include "ui/progression/road_map/road_map_panel.h"
#include "ui/progression/road_map/road_map_window.h"
#include "ui/progression/road_map/road_map_world_panel.h"

namespace {

Json RoadMapProgress() {
    const RoadMapService& service = RoadMapManager::RoadMapService();
    const auto* model = PointerHelper::LoadModel<RoadMapDataModel>();
    Json stages = Json::object();
    for (const RoadMapStateData& state : service.States()) {
        const RoadMapMission& mission = state.OriginData;
        // Indexing creates a null entry for a stage met for the first time. The null check then
        // fills it once, and later missions of the stage only add to its list.
        Json& stage = stages[std::to_string(mission.StageId)];
        if (stage.is_null())
            stage = {{"done", service.IsStageDone(*model->GetStage(mission.StageId))}, {"reached", Json::array()}};
        if (state.IsReached()) stage["reached"].push_back(mission.Id);
    }
    return {{"shines", service.IsNeedShowShineIcon}, {"stages", stages}};
}

}  // namespace

void StartRoadMap() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<RoadMapWindow>();
    types.Register<RoadMapPanel>();
    types.Register<RoadMapChapter>();
    types.Register<RoadMapWorldPanel>();
    types.Register<RoadMapStageElement>();
    types.Register<RoadMapMissionPopup>();
    types.Register<RoadMapMissionHandle>();

    // Passes the function itself and not its result, so nothing is read from the road map during
    // registration.
    Operations::Get().AddQuestion("road-map", RoadMapProgress);
}
