/*
 * Shows how one world stands with the player, and hands a selection to a service chosen by the
 * map's mode. In `BaseMode` that leads to the travel window's banner, in `DeliveryMode` to the
 * port window. `Initialize` has to run before `Select` can do anything, and again when the world's
 * state changes, since the marks are worked out only there.
 */
#include "activities/travel/transition_map_world_tile.h"

#include "activities/port_manager.h"
#include "engine/core/log.h"
#include "engine/render/components/sprite_renderer.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/world_name.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/rewards/celebration_controller.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/progression/transition_map_window.h"
#include "world/world_manager.h"

// ---- taps

void TransitionBaseTileService::Select(WorldName world) const {
    if (!WindowManager::IsWindowOpen<TransitionMapWindow>()) return;
    TransitionMapWindow& window = *WindowManager::Get<TransitionMapWindow>();
    // There is no journey to the world the player is in, so the window is cleared instead of
    // showing a banner.
    if (world == WorldManager::CurrentWorldName()) return window.CleanUp();
    if (world == WorldName::Undefined) return;

    window.ShowBanner(TransitionMapBannerPanel::ParamsOf(world));
}

void DeliveryTileService::Select(WorldName world) const {
    const auto say = [](const char* key) {
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale(key), {});
    };
    if (world == WorldName::Undefined) return Log::Error("Undefined port");
    // Checked before the port, so a world that is not open gets its own message and not the one
    // about the port.
    if (!WorldManager::IsWorldOpened(world)) return say("flash:1607959121");
    if (!PortManager::Service().IsPortAvailable(world)) return say("flash:1607959318");
    if (!WindowManager::IsWindowOpen<PortMapWindow>()) return;
    WindowManager::Get<PortMapWindow>()->OpenDeliveryTo(world);
    Log::Info("Open {} port", NameOf(world));
}

// ---- the tile

void TransitionMapWorldTile::Describe(Fields<TransitionMapWorldTile>& f) {
    using T = TransitionMapWorldTile;
    f("world", &T::_worldName);
    f("sprite", &T::_sprite);
    f("lock", &T::_lock);
    f("buyPoint", &T::_buyPoint);
    f("playerPoint", &T::_playerPoint);
    f("openPoint", &T::_openPoint);
}

void TransitionMapWorldTile::Initialize(std::unique_ptr<ITransitionMapTileService> service) {
    _service = std::move(service);
    const bool isOpened = WorldManager::IsWorldOpened(_worldName);
    const bool isAvailable = WorldManager::IsWorldAvailableByLevel(_worldName);
    const bool isCurrent = _worldName == WorldManager::CurrentWorldName();
    // The tile without a world is left out here, so it shows no lock even if it counts as
    // unavailable.
    _lock->SetActive(_worldName != WorldName::Undefined && !isAvailable);
    // A world within the player's level shows `_buyPoint` until it is opened, then `_openPoint`,
    // and `_playerPoint` in its place while the player is there.
    _buyPoint->SetActive(isAvailable && !isOpened);
    _playerPoint->SetActive(isCurrent);
    _openPoint->SetActive(isOpened && !isCurrent);
}

void TransitionMapWorldTile::Select() const {
    if (_service) _service->Select(_worldName);
}

void TransitionMapWorldTile::ActiveShine() {
    Material* shine = &_sprite->OwnMaterial();
    // Ends an earlier shine, so that two sequences do not drive the same `_Intensity`.
    _shineSequence.Kill();
    // Flares from 0 to 4 in 0.35 seconds, then sinks to 2 in another 0.75 and stays there until
    // `DisableShine`.
    _shineSequence = Sequence()
                         .Append(ChangeParameter(shine, "_Intensity", 4.f, 0.35f).From(0.f).Ease(Ease::OutCubic))
                         .Append(ChangeParameter(shine, "_Intensity", 2.f, 0.75f).Ease(Ease::InOutCubic));
}

void TransitionMapWorldTile::DisableShine() {
    Log::Info("Disable Shine");
    // Must come before the reset, or a running sequence would overwrite the 0.
    _shineSequence.Kill();
    _sprite->OwnMaterial().Set("_Intensity", 0.f);
}

void TransitionMapWorldTile::ActivateFireworks() const {
    SceneNavigator::Instance().CelebrationController->Initialize(*_sprite);
}
