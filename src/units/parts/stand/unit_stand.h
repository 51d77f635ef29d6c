#pragma once
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class UnitBase;
struct GridNode;

enum class ProgressState { None, InProgress, Ready };  // no stand, a blocked place, a free place
enum class StandState { None, Green, Red, Mixed };
/// Whether a road may go on from one side of a road tile: not at all, at once, or when trees and rocks have been
/// cleared.
enum class RoadPotentialPlaceStatus { NotPlaced, FreePlaced, PotentialPlaced };

struct StandStateParameters {
    int Length = 0, Width = 0;  // in cells, along x and y
    bool IsNeedArrows = false, IsNeedGrid = false;
    int AdditionalScaling = 1;
    Ref<UnitBase> PlacedUnit{};
    std::vector<RoadPotentialPlaceStatus> ArrowsData{};  // up, down, right, left; empty: all free
    std::vector<const GridNode*> OccupiedNodes{};        // the cells that block the footprint
    Int2 RelevantGridPos{0, 0};                          // the footprint's first cell
};

/// Draws a stand, the coloured ground under a unit.
class IStandController {
public:
    virtual ~IStandController() = default;
    virtual void SetStandState(StandState state, const StandStateParameters& params) = 0;
};

/// The coloured ground under a unit: cells with arrows while the unit is placed, or a circle while a resource is
/// collected.
///
///     unit.UnitStand->SetProgressState(ProgressState::Ready, {.Length = size.x, .Width = size.y});
///     unit.UnitStand->SetProgressState(ProgressState::None);
class UnitStand {
public:
    explicit UnitStand(UnitBase& unit) : _unit(unit) {}

    void SetProgressState(ProgressState state, StandStateParameters params);
    /// Changes the state of the coloured ground, and keeps its other parameters.
    void SetProgressState(ProgressState state);
    /// Shows cells and arrows for the unit's footprint at `cell`. True when the unit fits there.
    bool ShowPlace(Int2 cell);

    /// The state of the coloured ground that `ChangeVisibilityOfController` brings back; its callers set the state.
    ProgressState CurrentState = ProgressState::None;
    void ChangeVisibilityOfController(bool isActive) {
        SetProgressState(isActive ? CurrentState : ProgressState::None);
    }

private:
    UnitBase& _unit;
    Ref<IStandController> _behaviorController;  // made when the stand is first shown
    StandStateParameters _params;
};
