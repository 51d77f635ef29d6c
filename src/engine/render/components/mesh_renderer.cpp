/*
 * Turns triangle shapes and paths of points into vertices and indices for the draw list. A mesh is
 * checked and copied in SetMesh, so a later change to it shows only after another SetMesh, and
 * Draw just hands the stored arrays on. A line stores only its points and builds its strip anew in
 * each Draw, because its soft border depends on the size of a pixel. Both keep bounds in the
 * object's space, which Bounds moves into the world, and both set their material right before
 * their triangles and take it away after them.
 */
#include "engine/render/components/mesh_renderer.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/core/log.h"
#include "engine/render/gl/texture.h"

void Mesh::Clear() {
    Vertices.clear();
    Uvs.clear();
    Colors.clear();
    Triangles.clear();
}

int Mesh::AddQuad(const Rect& area, Color color) {
    return AddQuad(area.Min, {area.Max.x, area.Min.y}, area.Max, {area.Min.x, area.Max.y}, color);
}

// Uvs and colours go to the ends of their own arrays, so they meet the new vertices only if both
// arrays were as long as Vertices before the call.
int Mesh::AddQuad(Vec2 a, Vec2 b, Vec2 c, Vec2 d, Color color) {
    const int first = int(Vertices.size());
    Vertices.insert(Vertices.end(), {a, b, c, d});
    Uvs.insert(Uvs.end(), {{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    Colors.insert(Colors.end(), 4, color);
    // Both triangles share the diagonal from a to c and turn the same way: with first = 4 they are
    // 4, 5, 6 and 4, 6, 7.
    Triangles.insert(Triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    return first;
}

// ---- showing a mesh

void MeshRenderer::Describe(Fields<MeshRenderer>& f) {
    f.Base<Renderable>();
    f("color", &MeshRenderer::Tint);
    f("material", &MeshRenderer::SetMaterialName);
}

// The old shape goes first, so that a refused mesh leaves no indices and Draw shows nothing.
void MeshRenderer::SetMesh(const Mesh& mesh) {
    _vertices.clear();
    _indices.clear();
    _bounds = {};
    const std::size_t count = mesh.Vertices.size();
    if (count > Mesh::MostVertices) return Log::Error("mesh of {}: {} vertices are too many", GetObject().Name, count);
    for (const int corner : mesh.Triangles)
        if (corner < 0 || std::size_t(corner) >= count)
            return Log::Error("mesh of {}: a triangle leads to vertex {} of {}", GetObject().Name, corner, count);
    if (count == 0) return;

    // Starts at a real vertex, so that the bounds hold nothing but the shape.
    _bounds = {mesh.Vertices[0], mesh.Vertices[0]};
    _vertices.resize(count);
    for (std::size_t i = 0; i < count; ++i) {
        Vertex& vertex = _vertices[i];
        const Vec2 at = vertex.Position = mesh.Vertices[i];
        _bounds.Min = {std::min(_bounds.Min.x, at.x), std::min(_bounds.Min.y, at.y)};
        _bounds.Max = {std::max(_bounds.Max.x, at.x), std::max(_bounds.Max.y, at.y)};
        if (i < mesh.Colors.size()) vertex.Color = mesh.Colors[i].Packed();
        const Vec2 uv = i < mesh.Uvs.size() ? mesh.Uvs[i] : Vec2(0, 0);
        vertex.Uv = {2, 2};  // outside every page, where all is white
        vertex.Place = PackPlace({std::clamp(uv.x, 0.0f, 1.0f), std::clamp(uv.y, 0.0f, 1.0f)});
    }
    // Drops indices left over from an incomplete triangle: of 8, 6 are kept.
    _indices.assign(mesh.Triangles.begin(), mesh.Triangles.end() - std::ptrdiff_t(mesh.Triangles.size() % 3));
}

// Copies the material in use at the first call, or makes a "Sprite" one where none is set. Later
// calls return that same copy, and put it back in use if SetMaterial had replaced it.
Material& MeshRenderer::OwnMaterial() {
    if (!_own) _own = _material ? _material->Copy() : std::make_unique<Material>("Sprite");
    _material = _own.get();
    return *_own;
}

void MeshRenderer::Draw(DrawList& list) {
    if (_indices.empty() || Tint.A <= 0) return;
    list.SetMaterial(_material.Get());
    list.Triangles(_vertices, _indices, GetObject().World(), Tint);
    list.SetMaterial(nullptr);
}

// ---- lines

void LineRenderer::Describe(Fields<LineRenderer>& f) {
    f.Base<Renderable>();
    f("points", &LineRenderer::SetPointList);
    f("width", &LineRenderer::SetWidth);
    f("startWidth", &LineRenderer::StartWidth);
    f("endWidth", &LineRenderer::EndWidth);
    f("color", &LineRenderer::SetColor);
    f("startColor", &LineRenderer::StartColor);
    f("endColor", &LineRenderer::EndColor);
    f("closed", &LineRenderer::IsClosed);
    f("roundEnds", &LineRenderer::HasRoundEnds);
    f("material", &LineRenderer::SetMaterialName);
}

// Leaves out a point within 1e-5 of the last one kept: Draw divides by the distance between
// neighbours to get directions, which fails for a distance of 0.
void LineRenderer::SetPoints(std::span<const Vec2> points) {
    _points.clear();
    for (const Vec2 point : points)
        if (_points.empty() || glm::distance(_points.back(), point) > 1e-5f) _points.push_back(point);
    _bounds = _points.empty() ? Rect{} : Rect{_points[0], _points[0]};
    for (const Vec2 point : _points) {
        _bounds.Min = glm::min(_bounds.Min, point);
        _bounds.Max = glm::max(_bounds.Max, point);
    }
}

// The widths are in the object's space, so the edge is added before the placement, which then
// scales it with the line.
Rect LineRenderer::Bounds() const {
    const Vec2 edge(std::max(StartWidth, EndWidth));
    return GetObject().World().BoundsOf({_bounds.Min - edge, _bounds.Max + edge});
}

void LineRenderer::Draw(DrawList& list) {
    std::size_t count = _points.size();
    const bool isClosed = IsClosed && count > 2;
    if (isClosed && glm::distance(_points.front(), _points.back()) < 1e-5f) --count;  // last point repeats the first
    if (count < 2) return;
    // Four separate points make three pieces when open and four when closed; the fourth leads back
    // to point 0 through the remainder in `point`.
    const std::size_t steps = isClosed ? count : count - 1;
    const auto point = [&](std::size_t i) { return _points[i % count]; };
    float length = 0;
    for (std::size_t i = 0; i < steps; ++i) length += glm::distance(point(i), point(i + 1));

    _vertices.clear();
    _indices.clear();
    const Placement& at = GetObject().World();
    // Lets the line's border fade out over one pixel, so that no hard steps are seen.
    const float soft = list.PixelSize / std::max(glm::length(at.Y), 1e-6f);
    const auto across = [](Vec2 from, Vec2 to) {
        const Vec2 along = glm::normalize(to - from);
        return Vec2{-along.y, along.x};
    };
    float passed = 0;
    // Adds a row of four vertices across the line at one of its points: transparent at both borders, in full colour
    // between.
    const auto addRow = [&](Vec2 center, Vec2 side, float stretch, float part, float reach) {
        const Color color = Mix(StartColor, EndColor, part);
        const float half = (StartWidth + (EndWidth - StartWidth) * part) / 2 * reach;
        // The fade lies half inside and half outside the true border: a half width of 0.15 with a
        // soft of 0.02 gives 0.14 and 0.16. On very thin lines inner stops at 0 instead of
        // crossing to the other side.
        const float inner = std::max(half - soft / 2, 0.0f), outer = half + soft / 2;
        const std::uint32_t full = color.Packed(), faded = color.WithAlpha(0).Packed();
        const float places[4] = {outer, inner, -inner, -outer};
        for (int k = 0; k < 4; ++k)
            _vertices.push_back({center + side * (places[k] * stretch),
                                 {2, 2},
                                 k == 0 || k == 3 ? faded : full,
                                 PackPlace({part, k < 2 ? 1.0f : 0.0f}),
                                 0,
                                 VertexKind::Picture,
                                 0,
                                 0});
    };
    constexpr int roundSteps = 6;
    const auto addEnd = [&](Vec2 end, Vec2 outwards, float part, bool isStart) {
        const float half = (isStart ? StartWidth : EndWidth) / 2;
        for (int k = 0; k < roundSteps; ++k) {
            // Rows must follow each other along the line: the start runs from its tip (90 degrees)
            // down to 15, the end from 15 up to its tip. The row at 0 degrees is left out, as the
            // line's own outer row stands there.
            const float t = (float(isStart ? roundSteps - k : k + 1)) / roundSteps * 1.5707963f;
            // `outwards` points against the line at its start, so the turn is reversed there;
            // otherwise the strip would twist where the end meets the line.
            const Vec2 side = isStart ? Vec2{outwards.y, -outwards.x} : Vec2{-outwards.y, outwards.x};
            addRow(end + outwards * (half * std::sin(t)), side, 1, part, std::cos(t));
        }
    };

    if (HasRoundEnds && !isClosed) addEnd(point(0), glm::normalize(point(0) - point(1)), 0, true);
    // One row more than there are pieces. On a closed line the last row stands on point 0 again,
    // but with the end's width and colour.
    for (std::size_t i = 0; i <= steps; ++i) {
        const bool isFirst = i == 0 && !isClosed, isLast = i == steps && !isClosed;
        // Adding count - 1 steps back by one point without going below 0.
        const Vec2 before = isFirst ? across(point(0), point(1)) : across(point(i + count - 1), point(i));
        const Vec2 after = isLast ? before : across(point(i), point(i + 1));
        // Turns the row of vertices at a bend halfway between both directions, and makes it longer, so that the line
        // keeps its width. Sharp bends are cut off.
        const Vec2 sum = before + after;
        // Where the line turns straight back, both directions cancel out and the sum has no
        // direction to normalize.
        const Vec2 side = glm::length(sum) > 1e-3f ? glm::normalize(sum) : before;
        // At a right angle the dot product is 0.707, so the row becomes 1.414 times as long; 3 is
        // the limit.
        addRow(point(i), side, std::min(1 / std::max(glm::dot(side, before), 1e-3f), 3.0f),
               length > 0 ? passed / length : 0, 1);
        if (i < steps) passed += glm::distance(point(i), point(i + 1));
    }
    if (HasRoundEnds && !isClosed) addEnd(point(steps), glm::normalize(point(steps) - point(steps - 1)), 1, false);

    // Joins each row with the next by three bands, fade, full colour and fade, of two triangles
    // each; the first band is 0, 1, 5 and 0, 5, 4.
    for (std::uint32_t row = 0; row + 8 <= _vertices.size(); row += 4)
        for (std::uint32_t k = row; k < row + 3; ++k)
            _indices.insert(_indices.end(), {k, k + 1, k + 5, k, k + 5, k + 4});
    list.SetMaterial(_material.Get());
    list.Triangles(_vertices, _indices, at);
    list.SetMaterial(nullptr);
}
