/*
 * Draws the brush as two nested quads over the map. SetCursor computes the four corners and the
 * bounds from the cell and the marker's size, and Draw only reads them, so a changed brush size
 * shows after the next SetCursor. The outer quad has the given colour and the inner one the colour
 * of the marker's territory.
 */
#include "tools/map_editor/cursor.h"

#include "engine/render/draw_list.h"
#include "gamedata/world/vector_extension.h"
#include "tools/map_editor/marker.h"
#include "world/grid/grid_status_plane_drawer.h"

void Cursor::OnCreate() {
    SetSorting(SortingLayers::Interface, 0);
    // Moves the cursor by half a cell, since `SetCursor` puts the brush's corners that far from the painted cells.
    GetObject().SetPosition(VectorExtension::toWorldDimension(Vec2(-0.5f)));
}

void Cursor::SetCursor(int i, int j, Color color) {
    _drawColor = color;
    SetCursor(i, j);
}

// Keeps the last colour and enables the cursor again after Hide.
void Cursor::SetCursor(int i, int j) {
    SetEnabled(true);
    // A size of 2 reaches 1.5 cells each way, so the brush is 3 cells wide. At cell (4, 7) the
    // corners span 3.5 to 6.5 in x, which the object's shift turns into 3 to 6: the cells 3, 4 and
    // 5.
    const float reach = float(Marker::Size()) - 0.5f;
    const Vec2 middle(float(i) + 1, float(j) + 1);
    const Vec2 corners[] = {{-reach, -reach}, {reach, -reach}, {reach, reach}, {-reach, reach}};
    for (int corner = 0; corner < 4; ++corner)
        _vertices[corner] = VectorExtension::toWorldDimension(middle + corners[corner]);
    const Vec2 place = GetObject().WorldPosition();
    // Takes the left, lowest, right and uppermost corners in turn, which relies on the order in
    // `_vertices`.
    _bounds = {place + Vec2(_vertices[3].x, _vertices[2].y), place + Vec2(_vertices[1].x, _vertices[0].y)};
}

void Cursor::Draw(DrawList& list) {
    Vertex vertices[8];
    const auto fill = [&](int from, Vec2 middle, float part, std::uint32_t color) {
        for (int corner = 0; corner < 4; ++corner) {
            Vertex& vertex = vertices[from + corner];
            vertex.Position = middle + (_vertices[corner] - middle) * part;
            vertex.Uv = {2, 2};  // outside of the texture, where all is white
            vertex.Color = color;
        }
    };
    const Vec2 middle = (_vertices[0] + _vertices[2]) * 0.5f;
    fill(0, middle, 1, _drawColor.Packed());
    // The smaller quad comes second, so the first stays visible as a rim around it.
    fill(4, middle, 0.7f, GridStatusPlaneDrawer::ColorOf(Marker::TerritoryId()));
    list.Quads(vertices, GetObject().World());
}
