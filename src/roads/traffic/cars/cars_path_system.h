#pragma once
#include <utility>

#include "roads/traffic/cars/car_entity.h"
#include "roads/traffic/route_register.h"

/// The routes of cars that a cut scene has sent somewhere:
///
///     car->PathComponent = {{route.begin(), route.end()}, [] { return Unload(); }};
///     CarsCitizenMoveManager::CarsPathSystem().AddComponent(*car);
class CarsPathSystem : public RouteRegister<CarEntity, CarsPathComponent> {
public:
    /// Takes over the route in the car's `PathComponent`. Throws without one, and when the car has a route already.
    void AddComponent(CarEntity& car) { Add(car, std::exchange(car.PathComponent, std::nullopt).value()); }
    /// True when the node that the car reaches next is the last of its route.
    bool IsPathEnded(const CarEntity& car) const { return Find(car) && NodesLeft(car) < 2; }
    std::function<Routine()> GetCallback(const CarEntity& car) const {
        return Find(car) ? Find(car)->Callback : nullptr;
    }
};
