/*
 * Runs one animated scene as a routine that shows it, hides it, waits, and asks the spawn service
 * for another kind and point. While shown, the scene holds a pointer to its point and marks it as
 * taken; leaving gives both up. The service must have called Initialize and SetDependency before
 * the first Play. When no new place is found, the scene has the service destroy it.
 */
#include "activities/map_animations/map_animation_entity.h"

#include "activities/map_animations/map_animation_spawn_service.h"
#include "activities/spawn_places.h"
#include "engine/core/clock.h"
#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"
#include "gamedata/world/vector_extension.h"
#include "server/time/unix_time.h"
#include "units/unit_base.h"

bool map_animations::SpawnPoint::IsValid() const {
    const auto disturbs = [](const UnitBase& unit) {
        return unit.Class() != UnitClass::ResourcedUnit && unit.Class() != UnitClass::InfrastructureUnits;
    };
    return !SpawnPlaces::UnitOn(Data.Position) && !SpawnPlaces::HasNeighbour(Data.Position, disturbs);
}

void MapAnimationEntity::Initialize(MapAnimationSpawnService& service) {
    _service = &service;
    AddPicture();
}

void MapAnimationEntity::AddPicture() {
    GetObject().Tag = "MapAnimation";
    GetObject().Layer = Layers::Unit;
    _renderer = &GetObject().Add<SpriteRenderer>();
    _animator = &GetObject().Add<Animator>();
}

void MapAnimationEntity::SetDependency(const map_animations::Programme& programme, map_animations::SpawnPoint& point) {
    _programme = &programme;
    _spawnPoint = &point;
    // Reserves the point, so that the service offers it to no other scene until Leave clears the
    // mark.
    point.HasAnimation = true;
    GetObject().Name = programme.AdminData.Title;
    GetObject().SetPosition(VectorExtension::toWorldDimension(Int2(point.Data.Position)));
    _animator->SetController(programme.Controller.Get());
    _animator->Speed = 1;
    _renderer->MirrorX = point.Data.FlipX;
    _renderer->SetSorting(SortingLayers::Unit, SpawnPlaces::SortingOrderOf(point.Data.Position));
    _renderer->SetEnabled(true);
}

void MapAnimationEntity::Play() {
    if (_life.IsRunning()) return;
    GetObject().SetActive(true);
    if (_spawnPoint && !_spawnPoint->IsValid()) Leave();  // the player has built beside the scene
    _life = Start(LifeCycle());
}

Routine MapAnimationEntity::LifeCycle() {
    do {
        if (_spawnPoint) {
            co_await ShowScene();
            Leave();
        }
        // The rest of the wait is kept in a field, so a routine started anew by Play goes on from
        // there instead of waiting the full interval again.
        for (; _waitLeft > 0; _waitLeft -= Clock::Get().FrameTime()) co_await NextFrame();
    } while (_service->InitializeMapAnimation(*this));
    _service->Destroy(*this);
}

Routine MapAnimationEntity::ShowScene() {
    const bool isLooped = _programme->AdminData.IsLooped;
    // The time includes the spawn clip, but is checked only after an idle clip. Without a spawn
    // clip, a loop time of 10 seconds and idle clips of 4 seconds end after about 12.
    const std::int64_t finishWorkTime = UnixTime::NowTime() + (isLooped ? _programme->AdminData.Loop.Time : 0);
    if (!_programme->Spawn.Clip.empty()) co_await ShowAnimation(_programme->Spawn);
    // An animated scene that does not loop only plays the first of its idle clips.
    for (std::size_t i = 0; !_programme->Idles.empty(); ++i) {
        co_await ShowAnimation(_programme->Idles[i % _programme->Idles.size()]);
        if (!isLooped || UnixTime::NowTime() >= finishWorkTime) break;
    }
    if (!_programme->DeSpawn.Clip.empty()) co_await ShowAnimation(_programme->DeSpawn);
}

TimedWait MapAnimationEntity::ShowAnimation(const map_animations::Programme::Step& step) {
    constexpr float Moment = 0.001f;  // clips without a length still let a frame pass
    _animator->Play(step.Clip);
    return Seconds(std::max(step.Seconds, Moment));
}

void MapAnimationEntity::Leave() {
    _animator->Speed = 0;
    _renderer->SetEnabled(false);
    // Needs a point, so callers check for one first. The programme stays set, because the interval
    // is read from it next.
    std::exchange(_spawnPoint, nullptr)->HasAnimation = false;
    _waitLeft = float(_programme->AdminData.SpawnParams.Interval);
}
