#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/render/components/renderable.h"
#include "engine/render/draw_list.h"
#include "engine/scene/object.h"

/// A shape made of triangles. Uvs go from (0, 0) in the lower left corner of the shape's picture to (1, 1); uvs and
/// colours may be missing, or fewer than vertices.
struct Mesh {
    static constexpr std::size_t MostVertices = 65000;
    std::vector<Vec2> Vertices, Uvs;
    std::vector<Color> Colors;
    std::vector<int> Triangles;  // indices of vertices, three for each triangle

    void Clear();
    /// Adds a four-sided shape as two triangles, its corners counter-clockwise from the lower left one. Returns the
    /// index of its first vertex.
    int AddQuad(const Rect& area, Color color = {});
    int AddQuad(Vec2 a, Vec2 b, Vec2 c, Vec2 d, Color color = {});
};

/// Shows a mesh where its object stands, in the mesh's colours or as the material draws it. A mesh with too many
/// vertices, or with triangles whose vertices are missing, is logged and not shown.
class MeshRenderer : public Renderable {
public:
    Color Tint;

    void SetMesh(const Mesh& mesh);
    void SetMaterial(const Material* material) { _material = material; }
    /// Gives this mesh its own copy of the shared material.
    Material& OwnMaterial();

    Rect Bounds() const override { return GetObject().World().BoundsOf(_bounds); }
    void Draw(DrawList& list) override;

    static void Describe(Fields<MeshRenderer>& f);

private:
    void SetMaterialName(const std::string& name) { SetMaterial(Materials::Get().Find(name)); }

    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    Rect _bounds;
    Ref<const Material> _material;
    std::unique_ptr<Material> _own;
};

/// A line through points, with widths and colours that change evenly from its start to its end.
class LineRenderer : public Renderable {
public:
    float StartWidth = 0.1f, EndWidth = 0.1f;
    Color StartColor, EndColor;
    bool IsClosed = false;
    bool HasRoundEnds = false;

    /// Sets the line's points, in the space of the line's object.
    void SetPoints(std::span<const Vec2> points);
    void SetPoints(std::initializer_list<Vec2> points) { SetPoints(std::span(points.begin(), points.size())); }
    const std::vector<Vec2>& Points() const { return _points; }
    void SetWidth(float width) { StartWidth = EndWidth = width; }
    void SetColor(Color color) { StartColor = EndColor = color; }
    void SetMaterial(const Material* material) { _material = material; }

    Rect Bounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(Fields<LineRenderer>& f);

private:
    void SetPointList(std::vector<Vec2> points) { SetPoints(points); }
    void SetMaterialName(const std::string& name) { SetMaterial(Materials::Get().Find(name)); }

    std::vector<Vec2> _points;  // without points that repeat the one before
    Rect _bounds;
    Ref<const Material> _material;
    std::vector<Vertex> _vertices;  // kept to reuse their memory
    std::vector<std::uint32_t> _indices;
};
