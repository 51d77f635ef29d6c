/*
 * Registers the travel map's components by type and gives scripts three commands for the map. Two
 * are actions, to open the map and to set its tutorial step; the third is a question that reports
 * the camera. All of them go through the static `TransitionMapController`, so nothing is kept here
 * between calls.
 */
#include "activities/travel/travel_start.h"

#include "activities/travel/delivery_path_pointer.h"
#include "activities/travel/transition_map.h"
#include "activities/travel/transition_map_world_tile.h"
#include "engine/app/operations.h"
#include "tutorial/tutorial_map_state.h"
#include "ui/progression/transition_map_window.h"

namespace {
void OpenTravelMap(const Words& words) {
    WorldName world = WorldName::Undefined;
    // Without a word the map opens for `Undefined`.
    if (words.Has(0)) FromJson(Json(words.Text(0)), world);
    TransitionMapController::ActivateMap(world, TransitionMapMode::BaseMode);
}

/// Describes the travel map's camera. Its place is counted from the middle of the map.
Json TravelMapView() {
    const CameraControlBase* control = TransitionMapController::CameraControl();
    // No camera control is taken to mean a closed map; the answer then lacks `x`, `y` and `size`.
    if (!control) return {{"isOpen", false}};
    const Vec2 place = control->GetCamera()->GetObject().Position();
    return {{"isOpen", true}, {"x", place.x}, {"y", place.y}, {"size", control->OrthographicSize()}};
}
}  // namespace

void StartTravelMap() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<TransitionMap>();
    types.Register<TransitionMapWorldTile>();
    types.Register<DeliveryPathPointer>();
    types.Register<RepeatedSprite>();
    types.Register<TransitionMapWindow>();
    types.Register<TransitionMapBannerPanel>();

    Operations& operations = Operations::Get();
    operations.AddAction("open-map [WORLD]", OpenTravelMap);
    operations.AddAction("map-step STEP", [](const Words& words) {
        TransitionMapController::SetTutorialState(TutorialMapState(words.Int(0)));
    });
    operations.AddQuestion("travel-map", TravelMapView);
}
