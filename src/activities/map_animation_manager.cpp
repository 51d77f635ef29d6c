/*
 * Ties the map's scenes to the world's loading and to quiet mode, which pauses them.
 */
#include "activities/map_animation_manager.h"

#include "interaction/placement/quiet_world.h"
#include "start/entry_point.h"

Routine MapAnimationManager::Load(GameState) {
    Initialize(this);
    // The kept handle stops a second load from subscribing again.
    if (!_quiet) _quiet = QuietWorld::OnChanged().Subscribe(this, SetZoneView);
    _spawnService.Initialize();
    _spawnService.Spawn();
    EntryPoint::OnWorldLoaded().Subscribe(this, [] { SetZoneView(QuietWorld::IsOn()); });
    co_return;
}

void MapAnimationManager::SetZoneView(bool isShowZone) {
    MapAnimationSpawnService& service = Instance()->_spawnService;
    isShowZone ? service.PauseAll() : service.PlayAll();
}
