/*
 * Swaps the city for the map of all worlds and back. Opening creates the map, turns the main
 * camera off and queues the window that belongs to the mode; closing takes the same steps back.
 * `FrozenCity` is shown with the outgoing camera before each switch and hidden after it. Whether
 * the map is open is told by `_transitionMap` alone, which the other calls ask through `Map`.
 */
#include "activities/transition_map_controller.h"

#include "activities/port_manager.h"
#include "activities/travel/transition_map.h"
#include "engine/scene/template.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/world_name.h"
#include "interaction/interaction_system.h"
#include "tutorial/tutorial_manager.h"
#include "ui/facilities/dialogs/crowded_warehouse_window.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/frozen_city.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/dismiss_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/transition_map_window.h"

TransitionMap* TransitionMapController::Map() {
    return Existing() ? Existing()->_transitionMap.Get() : nullptr;
}

void TransitionMapController::ActivateMap(WorldName selectedWorld, TransitionMapMode mode) {
    constexpr Vec2 FarFromTheCity{-200, -200};
    // A call while the map is open is dropped whole, with its world and mode.
    if (IsEnable()) return;
    PointerHelper::LoadSprite("map_sea", AtlasPackingTag::UI);  // loads the bundle with all of the map's sprites
    auto* map = Templates::Get().Create<TransitionMap>(SceneNavigator::Instance().TransitionMapPrefab);
    if (!map) return;
    // From here on `IsEnable` is true, so the map can already be reached while it initializes.
    Instance()._transitionMap = map;
    UISystem::FrozenCity()->Show(*InteractionSystem::CameraControl().GetCamera());
    InteractionSystem::SetMainCameraActive(false);
    map->GetObject().SetPosition(FarFromTheCity);
    map->Initialize(mode);
    UISystem::FrozenCity()->Hide();

    // `FriendsVisitMode` matches neither branch and queues no window.
    if (mode == TransitionMapMode::BaseMode) {
        TransitionMapWindow::Params params;
        params.OnWindowInitialize = [selectedWorld] {
            // Asks for the map anew, since it may have been closed while the window waited in the
            // queue.
            if (Map() && selectedWorld != WorldName::Undefined) Map()->MarkTileAsSelected(selectedWorld);
        };
        WindowManager::AddQueue<TransitionMapWindow>(WindowPriority::High, std::move(params));
    } else if (mode == TransitionMapMode::DeliveryMode) {
        WindowManager::AddQueue<PortMapWindow>(WindowPriority::High);
        if (PortManager::Service().IsFullyFunctional()) TutorialManager::TryStartTimeline("PortTutor");
    }
}

void TransitionMapController::DisableMap() {
    TransitionMap* map = Map();
    if (!map) return;
    // Cleared first, so a nested call finds no map and cannot take it down twice.
    Instance()._transitionMap = nullptr;
    // Needs the map's camera, so it must come before the map is cleaned up and destroyed.
    UISystem::FrozenCity()->Show(*map->CameraControl->GetCamera());
    map->CleanUp();
    map->GetObject().SetActive(false);
    map->GetObject().Destroy();
    InteractionSystem::SetMainCameraActive(true);
    UISystem::FrozenCity()->Hide();
}

void TransitionMapController::CloseMap() {
    if (!IsEnable()) return;
    DismissWindow<CrowdedWarehouseWindow>();  // the price in it is for the cargo as it was
    DismissWindow<TransitionMapWindow>();
    DismissWindow<PortMapWindow>();
    // Does nothing if dismissing a window has already closed the map.
    DisableMap();
}

CameraControlBase* TransitionMapController::CameraControl() {
    return Map() ? Map()->CameraControl.get() : nullptr;
}

void TransitionMapController::ReleaseCamera() {
    if (!IsEnable()) return;
    CameraControl()->SetMovementType(CameraMovementType::Default);
    CameraControl()->SetIsScaleBlock(false);
}

void TransitionMapController::InitDelivaryPath() {
    if (Map()) Map()->InitDeliveryPaths();
}
void TransitionMapController::DeselectCurrentTile() {
    if (Map()) Map()->DeselectCurrentTile();
}

// `SetTutorialState` ignores its callback: the travel map only shows a tutorial's step, which the tutorial itself ends.
void TransitionMapController::SetTutorialState(TutorialMapState state, const std::function<void()>&) {
    if (Map()) Map()->SetTutorialState(state);
}
void TransitionMapController::SetTutorialState(TutorialPortState state, const std::function<void()>&) {
    if (Map()) Map()->SetTutorialState(state);
}
