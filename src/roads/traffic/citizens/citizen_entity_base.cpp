/*
 * Moves a walker step by step, and keeps their drawing order and animation in line with where they
 * go. `WalkTowards` steps and then calls `Move`, which sorts the bubble and the sprite by the same
 * order. `IsRun` decides both the speed and the clip, so it is changed through `SetRunning`.
 */
#include "roads/traffic/citizens/citizen_entity_base.h"

#include <cmath>
#include <utility>

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"

CitizenEntityBase::CitizenEntityBase() {
    Transform->Tag = "Citizen";
    Transform->Layer = Layers::Unit;
}

bool CitizenEntityBase::WalkTowards(Vec2 point) {
    const bool isThere = StepTowards(point, IsRun ? RunSpeed : Speed);
    // The step that arrives leaves the drawing order as it was.
    if (!isThere) Move(point);
    return isThere;
}

void CitizenEntityBase::Move(Vec2 movePoint) {
    // Of two walkers in a cell, the one lower on the screen is drawn in front. Their depth changes in coarse steps,
    // since each change sorts anew what is drawn.
    constexpr float DepthSteps = 8;
    SortingOrderChange(movePoint);
    // At 8 steps a unit, y = -1.30 and y = -1.35 both give depth 10, and y = -1.40 gives 11.
    SpriteRenderer->SetSorting(SortingLayers::Unit, GetSortingOrder(movePoint), std::floor(-Position().y * DepthSteps));
}

int CitizenEntityBase::GetSortingOrder(Vec2 movePoint) const {
    const Side left = RoadHelpService::GetTurnSide(RoadHelpService::GetSideByWorldPoint(Position(), movePoint));
    // Looks one unit to the left of the way, then to the right; a road tile on either side is
    // enough.
    for (const Side side : {left, FactsOf(left).Opposite}) {
        const Vec2 beside = RoadHelpService::PointFromDistanceBySide(side, Position(), 1);
        if (RoadHelpService::GetReplaceByWorldPosition(beside)) return RoadHelpService::GetSortingOrder(Position());
    }
    return 0;
}

void CitizenEntityBase::ShowWalking(Side facing) {
    AnimationState = IsRun ? CitizenAnimationState::Run : CitizenAnimationState::Walk;
    _facing = facing;
    CarsCitizenMoveManager::PlayAnimation(*this, 1, facing);
}
// Leaves `_facing` alone, which holds the side of the last walk.
void CitizenEntityBase::ShowStanding(Side facing) {
    AnimationState = CitizenAnimationState::Stop;
    CarsCitizenMoveManager::PlayAnimation(*this, 1, facing);
}

void CitizenEntityBase::SetRunning(bool isRunning) {
    // Without a change the clip is not started again.
    if (std::exchange(IsRun, isRunning) == isRunning) return;
    // Someone standing stays so; their next `ShowWalking` picks the new gait.
    if (AnimationState != CitizenAnimationState::Stop) ShowWalking(_facing);
}

Side CitizenEntityBase::WalkwaySide(Vec2 middle) const {
    return RoadHelpService::GetCitizenTurnSide(Position(), middle, MoveSide);
}

void CitizenEntityBase::LeaveQueue() {
    // The local reference keeps the line alive while the walker is erased from it, and a second
    // call finds no line and returns.
    const Ref<RoadCarsLine> line = std::exchange(Line, nullptr);
    if (!line) return;
    std::erase(line->CitizenMoveToPoint1, this);
    std::erase(line->CitizenMoveToPoint2, this);
}
