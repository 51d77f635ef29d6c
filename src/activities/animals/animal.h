#pragma once
#include <array>
#include <string>

#include "engine/scene/component.h"
#include "foundation/lookups/direction_helper.h"
#include "gamedata/world/world_structure_model.h"

class AnimalSpawnService;
class Animator;
class AnimatorController;
class SpriteRenderer;

namespace animals {

/// A place beside a tree or a rock around which a few animals live.
struct SpawnPoint {
    AnimalSpawnPointData Data;
    int SpawnedAnimals = 0;
    bool IsDropped = false;  // given up until the next load

    /// Whether the point is empty, and a tree, a rock or the like stands beside it.
    bool IsValid() const;
    bool IsInRadius(Int2 cell) const;
};

}  // namespace animals

/// An animal that walks about its spawn point in short straight lines, and grazes now and then.
class Animal : public Component {
public:
    /// Prepares the animal, whose clips' names begin with `view`. The service and the point must outlive its routine.
    void Initialize(AnimalSpawnService& service, animals::SpawnPoint& point, const std::string& view,
                    const AnimatorController& controller);
    /// Begins a new walk or rest, unless the animal is busy with one.
    void Play();
    void Pause();

    animals::SpawnPoint& SpawnPoint() const { return *_spawnPoint; }
    Int2 Coordinates() const { return _coordinates; }

private:
    static constexpr float IdleProbability = 0.5f;
    static constexpr float AnimalMoveSpeed = 0.25f;  // units of the world in a second
    static constexpr int AnimalMaxNodesCount = 5;    // cells in one straight line
    enum class MoveState { Idle, Move };
    using ClipNames = std::array<std::string, std::size(DirectionHelper::Directions)>;

    Routine Live();
    /// Chooses where the animal walks next. False when it finds no free cell, even after a return to its spawn point.
    bool SelectDirection();
    bool CanEnter(Int2 cell) const;
    /// Walks for one frame. False when the animal has reached the cell.
    bool StepToward(Int2 cell);
    void StandOn(Int2 cell);
    const std::string& ClipOf(const ClipNames& names) const { return names[std::size_t(_way->Direction)]; }

    AnimalSpawnService* _service = nullptr;
    animals::SpawnPoint* _spawnPoint = nullptr;
    Animator* _animator = nullptr;
    SpriteRenderer* _renderer = nullptr;
    ClipNames _walkClips, _idleClips;  // by direction

    MoveState _moveState = MoveState::Idle;
    const DirectionHelper::Way* _way = DirectionHelper::Directions;
    Int2 _coordinates{0, 0};
    RoutineHandle _life;
};
