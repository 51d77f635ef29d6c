/*
 * Works out where a unit stands in the drawing order and passes that number to the objects drawn
 * with it. Initialize collects these followers below the unit's root, and each refresh stores the
 * new order and hands it on. The view name found here is also the key to the picture's offsets.
 */
#include "units/views/view_base.h"

#include <cmath>

#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/picture_models.h"
#include "units/unit_base.h"

Vec2 ViewBase::PointerPosition() const {
    const IsometricOffsetsDataItem* offsets = Offsets();
    Vec2 bubble = offsets ? Vec2(offsets->Notification.x, offsets->Notification.y) : Vec2(0);
    if (_unit.UnitData.CurrentRotation() == 1) bubble.x = -bubble.x;  // the picture is mirrored, too
    return _unit.Root().WorldPosition() + bubble;
}

// Adds both corners of the footprint, times ten so that positions between cells still differ. Cell
// (3, 4) with size 2 by 2 gives 18, so 180, or 1180 while on top; dragged to x 3.5 it gives 190.
int ViewBase::GetSortingOrder(Vec2 cell) const {
    const Int2 size = _unit.ReplaceComponent ? _unit.ReplaceComponent->UnitSize() : Int2(0);
    const float middle = ((cell.x + (cell.x + float(size.x))) + (cell.y + float(size.y))) + cell.y;
    return int(std::nearbyint(middle * 10)) + _tempDepth;
}
int ViewBase::SortingOrder() const {
    return GetSortingOrder(Vec2(_unit.UnitData.Position()));
}
void ViewBase::RefreshSortingOrder(Vec2 positionInGrid) {
    _lastOrder = GetSortingOrder(positionInGrid);
    for (const auto& follower : _updateableSortingOrders)
        if (follower) follower->UpdateSortingOrder(_lastOrder);
}
void ViewBase::AddSortingFollower(IUpdateableSortingOrder& follower) {
    _updateableSortingOrders.emplace_back(&follower);
    // Uses the order of the last refresh, so a late follower need not wait for the next one.
    follower.UpdateSortingOrder(_lastOrder);
}

void ViewBase::Initialize() {
    const auto found = _unit.Root().AllBelow<IUpdateableSortingOrder>();
    // Replaces the whole list, so followers added before this call stay only if they are found
    // below the root.
    _updateableSortingOrders.assign(found.begin(), found.end());
}

const std::string& ViewBase::CurrentViewName() const {
    // The function returns a reference, so the empty name must outlive the call.
    static const std::string none;
    if (!_unit.UnitAdminData) return none;
    const UnitLevelItem* level = _unit.UnitAdminData->Level(0);
    return level && !level->View.empty() ? level->View : _unit.UnitAdminData->AdminData.View;
}
const IsometricOffsetsDataItem* ViewBase::Offsets() const {
    return PointerHelper::LoadData<IsometricOffsetsDataModel>(CurrentViewName());
}
