#pragma once
#include "activities/map_animations/map_animation_spawn_service.h"
#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Plays the short scenes that come and go on the map: a leaping dolphin, a marmot. Nothing of them is saved.
class MapAnimationManager final : public Representative<MapAnimationManager>, public IManager {
public:
    ~MapAnimationManager() override { _spawnService.CleanUp(); }

    static const MapAnimationSpawnService& SpawnService() { return Instance()->_spawnService; }
    /// They are hidden while the player rearranges the city.
    static void SetZoneView(bool isShowZone);

    Routine Load(GameState state) override;
    void Unload(GameState) override { _spawnService.CleanUp(); }

private:
    MapAnimationSpawnService _spawnService;
    Subscription _quiet = 0;
};
