/*
 * Chooses which animated scenes appear on the current world's map and where. Initialize collects
 * the usable points and then the kinds that have a point and all their clips; Spawn fills the map
 * up to the world's count from these lists. The scenes later come back through
 * InitializeMapAnimation for their next turn. Since they keep pointers into both lists, the lists
 * are filled before any scene exists and cleared only after the scenes are destroyed.
 */
#include "activities/map_animations/map_animation_spawn_service.h"

#include "activities/spawn_places.h"
#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/motion/animation.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/design_data.h"
#include "server/time/unix_time.h"
#include "world/map_system.h"
#include "world/world_manager.h"

namespace {

std::string IdleClipOf(const MapAnimationDataItem& item, const MapAnimationIdleParams& idle) {
    return fmt::format("{}_Idle_{}", item.Title, idle.Index);
}

}  // namespace

const AnimatorController* MapAnimationSpawnService::GetController(const MapAnimationDataItem& item) {
    std::vector<std::string> clips;
    if (item.Animation.IsHaveSpawn) clips.push_back(item.Title + "_Spawn");
    for (const auto& idle : item.Animation.Idles) clips.push_back(IdleClipOf(item, idle));
    if (item.Animation.IsHaveDeSpawn) clips.push_back(item.Title + "_DeSpawn");

    const AnimatorController* controller = nullptr;
    // Each lookup replaces the one before, so the result is the controller found for the last
    // clip. It is null when a clip is missing, and also when the item has no clips at all.
    for (const std::string& clip : clips) {
        controller = ContentManager::LoadedBundles<AnimationsList>().GetAnimator(clip);
        if (!controller) break;
    }
    return controller;
}

std::optional<map_animations::Programme> MapAnimationSpawnService::GetProgramme(const MapAnimationDataItem& item) {
    const AnimatorController* controller = GetController(item);
    if (!controller) return std::nullopt;
    const auto step = [](const std::string& clip, int loopCount) -> map_animations::Programme::Step {
        // The length covers all repetitions: a clip of 2 seconds with a loop count of 3 gives a
        // step of 6 seconds.
        return {clip, ContentManager::LoadedBundles<AnimationsList>().GetAnimationTimeInfo(clip) * float(loopCount)};
    };
    map_animations::Programme programme{item, controller};
    if (item.Animation.IsHaveSpawn) programme.Spawn = step(item.Title + "_Spawn", 1);
    for (const auto& idle : item.Animation.Idles)
        programme.Idles.push_back(step(IdleClipOf(item, idle), idle.LoopCount));
    if (item.Animation.IsHaveDeSpawn) programme.DeSpawn = step(item.Title + "_DeSpawn", 1);
    return programme;
}

void MapAnimationSpawnService::Initialize() {
    // Scenes of an earlier world still point into the lists, so they must go before the lists are
    // refilled.
    CleanUp();
    _chance = RandomSource(std::uint64_t(UnixTime::NowTime()));
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    const auto* model = PointerHelper::LoadData<MapAnimationModel>({});
    if (!world || !model) return;
    // The points come before the kinds, because HaveValidPoints searches this list to decide which
    // kinds are worth keeping.
    for (const MapAnimationSpawnPointData& data : world->SpawnPointsData.MapAnimationSpawnPoints)
        if (const map_animations::SpawnPoint point{data}; point.IsValid()) _validSpawnPoints.push_back(point);
    for (const MapAnimationDataItem& item : model->MapAnimation) {
        const bool isOfWorld = std::ranges::count(item.SpawnParams.Worlds, int(WorldManager::CurrentWorldName())) > 0;
        if (!item.Enabled || !isOfWorld || !HaveValidPoints(item.Id)) continue;
        if (const auto programme = GetProgramme(item)) _validMapAnimations.push_back(*programme);
    }
}

bool MapAnimationSpawnService::HaveValidPoints(int mapAnimationId) const {
    return std::ranges::any_of(_validSpawnPoints, [&](const map_animations::SpawnPoint& point) {
        return !point.HasAnimation && point.Data.MapAnimationId == mapAnimationId;
    });
}

void MapAnimationSpawnService::Spawn() {
    while (std::ssize(_entities) < WorldManager::WorldData().Constant.MapAnimationsCount) {
        auto& entity = MapSystem::MapAnimations().AddChild("MapAnimation").Add<MapAnimationEntity>();
        entity.Initialize(*this);
        // A scene without a place ends the filling, even below the wanted count. It is not in the
        // list yet, so Destroy only removes its object.
        if (!InitializeMapAnimation(entity)) return Destroy(entity);
        _entities.emplace_back(&entity);
    }
}

// Draws the kind first and then one of its points, so a kind with many points gets no extra chance
// through their number. The ground is tested again, since the player may have built there after
// loading. On failure the entity is left as it was.
bool MapAnimationSpawnService::InitializeMapAnimation(MapAnimationEntity& entity) {
    const auto* programme = SpawnPlaces::PickAmong(
        _validMapAnimations, _chance, [this](const auto& kind) { return HaveValidPoints(kind.AdminData.Id); });
    if (!programme) return false;
    auto* point = SpawnPlaces::PickAmong(_validSpawnPoints, _chance, [&](const map_animations::SpawnPoint& place) {
        return !place.HasAnimation && place.Data.MapAnimationId == programme->AdminData.Id && place.IsValid();
    });
    if (point) entity.SetDependency(*programme, *point);
    return point;
}

void MapAnimationSpawnService::Destroy(MapAnimationEntity& entity) {
    std::erase(_entities, &entity);
    entity.Pause();
    entity.GetObject().Destroy();
}

void MapAnimationSpawnService::CleanUp() {
    // The list is emptied before the loop, so the erase in Destroy cannot disturb the iteration.
    for (const auto& entity : std::exchange(_entities, {}))
        if (entity) Destroy(*entity);
    _validMapAnimations.clear();
    _validSpawnPoints.clear();
}

void MapAnimationSpawnService::PlayAll() {
    // Goes over a copy of the list, out of which an animated scene is taken when it finds no place on the map.
    for (const auto& entity : std::vector(_entities)) entity->Play();
}

void MapAnimationSpawnService::PauseAll() {
    for (const auto& entity : _entities) entity->Pause();
}
