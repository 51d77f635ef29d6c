/*
 * Moves a worker's figure cell by cell along a grid path and then runs a callback. StartEmployee
 * creates the figure, enters it in the job and fills in the component; from then on OnUpdate
 * drives it, through MoveToNextNode while cells remain and on to the callback when none do. _way,
 * _travelled and the unit's stored position together say where the figure is, and StandOn brings
 * them into line at each cell.
 */
#include "units/workers/worker_task_performer.h"

#include <fmt/format.h>

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/core/clock.h"
#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "gamedata/world/vector_extension.h"
#include "units/unit_base.h"
#include "units/units_creator.h"
#include "units/workers/techno_manager.h"
#include "units/workers/workers_job.h"
#include "world/grid_manager.h"
#include "world/paths/pathfinder.h"

bool WorkerTaskPerformer::StartEmployee(WorkersJob& job, GridPath way, std::string animationName,
                                        WorkerTask actionTask) {
    if (way.empty()) return false;
    UnitData record(TechnoManager::MainId);
    record.SetPosition(way.front());
    UnitBase* worker = UnitsCreator::CreateUnitBaseOnClone(std::move(record), false);
    if (!worker) return false;
    job.AddWorker(worker);

    auto& self = worker->GetObject().Add<WorkerTaskPerformer>();
    self._worker = worker;
    self._job = &job;
    self._actionTask = std::move(actionTask);
    self._workerAnimationName = std::move(animationName);
    self._state = MoveState::Move;
    self._currentMoveTarget = way.back();
    self.Get<Animator>()->SetController(
        ContentManager::LoadedBundles<AnimationsList>().GetAnimator(self._workerAnimationName + "_WalkTop"));
    // The figure already stands on the first cell. A way of one cell is empty after this, so the
    // first update goes straight to the task.
    way.erase(way.begin());
    // SetWay picks the first walking clip, so the worker, its clip name and the controller must be
    // set before.
    self.SetWay(std::move(way));
    return true;
}

WorldDirection WorkerTaskPerformer::CalculateDirection(Int2 position, Int2 next) {
    // Reduces any distance to one step: from (5,5) to (8,5) gives (1,0). A step that the table
    // lacks counts as N.
    const Int2 step = glm::sign(next - position);
    const auto* way = std::ranges::find(DirectionHelper::Directions, step, &DirectionHelper::Way::Step);
    return way == std::end(DirectionHelper::Directions) ? WorldDirection::N : way->Direction;
}

void WorkerTaskPerformer::WorkAt(Int2 cell) {
    Show("Interact", CalculateDirection(_currentMoveTarget, cell));
}

void WorkerTaskPerformer::OnUpdate() {
    if (!_job) return _worker->Root().Destroy();
    if (_state != MoveState::Move) return;
    if (!_way.empty()) return MoveToNextNode(Speed * Clock::Get().FrameTime());
    StandOn(_currentMoveTarget);
    // Set before the call, so that the task runs once. The task may destroy this worker, as the
    // one in SendBuilder does, so nothing follows it.
    _state = MoveState::Action;
    _actionTask(*this);
}

void WorkerTaskPerformer::SetWay(GridPath way) {
    _way = std::move(way);
    // Reversed so that each reached cell can be taken off the end without moving the rest.
    std::ranges::reverse(_way);
    if (!_way.empty()) Show("Walk", CalculateDirection(_worker->UnitData.Position(), _way.back()));
}

void WorkerTaskPerformer::MoveToNextNode(float distance) {
    const Int2 cell = _worker->UnitData.Position(), next = _way.back();
    // The next cell is checked only at the start of a step, so a figure already halfway into a
    // cell still finishes that step.
    if (_travelled == 0) {
        const GridNode* node = GridManager::ReadonlyNode(next);
        if (!node || !node->GetRule(MoveRule::IsForWorkers)) return TryMoveToPosition(_currentMoveTarget);
        Show("Walk", CalculateDirection(cell, next));
    }
    const Vec2 start = VectorExtension::toWorldDimension(cell), end = VectorExtension::toWorldDimension(next);
    const float length = glm::distance(start, end);
    _travelled += distance;
    if (_travelled < length) return _worker->Root().SetPosition(glm::mix(start, end, _travelled / length));
    _way.pop_back();
    // StandOn drops what the frame covered beyond the cell, so a worker passes at most one cell in
    // a frame.
    StandOn(next);
}

/// Looks for a new way for the worker to `cell`. If there is none, the worker is there at once.
void WorkerTaskPerformer::TryMoveToPosition(Int2 cell) {
    SetWay(Pathfinder::GetPath(_worker->UnitData.Position(), cell, MoveRule::IsForWorkers));
}

void WorkerTaskPerformer::StandOn(Int2 cell) {
    _travelled = 0;
    _worker->UnitData.SetPosition(cell);
    _worker->Root().SetPosition(VectorExtension::toWorldDimension(cell));
    _worker->UpdateSortingOrder();
}

void WorkerTaskPerformer::Show(std::string_view doing, WorldDirection direction) {
    Get<SpriteRenderer>()->MirrorX = DirectionHelper::IsFlipX(direction);
    fmt::memory_buffer name;  // on the stack: walking allocates nothing
    fmt::format_to(std::back_inserter(name), "{}_{}{}", _workerAnimationName, doing,
                   DirectionHelper::AnimationPostfix(direction));
    const std::string_view state(name.data(), name.size());
    Animator& animator = *Get<Animator>();
    // Asks for a clip only when its name changes, since this runs again at each cell of a straight
    // way.
    if (animator.Controller() && animator.State() != state) animator.Play(state);
}
