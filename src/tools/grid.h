#pragma once
#include "engine/scene/component.h"
#include "world/grid_manager.h"

class GridStatusPlaneDrawer;

/// A field of equal cells where its object stands, as tools show how much room something takes.
class Grid : public Component {
public:
    /// In place of the one before; none for (0, 0).
    void CreateGrid(Int2 size, CellColorType color);
    void SetVisibility(bool value);
    /// Of the field, from the object on.
    Vec2 GetCenter() const;

private:
    Ref<GridStatusPlaneDrawer> _planeDrawer;
};
