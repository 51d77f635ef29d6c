#pragma once
#include <optional>
#include <vector>

#include "activities/map_animations/map_animation_entity.h"
#include "engine/core/random.h"

/// Puts as many scenes on the current world's free points as it is meant to have.
class MapAnimationSpawnService {
public:
    /// Finds the world's good points, and the kinds that can play there.
    void Initialize();
    /// The new ones wait for `PlayAll`.
    void Spawn();
    /// Gives it any kind and a free point of that kind; false when there is none.
    bool InitializeMapAnimation(MapAnimationEntity& entity);
    void Destroy(MapAnimationEntity& entity);
    void CleanUp();

    void PlayAll();
    void PauseAll();

    /// Null, logged, when one of the kind's clips is missing.
    static const AnimatorController* GetController(const MapAnimationDataItem& item);
    /// No value without a controller.
    static std::optional<map_animations::Programme> GetProgramme(const MapAnimationDataItem& item);
    const std::vector<Ref<MapAnimationEntity>>& MapAnimationEntities() const { return _entities; }

private:
    bool HaveValidPoints(int mapAnimationId) const;

    // Scenes point into both.
    std::vector<map_animations::Programme> _validMapAnimations;
    std::vector<map_animations::SpawnPoint> _validSpawnPoints;
    std::vector<Ref<MapAnimationEntity>> _entities;
    RandomSource _chance;
};
