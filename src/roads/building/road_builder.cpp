#include "roads/building/road_builder.h"

#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "interaction/interaction_system.h"
#include "roads/building/road_builder_spawn_service.h"
#include "roads/tiles/road_config_data.h"
#include "shop/shop_manager.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"

void RoadBuilder::Describe(Fields<RoadBuilder>& f) {
    f.Base<Component>();
    f("startFlag", &RoadBuilder::_startFlag);
    f("endFlag", &RoadBuilder::_endFlag);
    f("dirtyConnectionDetail", &RoadBuilder::_dirtyConnectionDetail);
}

void RoadBuilder::OnCreate() {
    _service.Flags.SetTemplates(_startFlag, _endFlag);
}

// ---- what the edit mode asks for

void RoadBuilder::Activate(int sid) {
    CutSceneManager::ShowCutScenes(false);
    RaycastSystem::Instance().SetRaycastState(RaycastState::RoadBuilderManagerActive);
    SelectRoad(sid);
}

void RoadBuilder::ConfirmFinal() {
    Service().BuildRoad(RoadBuilderService::Payer::Tool);
    Disable();
}

void RoadBuilder::Confirm() {
    if (RoadToAddCount() == 0 || !ShopManager::CostDictionary()) return;
    const auto build = [] {
        Service().BuildRoad(RoadBuilderService::Payer::Shop);
        Disable();
    };
    ShopManager::PurchasingCheckAvailabilityForMaterials(build, Cancel);
}

void RoadBuilder::ClearRoadToAdd() {
    Service().DeleteRoadsToAdd();
}

void RoadBuilder::ClearDeletePool() {
    ClearRoadToAdd();
    DeleteService().ClearDeletePool();
}

void RoadBuilder::Cancel() {
    ClearRoadToAdd();
    Instance().Leave();
}

void RoadBuilder::Unload() {
    if (!Scene::Get().FindComponent<RoadBuilder>()) return;
    Service().Unload();
    DeleteService().DeleteModeActive = false;
    Instance().Leave();
}

void RoadBuilder::Leave() {
    if (_isDragHaveBegun) InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
    EndDrag();
    _isRoadBuilderActive = false;
    _deleteService.ClearDeletePool();
    Disable();
    RaycastSystem::Instance().SetRaycastState(RaycastState::PickUpManagerActive);
}

UnitBase* RoadBuilder::SetNewRoad(Int2 position) {
    return RoadBuilderSpawnService::Spawn(int(RoadType::WithoutCross), position, RoadToAddCount());
}

// ---- the finger

void RoadBuilder::MouseDown() {
    if (!_service.MouseDownedInfrastructureUnit) return;
    if (_deleteService.DeleteModeActive) {
        _isRoadBuilderActive = _isDragHaveBegun = true;
        _deleteService.DragStart(*_service.MouseDownedInfrastructureUnit);
    } else {
        _holdCheck = Start(CheckHold());
    }
}

/// A finger that sweeps over a road wants to move the view.
Routine RoadBuilder::CheckHold() {
    constexpr float HoldSeconds = 0.05f, MostPixels = 60;
    const Vec2 pressedAt = InteractionSystem::Input().Position();
    for (float held = 0; held < HoldSeconds; held += Clock::Get().FrameTime()) {
        if (glm::distance(pressedAt, InteractionSystem::Input().Position()) > MostPixels) co_return;
        co_await NextFrame();
    }
    _isRoadBuilderActive = _isDragHaveBegun = true;
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Boundary);
    _service.StartRoadCanBeStart();
}

void RoadBuilder::OnUpdate() {
    if (!_isDragHaveBegun || !InteractionSystem::Input().IsPressed()) return;
    const Vec2 finger = InteractionSystem::CameraControl().ScreenToWorldPoint(InteractionSystem::Input().Position());
    _deleteService.DeleteModeActive ? _deleteService.UpdatesRoadForDelete(finger) : _service.CheckDragSides(finger);
}

void RoadBuilder::MouseUp() {
    EndDrag();
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
}

void RoadBuilder::EndDrag() {
    _isDragHaveBegun = false;
    _holdCheck.Stop();
}
