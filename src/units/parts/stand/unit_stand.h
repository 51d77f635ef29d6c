#pragma once
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class UnitBase;
struct GridNode;

enum class ProgressState { None, InProgress, Ready };  // no stand; blocked; free
enum class StandState { None, Green, Red, Mixed };
/// Whether a road may go on from one side of a tile.
enum class RoadPotentialPlaceStatus { NotPlaced, FreePlaced, PotentialPlaced };

struct StandStateParameters {
    int Length = 0, Width = 0;  // in cells, along x and y
    bool IsNeedArrows = false, IsNeedGrid = false;
    int AdditionalScaling = 1;
    Ref<UnitBase> PlacedUnit{};
    std::vector<RoadPotentialPlaceStatus> ArrowsData{};  // up, down, right, left; empty: all free
    std::vector<const GridNode*> OccupiedNodes{};        // what blocks the footprint
    Int2 RelevantGridPos{0, 0};                          // the footprint's first cell
};

/// Draws a stand.
class IStandController {
public:
    virtual ~IStandController() = default;
    virtual void SetStandState(StandState state, const StandStateParameters& params) = 0;
};

/// The ground under a unit: coloured cells with arrows while it is placed, or a circle while a resource is collected.
///
///     unit.UnitStand->SetProgressState(ProgressState::Ready, {.Length = size.x, .Width = size.y});
///     unit.UnitStand->SetProgressState(ProgressState::None);
class UnitStand {
public:
    explicit UnitStand(UnitBase& unit) : _unit(unit) {}

    void SetProgressState(ProgressState state, StandStateParameters params);
    /// With the parameters that it had.
    void SetProgressState(ProgressState state);
    /// Cells and arrows for the unit's footprint at that place, and whether it fits there.
    bool ShowPlace(Int2 cell);

    /// What `ChangeVisibilityOfController` brings back; its callers set it.
    ProgressState CurrentState = ProgressState::None;
    void ChangeVisibilityOfController(bool isActive) {
        SetProgressState(isActive ? CurrentState : ProgressState::None);
    }

private:
    UnitBase& _unit;
    Ref<IStandController> _behaviorController;  // made with the first stand
    StandStateParameters _params;
};
