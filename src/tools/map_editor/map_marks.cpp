/*
 * Draws each shape as a closed line from a pool that grows to the largest number of shapes in one
 * frame. `Begin` starts again at the first line, `Polygon` takes the next, and `End` hides those
 * left over from earlier frames, which would otherwise stay visible.
 */
#include "tools/map_editor/map_marks.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/render/components/mesh_renderer.h"

void MapMarks::Polygon(std::span<const Vec2> corners, Color color) {
    if (_used == _lines.size()) {
        LineRenderer& line = GetObject().AddChild("line").Add<LineRenderer>();
        line.SetSorting(SortingLayers::Interface, 0);
        line.SetWidth(0.05f);
        line.IsClosed = true;
        _lines.push_back(&line);
    }
    LineRenderer& line = *_lines[_used++];
    line.SetPoints(corners);
    line.SetColor(color);
    line.SetEnabled(true);
}

void MapMarks::Rectangle(const Rect& area, Color color) {
    Polygon(std::array{area.Min, Vec2(area.Max.x, area.Min.y), area.Max, Vec2(area.Min.x, area.Max.y)}, color);
}

void MapMarks::Circle(Vec2 center, float radius, Color color) {
    std::array<Vec2, 48> points;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The 48 points lie 7.5 degrees apart. The last doesn't repeat the first, because the line
        // closes itself.
        const float angle = float(i) * 2 * std::numbers::pi_v<float> / float(points.size());
        points[i] = center + radius * Vec2(std::cos(angle), std::sin(angle));
    }
    Polygon(points, color);
}

void MapMarks::End() {
    for (std::size_t i = _used; i < _lines.size(); ++i) _lines[i]->SetEnabled(false);
}
