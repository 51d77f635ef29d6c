#pragma once
#include "activities/animals/animal_spawn_service.h"
#include "activities/map_animations/map_animation_spawn_service.h"
#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Fills the world, a friend's too, with what is only there to be looked at. Nothing of it is saved.
template <class TManager, class TSpawnService>
class WildlifeManager : public Representative<TManager>, public IManager {
public:
    ~WildlifeManager() override { _spawnService.CleanUp(); }

    static const TSpawnService& SpawnService() { return WildlifeManager::Instance()->_spawnService; }
    /// All of it rests while the player rearranges the city.
    static void SetZoneView(bool isShowZone);

    Routine Load(GameState state) override;
    void Unload(GameState) override { _spawnService.CleanUp(); }

private:
    TSpawnService _spawnService;
    Subscription _quiet = 0;
};

/// The animals that walk about; at rest they freeze.
class AnimalsManager final : public WildlifeManager<AnimalsManager, AnimalSpawnService> {};

/// The short scenes that come and go on the map, such as a leaping dolphin or a marmot; at rest they are hidden.
class MapAnimationManager final : public WildlifeManager<MapAnimationManager, MapAnimationSpawnService> {};
