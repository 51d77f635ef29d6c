/*
 * Turns presses, drags and the edit mode's commands into calls on two services: one lays new
 * tiles, the other marks tiles for deletion. MouseDown relies on SetUpClickedUnit having chosen
 * the pressed tile; it starts a deleting drag at once, but a laying drag only after CheckHold.
 * While a drag runs, OnUpdate sends points along the finger's way to one of the services,
 * depending on the delete mode. Lifting the finger ends the drag but keeps tiles and marks, which
 * then wait to be confirmed, deleted or cancelled.
 */
#include "roads/building/road_builder.h"

#include <glm/geometric.hpp>

#include "engine/input/input.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "roads/building/road_builder_spawn_service.h"
#include "roads/tiles/road_config_data.h"
#include "roads/tiles/road_replace.h"
#include "shop/shop_manager.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"

namespace {
Vec2 FingerInWorld(Vec2 finger) {
    return InteractionSystem::CameraControl().ScreenToWorldPoint(finger);
}
}  // namespace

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

// When the payment fails, BuildRoad keeps the tiles, the flags and the road's end. Disable here
// only forgets the pressed tile, so the player can confirm again.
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
    // The shop takes the payment, so `build` must not charge a second time. A refusal runs Cancel,
    // which also leaves the road tool.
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
    // Leave does not touch the delete mode, so it is reset here.
    DeleteService().DeleteModeActive = false;
    Instance().Leave();
}

void RoadBuilder::Leave() {
    // This must come before EndDrag, which clears the flag tested here.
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
    _tilesBefore = RoadToAddCount();
    _fingerBefore = FingerInWorld(InteractionSystem::Input().Position());
    // DragStart only decides between marking and unmarking. The pressed tile itself is handled by
    // OnUpdate, even if the finger does not move.
    if (_deleteService.DeleteModeActive) {
        _isRoadBuilderActive = _isDragHaveBegun = true;
        _deleteService.DragStart(*_service.MouseDownedInfrastructureUnit);
    } else {
        _holdCheck = Start(CheckHold());
    }
}

/// Begins to lay a road where the finger rests for a moment: a finger that sweeps over a road moves the view.
Routine RoadBuilder::CheckHold() {
    constexpr double HoldSeconds = 0.05;
    for (;; co_await NextFrame()) {
        const Touch* finger = InteractionSystem::Input().First();
        if (!finger) co_return;
        if (finger->RestSeconds() >= HoldSeconds) break;
        // Ends the check for good: this press lays nothing, and only the next MouseDown starts a
        // new check.
        if (finger->Reach > Input::Get().NearWay) co_return;
    }
    _isRoadBuilderActive = _isDragHaveBegun = true;
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Boundary);
    _service.StartRoadCanBeStart();
}

/// Follows the finger tile by tile: a quick one passes several tiles between two frames.
void RoadBuilder::OnUpdate() {
    if (!_isDragHaveBegun || !InteractionSystem::Input().IsPressed()) return;
    const Vec2 from = _fingerBefore, to = FingerInWorld(InteractionSystem::Input().Position());
    const float tile = glm::length(VectorExtension::toWorldDimension(Int2(RoadReplace::TileSize, 0)));
    // Steps are shorter than half a tile, because one call of Follow lays at most one tile. A way
    // of 2.25 tiles holds 4.5 halves, which gives 1 + 4 = 5 steps of 0.45 tiles. A resting finger
    // gives one step, so the division below is never by zero.
    const int steps = 1 + int(glm::distance(from, to) / (tile / 2));
    for (int i = 1; i <= steps; ++i) Follow(from + (to - from) * (float(i) / float(steps)));
    _fingerBefore = to;
    if (_deleteService.DeleteModeActive) return;
    // At the edge of the screen the view goes on with the road, but not out to sea where no road can follow.
    InteractionSystem::CameraControl().SetMovementType(_service.Reaches(to) ? CameraMovementType::Boundary
                                                                            : CameraMovementType::Block);
}

void RoadBuilder::Follow(Vec2 finger) {
    _deleteService.DeleteModeActive ? _deleteService.UpdatesRoadForDelete(finger) : _service.CheckDragSides(finger);
}

void RoadBuilder::MouseUp() {
    EndDrag();
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
}

void RoadBuilder::MouseCancel(bool isTakenAway) {
    // If the drag began with 3 new tiles and there are 5 now, the last 2 go. Marks made by a
    // deleting drag stay.
    if (isTakenAway && _isDragHaveBegun && !_deleteService.DeleteModeActive) _service.TakeBackTo(_tilesBefore);
    MouseUp();
}

void RoadBuilder::EndDrag() {
    _isDragHaveBegun = false;
    _holdCheck.Stop();
}
