#pragma once
#include "engine/render/components/renderable.h"

/// Shows which cells the brush of the map editor covers, with the colour that it would give them.
class Cursor : public Renderable {
public:
    /// Its middle is the cell (i, j).
    void SetCursor(int i, int j, Color color);
    void SetCursor(int i, int j);
    void Hide() { SetEnabled(false); }

    Rect Bounds() const override { return _bounds; }
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override;

private:
    Vec2 _vertices[4];  // as they stand around it, from the uppermost on
    Rect _bounds;
    Color _drawColor;
};
