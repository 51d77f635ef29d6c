/*
 * Fills the world with animals on loading, and sets them going or freezes them as the quiet mode
 * changes.
 */
#include "activities/animals_manager.h"

#include "interaction/placement/quiet_world.h"
#include "start/entry_point.h"

Routine AnimalsManager::Load(GameState) {
    Initialize(this);
    // The test keeps a repeated load from subscribing twice.
    if (!_quiet) _quiet = QuietWorld::OnChanged().Subscribe(this, SetZoneView);
    _spawnService.Initialize();
    _spawnService.Spawn();
    EntryPoint::OnWorldLoaded().Subscribe(this, [] { SetZoneView(QuietWorld::IsOn()); });
    co_return;
}

void AnimalsManager::SetZoneView(bool isShowZone) {
    AnimalSpawnService& service = Instance()->_spawnService;
    isShowZone ? service.PauseAll() : service.PlayAll();
}
