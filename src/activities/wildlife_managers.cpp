/*
 * Spawns a manager's animals or scenes on load, and pauses or resumes them with rearranging.
 */
#include "activities/wildlife_managers.h"

#include "foundation/lifecycle/play_state.h"
#include "interaction/rearranging.h"

template <class TManager, class TSpawnService>
Routine WildlifeManager<TManager, TSpawnService>::Load(GameState) {
    this->Initialize(static_cast<TManager*>(this));
    // `_quiet` keeps a repeated `Load` from subscribing this handler twice.
    if (!_quiet) _quiet = Rearranging::OnChanged().Subscribe(this, SetZoneView);
    _spawnService.Initialize();
    _spawnService.Spawn();
    PlayState::OnWorldLoaded().Subscribe(this, [] { SetZoneView(Rearranging::IsOn()); });
    co_return;
}

template <class TManager, class TSpawnService>
void WildlifeManager<TManager, TSpawnService>::SetZoneView(bool isShowZone) {
    TSpawnService& service = WildlifeManager::Instance()->_spawnService;
    isShowZone ? service.PauseAll() : service.PlayAll();
}

// The template's bodies are in this source file, so other files can link only to the managers
// instantiated here.
template class WildlifeManager<AnimalsManager, AnimalSpawnService>;
template class WildlifeManager<MapAnimationManager, MapAnimationSpawnService>;
