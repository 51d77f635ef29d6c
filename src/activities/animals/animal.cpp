/*
 * Drives one animal by a routine that runs until its spawn point is no longer valid or no way is
 * open. Initialize must come first, since it sets the pointers that the rest uses; Play then
 * starts the routine and Pause stops it. In the routine SelectDirection picks a way, StepToward
 * moves the sprite frame by frame, and StandOn settles the animal on the cell it has reached.
 */
#include "activities/animals/animal.h"

#include <cstdlib>
#include <glm/geometric.hpp>

#include "activities/animals/animal_spawn_service.h"
#include "activities/spawn_places.h"
#include "engine/core/clock.h"
#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"
#include "gamedata/world/vector_extension.h"
#include "units/unit_base.h"

bool animals::SpawnPoint::IsValid() const {
    const auto isResource = [](const UnitBase& unit) { return unit.Class() == UnitClass::ResourcedUnit; };
    return !SpawnPlaces::UnitOn(Data.Position) && SpawnPlaces::HasNeighbour(Data.Position, isResource);
}

// The bounds are strict and form a square: a radius of 3 admits offsets from -2 to 2, thus 5 by 5
// cells, and a radius of 0 admits none.
bool animals::SpawnPoint::IsInRadius(Int2 cell) const {
    return std::abs(cell.x - Data.Position.x) < Data.Radius && std::abs(cell.y - Data.Position.y) < Data.Radius;
}

void Animal::Initialize(AnimalSpawnService& service, animals::SpawnPoint& point, const std::string& view,
                        const AnimatorController& controller) {
    _service = &service;
    _spawnPoint = &point;
    for (const DirectionHelper::Way& way : DirectionHelper::Directions) {
        _walkClips[std::size_t(way.Direction)] = view + "_Walk" + std::string(way.AnimationPostfix);
        _idleClips[std::size_t(way.Direction)] = view + "_Interact" + std::string(way.AnimationPostfix);
    }
    GetObject().Tag = "Animal";
    GetObject().Layer = Layers::Unit;
    _renderer = &GetObject().Add<SpriteRenderer>();
    _animator = &GetObject().Add<Animator>();
    _animator->SetController(&controller);
    StandOn(point.Data.Position);
}

void Animal::Play() {
    if (_life.IsRunning() || GetObject().IsDestroyed()) return;
    _animator->Speed = 1;
    _life = Start(Live());
}

// The stopped routine is not resumed: Play starts a new one, which counts from the last cell
// reached even if the sprite stands between two.
void Animal::Pause() {
    _animator->Speed = 0;
    _life.Stop();
}

Routine Animal::Live() {
    while (_spawnPoint->IsValid()) {
        // A rest can only follow a walk, so after a rest, or a clip without length, the next pass
        // walks. A walk waits for at least one frame, as its first cell was just found open, so
        // the loop cannot spin.
        if (_moveState == MoveState::Move && _service->Chance().Float(0, 1) > IdleProbability) {
            _moveState = MoveState::Idle;
            const float seconds = _animator->ClipLength(ClipOf(_idleClips));
            if (seconds <= 0) continue;  // a kind that does not graze walks on
            _animator->Play(ClipOf(_idleClips));
            co_await Seconds(seconds);
            continue;
        }
        _moveState = MoveState::Move;
        if (!SelectDirection()) break;
        _renderer->MirrorX = _way->IsFlipX;
        _animator->Play(ClipOf(_walkClips));
        for (int walked = 0; walked < AnimalMaxNodesCount && CanEnter(_coordinates + _way->Step); ++walked) {
            const Int2 next = _coordinates + _way->Step;
            while (StepToward(next)) co_await NextFrame();
            StandOn(next);
            co_await NextFrame();
        }
    }
    // This must stay the last step: the service deactivates this animal's object within the call,
    // which ends this very routine.
    _service->DestroySpawnPoint(*_spawnPoint);  // this animal vanishes with the point
}

bool Animal::SelectDirection() {
    const auto isOpen = [this](const DirectionHelper::Way& way) { return CanEnter(_coordinates + way.Step); };
    if (const auto* way = SpawnPlaces::PickAmong(DirectionHelper::Directions, _service->Chance(), isOpen)) {
        _way = way;
        return true;
    }
    const Int2 home = _spawnPoint->Data.Position;
    if (_coordinates == home) return false;
    StandOn(home);
    // The animal is now at home, where a second failure returns false, so the recursion goes only
    // one level deep.
    return SelectDirection();
}

bool Animal::CanEnter(Int2 cell) const {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node && node->GetRule(MoveRule::IsForWorkers) && _spawnPoint->IsInRadius(cell);
}

bool Animal::StepToward(Int2 cell) {
    const Vec2 position = GetObject().Position(), way = VectorExtension::toWorldDimension(cell) - position;
    const float left = glm::length(way), step = AnimalMoveSpeed * Clock::Get().FrameTime();
    // With a frame of 0.02 seconds the step is 0.25 * 0.02 = 0.005. A remainder up to that is left
    // to StandOn, which also keeps a distance of 0 out of the division below.
    if (left <= step) return false;
    GetObject().SetPosition(position + way * (step / left));
    return true;
}

void Animal::StandOn(Int2 cell) {
    _coordinates = cell;
    GetObject().SetPosition(VectorExtension::toWorldDimension(cell));
    _renderer->SetSorting(SortingLayers::Unit, SpawnPlaces::SortingOrderOf(cell));
}
