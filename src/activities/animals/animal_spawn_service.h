#pragma once
#include <string>
#include <vector>

#include "activities/animals/animal.h"
#include "engine/core/random.h"

/// Puts into the current world as many animals as it is meant to have, and new ones when a spawn point is lost.
class AnimalSpawnService {
public:
    /// Finds the kinds of animals that live in the world, and the points where they can.
    void Initialize();
    /// Adds the missing animals, which stand still until `PlayAll`.
    void Spawn();
    /// Gives up a spawn point: its animals vanish, and others appear elsewhere.
    void DestroySpawnPoint(animals::SpawnPoint& point);
    void CleanUp();

    void PlayAll();
    void PauseAll();

    const std::vector<Ref<Animal>>& Animals() const { return _animals; }
    const std::vector<animals::SpawnPoint>& SpawnPoints() const { return _spawnPoints; }
    /// The animals' own random numbers, so that their walks never change what the player wins.
    RandomSource& Chance() { return _chance; }

private:
    struct Kind {
        std::string View;
        Ref<const AnimatorController> Controller;
    };
    /// A spawn point with room for an animal, if possible one without animals; null when all are full.
    animals::SpawnPoint* RandomSpawnPoint();
    void SpawnRandomAnimal(animals::SpawnPoint& point);

    std::vector<Kind> _validAnimals;
    std::vector<animals::SpawnPoint> _spawnPoints;  // animals hold pointers to these
    std::vector<Ref<Animal>> _animals;
    RandomSource _chance;
};
