#pragma once
#include <string>
#include <vector>

#include "roads/traffic/cars/car_entity.h"
#include "roads/traffic/traveller_pool.h"

class EventData;

/// Keeps as many cars in the city as the design data names for its buildings at their levels.
class CarsSpawnSystem {
public:
    using Views = std::vector<std::string>;

    /// The cars on the roads or waiting for a place there, without those that have left over the bridge.
    const std::vector<CarEntity*>& SpawnedCars() const { return _spawnedCars; }
    const std::vector<CarEntity*>& CarsAway() const { return _carsAway; }

    void SpawnCars();
    /// Makes a car that is not on the roads yet. Null for a kind without animation clips, which is logged.
    CarEntity* SpawnCar(const std::string& name);
    /// Puts a car back into the pool, from wherever it is.
    void PushCarEntity(CarEntity& car);
    void UtilizedAllCars();
    /// Notes that a car leaves over the bridge, or is back.
    void SetAway(CarEntity& car, bool isAway);

    /// Adds and removes cars when a building comes, goes or is upgraded.
    void HandleEvent(const EventData& event);

    static Views GenerateCarSpawnList();
    /// The names of the kinds of cars with these sids. Sids that are no kind of car are left out.
    static Views CarSidsToViews(const std::vector<int>& sids);
    /// Cancels each car's name in one list against the same name in the other, so that no car is replaced by one of its
    /// kind.
    static void RemoveSameNames(Views& first, Views& second);

private:
    TravellerPool<CarEntity> _pool;
    std::vector<CarEntity*> _spawnedCars, _carsAway;
};
