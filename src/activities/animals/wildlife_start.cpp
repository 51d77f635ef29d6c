/*
 * Answers two questions of test scripts with JSON snapshots, one of the animals and one of the
 * map's animated scenes. Both read the lists of the managers' services as they stand and change
 * nothing.
 */
#include "activities/animals/wildlife_start.h"

#include "activities/wildlife_managers.h"
#include "engine/app/operations.h"
#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"

namespace {

Json AnimalsOfWorld() {
    const AnimalSpawnService& service = AnimalsManager::SpawnService();
    Json points = Json::array(), animals = Json::array();
    int moving = 0;
    for (const auto& point : service.SpawnPoints())
        if (!point.IsDropped) points.push_back(point.Data.ID);
    for (const Ref<Animal>& animal : service.Animals()) {
        // The animator's speed decides here, not a change of place, so a grazing animal counts as
        // moving and a paused one does not.
        moving += animal->Get<Animator>()->Speed > 0;
        animals.push_back({{"kind", animal->GetObject().Name},
                           {"point", animal->SpawnPoint().Data.ID},
                           {"cell", {animal->Coordinates().x, animal->Coordinates().y}}});
    }
    return {{"count", animals.size()}, {"moving", moving}, {"points", points}, {"animals", animals}};
}

Json ScenesOfWorld() {
    const auto& entities = MapAnimationManager::SpawnService().MapAnimationEntities();
    Json clips = Json::array();
    // Only scenes whose sprite is working give a clip, so "shown" may be less than "count", say 1
    // of 3.
    for (const Ref<MapAnimationEntity>& entity : entities)
        if (entity->Get<SpriteRenderer>()->IsWorking()) clips.push_back(entity->Get<Animator>()->State());
    return {{"count", entities.size()}, {"shown", clips.size()}, {"clips", clips}};
}

}  // namespace

void StartWildlife() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("animals", AnimalsOfWorld);
    operations.AddQuestion("map-scenes", ScenesOfWorld);
}
