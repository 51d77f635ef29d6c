#pragma once
#include <string>
#include <vector>

#include "activities/animals/animal.h"
#include "engine/core/random.h"

/// Fills the current world with as many animals as it is meant to have, and again when a spawn point is lost.
class AnimalSpawnService {
public:
    /// Finds the world's kinds and its good points.
    void Initialize();
    /// The new ones stand still until `PlayAll`.
    void Spawn();
    /// Its animals vanish, and others come elsewhere.
    void DestroySpawnPoint(animals::SpawnPoint& point);
    void CleanUp();

    void PlayAll();
    void PauseAll();

    const std::vector<Ref<Animal>>& Animals() const { return _animals; }
    const std::vector<animals::SpawnPoint>& SpawnPoints() const { return _spawnPoints; }
    /// Their own, so that a sheep's whim never changes what the player wins.
    RandomSource& Chance() { return _chance; }

private:
    struct Kind {
        std::string View;
        Ref<const AnimatorController> Controller;
    };
    /// One without animals first; null when all are full.
    animals::SpawnPoint* RandomSpawnPoint();
    void SpawnRandomAnimal(animals::SpawnPoint& point);

    std::vector<Kind> _validAnimals;
    std::vector<animals::SpawnPoint> _spawnPoints;  // animals point at them
    std::vector<Ref<Animal>> _animals;
    RandomSource _chance;
};
