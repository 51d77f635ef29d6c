/*
 * Keeps at most one drawer in a child object and builds it anew for each field; without a drawer,
 * visibility changes do nothing and the center is (0, 0).
 */
#include "tools/grid.h"

#include "gamedata/world/vector_extension.h"
#include "world/grid/grid_status_plane_drawer.h"

void Grid::CreateGrid(Int2 size, CellColorType color) {
    for (const auto& child : GetObject().Children()) child->Destroy();
    _planeDrawer = nullptr;
    if (size == Int2(0)) return;
    _planeDrawer = &GetObject().AddChild("cells").Add<GridStatusPlaneDrawer>();
    _planeDrawer->ReCreationGrid(1, size);
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y) _planeDrawer->SetColorNode({x, y}, int(color));
}

void Grid::SetVisibility(bool value) {
    if (_planeDrawer) _planeDrawer->GetObject().SetActive(value);
}

Vec2 Grid::GetCenter() const {
    // Halves as floats before converting, so 3 by 5 cells have their middle at (1.5, 2.5).
    return _planeDrawer ? VectorExtension::toWorldDimension(Vec2(_planeDrawer->Size()) / 2.0f) : Vec2(0);
}
