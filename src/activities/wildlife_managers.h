#pragma once
#include "activities/animals/animal_spawn_service.h"
#include "activities/map_animations/map_animation_spawn_service.h"
#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Fills the world, a friend's too, with things to look at. None of them is saved.
template <class TManager, class TSpawnService>
class WildlifeManager : public Representative<TManager>, public IManager {
public:
    ~WildlifeManager() override { _spawnService.CleanUp(); }

    static const TSpawnService& SpawnService() { return WildlifeManager::Instance()->_spawnService; }
    /// Pauses the animals or the animated scenes while the player rearranges the city.
    static void SetZoneView(bool isShowZone);

    Routine Load(GameState state) override;
    void Unload(GameState) override { _spawnService.CleanUp(); }

private:
    TSpawnService _spawnService;
    Subscription _quiet = 0;
};

/// Keeps the animals that walk about; while paused, they freeze.
class AnimalsManager final : public WildlifeManager<AnimalsManager, AnimalSpawnService> {};

/// Keeps the short scenes that come and go on the map, such as a leaping dolphin or a marmot; while paused, they are
/// hidden.
class MapAnimationManager final : public WildlifeManager<MapAnimationManager, MapAnimationSpawnService> {};
