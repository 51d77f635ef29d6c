#pragma once
#include <string>
#include <vector>

#include "roads/traffic/cars/car_entity.h"
#include "roads/traffic/traveller_pool.h"

class EventData;

/// Keeps a car for each that the city's buildings list at their levels.
class CarsSpawnSystem {
public:
    using Views = std::vector<std::string>;

    /// On a line or waiting for one. Not those beyond the bridge.
    const std::vector<CarEntity*>& SpawnedCars() const { return _spawnedCars; }
    const std::vector<CarEntity*>& CarsAway() const { return _carsAway; }

    /// Those of all buildings, each onto a line.
    void SpawnCars();
    /// One that is on no line yet. Null, and logged, for a kind without clips.
    CarEntity* SpawnCar(const std::string& name);
    /// Back into the pool, from wherever it is.
    void PushCarEntity(CarEntity& car);
    void UtilizedAllCars();
    /// A car leaves over the bridge, or is back.
    void SetAway(CarEntity& car, bool isAway);

    /// Buildings that come, go or grow bring cars and take them away.
    void HandleEvent(const EventData& event);

    static Views GenerateCarSpawnList();
    /// Leaves out what is no kind of car.
    static Views CarSidsToViews(const std::vector<int>& sids);
    /// Each name in one list cancels one in the other.
    static void RemoveSameNames(Views& first, Views& second);

private:
    TravellerPool<CarEntity> _pool;
    std::vector<CarEntity*> _spawnedCars, _carsAway;
};
