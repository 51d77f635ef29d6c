/*
 * Runs the map of all worlds while it is open: its tiles, camera, delivery paths and touches.
 * `Initialize` gives the tiles a service that suits the mode and subscribes to input and events,
 * and `CleanUp` has to end those subscriptions before the object is destroyed. Selections by
 * touch, by the controller and by tutorials all pass through `SelectWorldTile`, which drops the
 * former tile first, so one tile at most is selected.
 */
#include "activities/travel/transition_map.h"

#include <algorithm>
#include <glm/common.hpp>

#include "activities/port_manager.h"
#include "activities/travel/delivery_path_pointer.h"
#include "activities/travel/transition_map_world_tile.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/input/input.h"
#include "engine/render/components/particles.h"
#include "engine/scene/picking.h"
#include "engine/scene/template.h"
#include "engine/ui/pointers.h"
#include "interaction/interaction_system.h"
#include "tutorial/tutorial_map_state.h"
#include "tutorial/tutorial_port_state.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/progression/transition_map_window.h"
#include "world/world_manager.h"

void TransitionMap::Describe(Fields<TransitionMap>& f) {
    using M = TransitionMap;
    f("camera", &M::_camera);
    f("minClamp", &M::_minClamp);
    f("maxClamp", &M::_maxClamp);
    f("tiles", &M::_mapWorldTiles);
    f("shine", &M::_shineParticleSystem);
    f("pathLayer", &M::_pathLayer);
    f("pathPointer", &M::_pathPointerOrigin);
}

void TransitionMap::Initialize(TransitionMapMode mode) {
    // Set before `InitTiles`, which picks each tile's service by the mode.
    Mode = mode;
    InitTiles();

    CameraControl = std::make_unique<CameraControlBase>(_camera.Get());
    CameraControl->IsBoundsClampBlock = true;  // the bounds are the city's
    // Both moving and zooming can push the view over the edge, so each is followed by a clamp.
    CameraControl->CameraMovement.Subscribe(this, [this](Vec2) { ClampCamera(); });
    CameraControl->CameraScale.Subscribe(this, [this](float) { ClampCamera(); });
    InteractionSystem::SetTravelMapControl(CameraControl.get());

    InteractionSystem::Input().BeganInputEvent.Subscribe(this, [this] { OnInputBegan(); });
    InteractionSystem::Input().EndedInputEvent.Subscribe(this, [this] { OnInputEnded(); });
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { OnLandOpened(event); });
    ShowsWorld(*this, {Shown::Player, Shown::Buildings, Shown::Port}, [this] { InitTiles(); });
}

void TransitionMap::CleanUp() {
    CleanUpDeliveryPaths();
    // The interaction system was given a bare pointer to a control that this map owns, so it is
    // taken back before the map goes.
    InteractionSystem::SetTravelMapControl(nullptr);
    InteractionSystem::Input().BeganInputEvent.Unsubscribe(this);
    InteractionSystem::Input().EndedInputEvent.Unsubscribe(this);
    EventListener::DataUpdate().Unsubscribe(this);
}

// ---- tiles

void TransitionMap::InitTiles() {
    for (const auto& tile : _mapWorldTiles) InitTile(*tile);
}

void TransitionMap::InitTile(TransitionMapWorldTile& tile) const {
    // In `FriendsVisitMode` neither line applies: the tiles get no service, and selecting one
    // opens nothing.
    if (Mode == TransitionMapMode::BaseMode) tile.Initialize(std::make_unique<TransitionBaseTileService>());
    if (Mode == TransitionMapMode::DeliveryMode) tile.Initialize(std::make_unique<DeliveryTileService>());
}

TransitionMapWorldTile* TransitionMap::TileOf(WorldName world) const {
    const auto found = std::ranges::find(_mapWorldTiles, world, &TransitionMapWorldTile::World);
    return found == _mapWorldTiles.end() ? nullptr : found->Get();
}

void TransitionMap::AimAt(const TransitionMapWorldTile& tile) const {
    CameraControl->ResetAim();  // the player may have pulled the map away from the last tile
    CameraControl->AimMovement({.TargetPosition = tile.GetObject().WorldPosition(), .Duration = 1});
}

void TransitionMap::SelectWorldTile(TransitionMapWorldTile& tile) {
    // Also runs when the same tile is chosen again, so its shine starts afresh.
    DeselectCurrentTile();
    _currentSelectedTile = &tile;
    AimAt(tile);
    // A tile whose world is `Undefined` stands for the next update and opens that window instead
    // of asking its service.
    const bool isNextUpdate = tile.World() == WorldName::Undefined;
    // In `BaseMode` whichever tile is selected shines, in the other modes only the one for the
    // next update.
    if (NeedShine() || isNextUpdate) {
        tile.ActiveShine();
        // The particles get the tile's picture as their source before they are switched on.
        _shineParticleSystem->EmitFrom(&tile.Picture());
        _shineParticleSystem->GetObject().SetActive(true);
    }
    isNextUpdate ? ShowNextUpdate() : tile.Select();
}

void TransitionMap::ShowNextUpdate() {
    WindowManagerHelper::OpenNextUpdateWindow();
    // Works once: the handler drops its own subscription at the first close event, so later
    // closings leave the selection alone.
    WindowManager::CloseWindowEvent().Subscribe(this, [this](const WindowQueue*) {
        WindowManager::CloseWindowEvent().Unsubscribe(this);
        DeselectCurrentTile();
    });
}

void TransitionMap::MarkTileAsSelected(WorldName world) {
    DeselectCurrentTile();
    // A world without a tile leaves nothing selected, as the former tile has been dropped by now.
    if (TransitionMapWorldTile* tile = TileOf(world)) SelectWorldTile(*tile);
}

void TransitionMap::DeselectCurrentTile() {
    if (_currentSelectedTile) _currentSelectedTile->DisableShine();
    _currentSelectedTile = nullptr;
    _shineParticleSystem->GetObject().SetActive(false);
}

void TransitionMap::OnLandOpened(const EventData& event) {
    if (event.Event != EventType::UnlockLand || !_currentSelectedTile) return;
    const auto* land = event.As<SimpleEventData>();
    // The event carries the world as a number; worlds other than the selected one are ignored.
    if (!land || land->Parameter != int(_currentSelectedTile->World())) return;
    // Setting the tile up again makes it ask for the world's state anew, so its marks can change
    // before the fireworks start.
    InitTile(*_currentSelectedTile);
    _currentSelectedTile->ActivateFireworks();
}

// ---- deliveries

void TransitionMap::InitDeliveryPaths() {
    // Removes the earlier paths, so repeated calls do not pile them up. It also hides the layer,
    // which is why the layer is switched on afterwards.
    CleanUpDeliveryPaths();
    _pathLayer->SetActive(true);
    for (const DeliveryUnitSave* unit : PortManager::Service().GetUnitsInProgressForCurrentMap()) {
        const TransitionMapWorldTile *home = TileOf(unit->Home), *destination = TileOf(unit->Destination);
        // A path needs a tile at both ends; a delivery without one of them is left out.
        if (!home || !destination) continue;
        if (auto* pointer = Templates::Get().Create<DeliveryPathPointer>(_pathPointerOrigin, _pathLayer.Get()))
            pointer->Initialize({home->GetDeliveryAnchor(), destination->GetDeliveryAnchor(), unit->Id});
    }
}

void TransitionMap::CleanUpDeliveryPaths() {
    _pathLayer->SetActive(false);
    for (const auto& pointer : _pathLayer->Children()) {
        pointer->SetActive(false);
        pointer->Destroy();
    }
}

// ---- the player's fingers

void TransitionMap::ClampCamera() {
    constexpr float LargestSize = 6;
    // Limit the size first, because the room left for the camera's centre depends on it.
    _camera->Size = std::min(_camera->Size, LargestSize);
    const Vec2 half{_camera->Size * _camera->Aspect(), _camera->Size};
    Object& place = _camera->GetObject();
    // Keeps the whole view inside the limits, not just its centre. With the default limits, size 5
    // and aspect 1.6, `half` is (8, 5), so the centre stays within 11 of the middle across and 4
    // up or down. If the view is wider than the limits, the outer `max` wins and the lower edge is
    // the one that holds.
    place.SetPosition(glm::max(_minClamp + half, glm::min(place.Position(), _maxClamp - half)));
}

// Takes the first hit that leads to a `T` and passes over hits of other kinds, so a tile is found
// even if a delivery lies over it.
template <class T>
T* TransitionMap::UnderFinger() const {
    std::vector<Picking::Hit> hits;
    Picking::Get().At(_camera->ScreenToWorld(InteractionSystem::Input().Position()),
                      Layers::Mask(Layers::ByName("TransactionTile")) | Layers::Mask(Layers::Highlight), hits);
    for (const Picking::Hit& hit : hits)
        if (T* found = hit.object->GetAbove<T>()) return found;
    return nullptr;
}

void TransitionMap::OnInputBegan() {
    // Cleared before the checks, so a touch that begins on the interface or on a delivery cannot
    // select a tile when it ends.
    _mayClick = false;
    if (InteractionSystem::Input().IsPointerOverUiElement()) return;
    if (const auto* delivery = UnderFinger<DeliveryPathPointer>()) return delivery->OnPress();
    _mayClick = true;
}

void TransitionMap::OnInputEnded() {
    // The interface is checked again, as the finger may have moved onto it or a window may have
    // opened beneath it.
    if (!_mayClick || InteractionSystem::Input().IsPointerOverUiElement()) return;
    const Touch& finger = *InteractionSystem::Input().First();
    if (finger.Seconds() >= ClickTime) return;
    // Reaching the limit already counts as a drag, just as a touch of exactly one second is no
    // longer a tap.
    if (Pointers::WayOf(finger.Start, finger.Position) >= ClickDelta * Pointers::DragThreshold) return;
    if (auto* tile = UnderFinger<TransitionMapWorldTile>()) SelectWorldTile(*tile);
}

// ---- tutorials

void TransitionMap::SetTutorialState(TutorialMapState state) {
    // Relies on the order of the list: the first tile is home and the second the next world. `at`
    // throws if there are fewer.
    TransitionMapWorldTile &home = *_mapWorldTiles.at(0), &next = *_mapWorldTiles.at(1);
    auto* window = WindowManager::Get<TransitionMapWindow>();
    if (window) window->HideTitle();
    if (state == TutorialMapState::OnMapButtonTap) AimAt(next);
    if (state == TutorialMapState::OnMapTileSelect) SelectWorldTile(next);
    // The steps below belong to `OnMapTileDeselect` alone.
    if (state != TutorialMapState::OnMapTileDeselect) return;
    DeselectCurrentTile();
    if (window) window->HideBanner();
    AimAt(home);
}

void TransitionMap::SetTutorialState(TutorialPortState state) {
    if (auto* window = WindowManager::Get<PortMapWindow>()) window->HideWords();
    // The target is the first tile, in list order, that is not the current world and has an
    // available port. Without one, the step only hides the window's words.
    const auto found = std::ranges::find_if(_mapWorldTiles, [](const Ref<TransitionMapWorldTile>& tile) {
        return tile->World() != WorldManager::CurrentWorldName() &&
               PortManager::Service().IsPortAvailable(tile->World());
    });
    if (found == _mapWorldTiles.end()) return;
    TransitionMapWorldTile& target = **found;
    if (state == TutorialPortState::Begin) AimAt(target);
    if (state == TutorialPortState::SelectEngine) SelectWorldTile(target);
    if (state == TutorialPortState::SelectDestinationPort)
        FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap,
                                     UiHelper::WorldPositionToUiPosition(target.GetObject().WorldPosition()),
                                     FingerPointer::FingerTurn::Bottom, true, 0.5f);
}
