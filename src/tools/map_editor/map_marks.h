#pragma once
#include <span>
#include <vector>

#include "engine/scene/component.h"

class LineRenderer;

/// Draws thin lines over the map for the editor's tools, which set them anew in each frame, between `Begin` and `End`.
class MapMarks : public Component {
public:
    void Begin() { _used = 0; }
    void Polygon(std::span<const Vec2> corners, Color color);
    void Rectangle(const Rect& area, Color color);
    void Circle(Vec2 center, float radius, Color color);
    void End();

private:
    std::vector<LineRenderer*> _lines;  // used again in each frame
    std::size_t _used = 0;
};
