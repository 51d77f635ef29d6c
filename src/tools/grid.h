#pragma once
#include "engine/scene/component.h"
#include "world/grid_manager.h"

class GridStatusPlaneDrawer;

/// Draws a field of cells in one colour where its object stands: tools show with it how much room something takes.
class Grid : public Component {
public:
    /// Draws a field of `size` cells in place of the last one; none for (0, 0).
    void CreateGrid(Int2 size, CellColorType color);
    void SetVisibility(bool value);
    /// Returns the middle of the drawn field, relative to the component's object.
    Vec2 GetCenter() const;

private:
    Ref<GridStatusPlaneDrawer> _planeDrawer;
};
