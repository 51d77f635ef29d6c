/*
 * Turns the transport lists of building levels into car names, and the names into pooled entities.
 * When a building changes, only the difference between the coming and the going level is spawned
 * or returned. A car in use stands in one of two lists, on the roads or away, until
 * `PushCarEntity` gives it back. `SpawnCars` adds to what is there, so calling it again without
 * `UtilizedAllCars` doubles the cars.
 */
#include "roads/traffic/cars/cars_spawn_system.h"

#include <algorithm>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/building_change.h"
#include "roads/traffic/cars/cars_path_system.h"
#include "units/units_manager.h"

namespace {
// Without an offset there are no cars and `UnitAdminData` is not touched; with one it must not be
// null.
CarsSpawnSystem::Views CarsOf(const UnitBase& unit, std::optional<int> levelOffset) {
    const UnitLevelItem* level = levelOffset ? unit.UnitAdminData->Level(*levelOffset) : nullptr;
    return level ? CarsSpawnSystem::CarSidsToViews(level->Transport) : CarsSpawnSystem::Views();
}
}  // namespace

// ---- which cars there are

CarsSpawnSystem::Views CarsSpawnSystem::GenerateCarSpawnList() {
    Views all;
    for (const UnitBase* unit : UnitsManager::GetMany.All()) {
        const bool hasLevels =
            unit->Class() != UnitClass::ResourcedUnit && unit->Class() != UnitClass::MissionHouseUnit;
        if (!hasLevels || !unit->UnitAdminData) continue;
        for (std::string& view : CarsOf(*unit, 0)) all.push_back(std::move(view));
    }
    return all;
}

CarsSpawnSystem::Views CarsSpawnSystem::CarSidsToViews(const std::vector<int>& sids) {
    Views views;
    const CarsCitizenData* data = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!data) return views;
    for (const int sid : sids) {
        // Order and repeats survive: sids {3, 3, 9}, with 9 unknown, give the view of 3 twice, and
        // so two cars.
        const auto kind = std::ranges::find(data->Cars, sid, &CarsDataItem::Sid);
        if (kind != data->Cars.end() && !kind->View.empty())
            views.push_back(kind->View);
        else
            Log::Info("Not found car data for sid:{}", sid);
    }
    return views;
}

// Pairs names one to one: {a, a, b} against {a, c} leaves {a, b} and {c}.
void CarsSpawnSystem::RemoveSameNames(Views& first, Views& second) {
    std::erase_if(first, [&](const std::string& name) {
        const auto same = std::ranges::find(second, name);
        if (same == second.end()) return false;
        second.erase(same);
        return true;
    });
}

void CarsSpawnSystem::HandleEvent(const EventData& event) {
    const auto change = BuildingChange::Of(event);
    if (!change) return;
    Views coming = CarsOf(change->Unit, change->Coming), going = CarsOf(change->Unit, change->Going);
    RemoveSameNames(coming, going);
    Log::Info("Spawn Count: {}, Remove Count {}", coming.size(), going.size());
    for (const std::string& name : going) {
        for (const auto* cars : {&_spawnedCars, &_carsAway}) {
            const auto car = std::ranges::find(*cars, name, &CarEntity::Name);
            if (car == cars->end()) continue;
            PushCarEntity(**car);
            // One car goes for each name, those on the roads before those away. `car` must not be
            // used any more, since the push has erased it from its list.
            break;
        }
    }
    for (const std::string& name : coming)
        if (CarEntity* car = SpawnCar(name)) CarsCitizenMoveManager::ReattachCar(*car);
}

// ---- out of the pool and back

void CarsSpawnSystem::SpawnCars() {
    for (const std::string& name : GenerateCarSpawnList())
        if (CarEntity* car = SpawnCar(name)) CarsCitizenMoveManager::ReattachCar(*car);
}

CarEntity* CarsSpawnSystem::SpawnCar(const std::string& name) {
    // Looked up before the pool is touched, so that a name without clips takes no entity.
    const AnimatorController* clips = ContentManager::LoadedBundles<AnimationsList>().GetCarsAnimator(name);
    if (!clips) return nullptr;
    CarEntity& car = _pool.Pop();
    car.Dress(name, clips);
    car.Speed = CarEntity::CarSpeed;
    return _spawnedCars.emplace_back(&car);
}

void CarsSpawnSystem::PushCarEntity(CarEntity& car) {
    // A car in neither list is already back, and must not enter the pool twice.
    if (std::erase(_spawnedCars, &car) + std::erase(_carsAway, &car) == 0) return;
    CarsCitizenMoveManager::CarsPathSystem().RemoveComponent(car);
    car.PathComponent.reset();
    car.StateAnimationAnimation = CarStateAnimation::None;
    _pool.Push(car);
}

void CarsSpawnSystem::UtilizedAllCars() {
    for (auto* cars : {&_spawnedCars, &_carsAway})
        while (!cars->empty()) PushCarEntity(*cars->back());
}

void CarsSpawnSystem::SetAway(CarEntity& car, bool isAway) {
    // Moves the car only if it stands in the other list, so repeating a call changes nothing and a
    // pooled car is never listed.
    if (std::erase(isAway ? _spawnedCars : _carsAway, &car) > 0) (isAway ? _carsAway : _spawnedCars).push_back(&car);
}
