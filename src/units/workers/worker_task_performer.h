#pragma once
#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "foundation/lookups/direction_helper.h"
#include "world/paths/path_search.h"

class UnitBase;
class WorkersJob;

enum class MoveState { Idle, Move, Action };

/// Walks a worker's figure to its place of work, where it does its task. A worker whose way is built over looks for
/// another way, and jumps to the place of work when there is none. Workers disappear with their job.
class WorkerTaskPerformer : public Component {
public:
    using WorkerTask = std::function<void(WorkerTaskPerformer& worker)>;
    static constexpr float Speed = 0.6f;  // world units in a second

    /// Sends a new worker of the job on its way, from the first cell of `way`. The names of the worker's clips begin
    /// with `animationName`: "Axe" has "Axe_WalkTop" and "Axe_InteractTop". False when there is no way, or the figure
    /// cannot be made.
    [[nodiscard]] static bool StartEmployee(WorkersJob& job, GridPath way, std::string animationName,
                                            WorkerTask actionTask);
    static WorldDirection CalculateDirection(Int2 position, Int2 next);

    UnitBase& Worker() const { return *_worker; }
    MoveState UnitMoveState() const { return _state; }
    Int2 CurrentMoveTarget() const { return _currentMoveTarget; }
    /// Turns the worker to `cell`, where they swing their tool.
    void WorkAt(Int2 cell);

protected:
    void OnUpdate() override;

private:
    void SetWay(GridPath way);
    void MoveToNextNode(float distance);
    void TryMoveToPosition(Int2 cell);
    void StandOn(Int2 cell);
    void Show(std::string_view doing, WorldDirection direction);

    UnitBase* _worker = nullptr;
    Ref<WorkersJob> _job;
    WorkerTask _actionTask;
    std::string _workerAnimationName;
    MoveState _state = MoveState::Idle;
    GridPath _way;  // what is left of the way, the next cell last
    Int2 _currentMoveTarget{0};
    float _travelled = 0;  // the distance covered towards the next cell
};
