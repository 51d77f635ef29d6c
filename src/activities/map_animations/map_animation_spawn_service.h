#pragma once
#include <optional>
#include <vector>

#include "activities/map_animations/map_animation_entity.h"
#include "engine/core/random.h"

/// Puts as many animated scenes on the current world's free points as the world is meant to have.
class MapAnimationSpawnService {
public:
    /// Finds the world's free points for animated scenes, and the kinds of scenes that can play there.
    void Initialize();
    /// Adds the missing animated scenes, which play from `PlayAll` on.
    void Spawn();
    /// Gives an animated scene any kind, and a free point for that kind. False when there is none.
    bool InitializeMapAnimation(MapAnimationEntity& entity);
    void Destroy(MapAnimationEntity& entity);
    void CleanUp();

    void PlayAll();
    void PauseAll();

    /// The animator with the clips of a kind of animated scene, null when one of them is missing.
    static const AnimatorController* GetController(const MapAnimationDataItem& item);
    /// All that is needed to play a kind of animated scene; no value when one of its clips is missing.
    static std::optional<map_animations::Programme> GetProgramme(const MapAnimationDataItem& item);
    const std::vector<Ref<MapAnimationEntity>>& MapAnimationEntities() const { return _entities; }

private:
    bool HaveValidPoints(int mapAnimationId) const;

    // Animated scenes point to the items of these two lists, which must not grow while a scene plays.
    std::vector<map_animations::Programme> _validMapAnimations;
    std::vector<map_animations::SpawnPoint> _validSpawnPoints;
    std::vector<Ref<MapAnimationEntity>> _entities;
    RandomSource _chance;
};
