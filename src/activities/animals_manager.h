#pragma once
#include "activities/animals/animal_spawn_service.h"
#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Lets animals live in the world, a friend's too. They are only there to be looked at, and nothing of them is saved.
class AnimalsManager final : public Representative<AnimalsManager>, public IManager {
public:
    ~AnimalsManager() override { _spawnService.CleanUp(); }

    static const AnimalSpawnService& SpawnService() { return Instance()->_spawnService; }
    /// They freeze while the player rearranges the city.
    static void SetZoneView(bool isShowZone);

    Routine Load(GameState state) override;
    void Unload(GameState) override { _spawnService.CleanUp(); }

private:
    AnimalSpawnService _spawnService;
    Subscription _quiet = 0;
};
