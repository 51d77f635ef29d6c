/*
 * Keeps the world's animals up to the number set for it, and the points around which they live.
 * Initialize gathers kinds and points, Spawn adds animals until the number is reached or the room
 * runs out, and PlayAll sets them going. An animal whose routine ends by itself calls
 * DestroySpawnPoint, which removes all animals of that point and spawns replacements. A dropped
 * point stays in the list, because animals hold pointers into it.
 */
#include "activities/animals/animal_spawn_service.h"

#include "activities/spawn_places.h"
#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/motion/animation.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "server/time/unix_time.h"
#include "world/map_system.h"
#include "world/world_manager.h"

namespace {
void RemoveAnimal(const Ref<Animal>& animal) {
    if (!animal) return;
    animal->GetObject().SetActive(false);  // ends the animal's routine at once
    animal->GetObject().Destroy();
}
}  // namespace

void AnimalSpawnService::Initialize() {
    CleanUp();
    _chance = RandomSource(std::uint64_t(UnixTime::NowTime()));
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    const auto* people = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!world || !people) return;
    for (const AnimalDataItem& kind : people->Animals) {
        if (kind.UpdateId != world->UpdateId) continue;
        if (const auto* controller = ContentManager::LoadedBundles<AnimationsList>().GetAnimalAnimator(kind.View))
            _validAnimals.push_back({kind.View, controller});
    }
    // Points are added only here, after CleanUp has removed the animals. Adding one later could
    // move the vector's elements and leave the animals' pointers dangling.
    for (const AnimalSpawnPointData& data : world->SpawnPointsData.AnimalSpawnPoints)
        if (const animals::SpawnPoint point{data}; point.IsValid()) _spawnPoints.push_back(point);
}

void AnimalSpawnService::Spawn() {
    if (_validAnimals.empty()) return;
    while (std::ssize(_animals) < WorldManager::WorldData().Constant.AnimalsCount) {
        animals::SpawnPoint* point = RandomSpawnPoint();
        if (!point) return;
        SpawnRandomAnimal(*point);
    }
}

animals::SpawnPoint* AnimalSpawnService::RandomSpawnPoint() {
    using animals::SpawnPoint;
    const auto hasRoom = [](const SpawnPoint& p) { return !p.IsDropped && p.SpawnedAnimals < p.Data.SpawnLimit; };
    const auto isEmpty = [](const SpawnPoint& p) { return !p.IsDropped && p.SpawnedAnimals == 0; };
    // With a limit of 2 everywhere, counts of 1, 0 and 2 give the second point, as it is empty;
    // counts of 1, 1 and 2 give one of the first two by chance.
    if (std::ranges::none_of(_spawnPoints, hasRoom)) return nullptr;
    SpawnPoint* empty = SpawnPlaces::PickAmong(_spawnPoints, _chance, isEmpty);
    return empty ? empty : SpawnPlaces::PickAmong(_spawnPoints, _chance, hasRoom);
}

void AnimalSpawnService::SpawnRandomAnimal(animals::SpawnPoint& point) {
    const Kind& kind = _validAnimals[std::size_t(_chance.Int(0, int(_validAnimals.size())))];
    Animal& animal = MapSystem::Animals().AddChild(kind.View).Add<Animal>();
    animal.Initialize(*this, point, kind.View, *kind.Controller);
    _animals.emplace_back(&animal);
    ++point.SpawnedAnimals;
}

void AnimalSpawnService::DestroySpawnPoint(animals::SpawnPoint& point) {
    // The mark comes before the call of Spawn below, which could otherwise choose this point
    // again.
    point.IsDropped = true;
    point.SpawnedAnimals = 0;
    const auto isOfPoint = [&](const Ref<Animal>& animal) { return &animal->SpawnPoint() == &point; };
    std::ranges::for_each(_animals | std::views::filter(isOfPoint), RemoveAnimal);
    std::erase_if(_animals, isOfPoint);
    // The size is taken after the removal, so whatever stands from this index on is new and still
    // has to be set going. The loop below runs over a copy, as Play may start a routine that gives
    // up another point and changes the list.
    const auto old = std::ssize(_animals);
    Spawn();
    for (const Ref<Animal>& animal : std::vector(_animals.begin() + old, _animals.end())) animal->Play();
}

void AnimalSpawnService::CleanUp() {
    std::ranges::for_each(_animals, RemoveAnimal);
    _animals.clear();
    _validAnimals.clear();
    _spawnPoints.clear();
}

void AnimalSpawnService::PlayAll() {
    // Goes over a copy of the list, which an animal changes when it gives up its spawn point.
    for (const Ref<Animal>& animal : std::vector(_animals)) animal->Play();
}

void AnimalSpawnService::PauseAll() {
    for (const Ref<Animal>& animal : _animals) animal->Pause();
}
