#pragma once
#include "engine/render/components/renderable.h"

/// Shows the cells under the map editor's brush, in the colour that it would give them.
class Cursor : public Renderable {
public:
    /// Shows the brush with its middle at the cell (i, j).
    void SetCursor(int i, int j, Color color);
    void SetCursor(int i, int j);
    void Hide() { SetEnabled(false); }

    Rect Bounds() const override { return _bounds; }
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;

private:
    Vec2 _vertices[4];  // the corners around the object, clockwise from the uppermost one
    Rect _bounds;
    Color _drawColor;
};
