#include "world/grid/grid_status_plane_drawer.h"

#include <algorithm>
#include <cmath>

#include "content/visual_elements_list.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"

namespace {

// The palette by its numbers, five in a row. 0 is the colour of free cells, 7 of forbidden ones, 9 of taken ones, and
// 10 of those on which workers walk.
constexpr std::uint32_t Rgba(std::uint32_t hex) {
    return (hex >> 24) | (hex >> 8 & 0xff00) | (hex << 8 & 0xff0000) | (hex << 24);
}
constexpr std::uint32_t Palette[] = {
    Rgba(0xffffff30), Rgba(0xf7b13d90), Rgba(0xf2d24a90), Rgba(0x5fc9a090), Rgba(0x5aa9e690),
    Rgba(0xa98bd690), Rgba(0xe2705c90), Rgba(0xe8483c90), Rgba(0x9ccc4f90), Rgba(0x9cf05a2c),
    Rgba(0xfff6d890), Rgba(0x8a5a3c90), Rgba(0x3f7fb590), Rgba(0xd65c9c90), Rgba(0x2f9e6e90),
    Rgba(0xffd1dc90), Rgba(0x7a6ad890), Rgba(0x4ac7c790), Rgba(0xc7a24a90), Rgba(0x9aa5b190),
    Rgba(0x5b6b7a90), Rgba(0xb8e05a90), Rgba(0xff8f6b90), Rgba(0x6bd0ff90), Rgba(0x3a2f5f90)};

}  // namespace

std::uint32_t GridStatusPlaneDrawer::ColorOf(int color) {
    return Palette[std::size_t(color) % std::size(Palette)];
}

void GridStatusPlaneDrawer::ReCreationGrid(int scaleCoefficient, Int2 gridSize) {
    _scaleCoefficient = scaleCoefficient;
    _size = (gridSize + scaleCoefficient - 1) / scaleCoefficient;
    _colors.assign(std::size_t(_size.x) * std::size_t(_size.y), Nothing);
}

void GridStatusPlaneDrawer::SetColorNode(Int2 cell, int color) {
    const Int2 block = cell / _scaleCoefficient;
    if (cell.x < 0 || cell.y < 0 || block.x >= _size.x || block.y >= _size.y) return;
    _colors[std::size_t(block.x) + std::size_t(block.y) * std::size_t(_size.x)] =
        std::uint8_t(std::size_t(color) % std::size(Palette));
}

void GridStatusPlaneDrawer::SetMaterialStencilParams(int compParam) {
    const Material* shared = VisualElementsList::MaterialsList(TypeMaterials::Colors);
    if (!shared) return;
    if (!_ownMaterial) _ownMaterial = shared->Copy();
    _ownMaterial->MarkMode = compParam == StencilAlways ? Material::Marks::Ignore : Material::Marks::Avoid;
}

Rect GridStatusPlaneDrawer::Bounds() const {
    const Vec2 end = Vec2(_size * _scaleCoefficient);
    const float left = VectorExtension::toWorldDimension(Vec2(0, end.y)).x;
    const float right = VectorExtension::toWorldDimension(Vec2(end.x, 0)).x;
    const Vec2 place = GetObject().WorldPosition();
    return {place + Vec2(left, VectorExtension::toWorldDimension(end).y), place + Vec2(right, 0)};
}

void GridStatusPlaneDrawer::Draw(DrawList& list) {
    const Camera* camera = InteractionSystem::CameraControl().GetCamera();
    if (!camera || _colors.empty()) return;
    // Draws only the cells on the screen, a few of the world's many thousands. Along the screen's upright edges x - y
    // is the same for all cells, along the level ones x + y.
    const Placement& place = GetObject().World();
    const Rect view{camera->View().Min - place.Origin, camera->View().Max - place.Origin};
    const float scale = float(_scaleCoefficient);
    const Vec2 upperLeft = VectorExtension::toGridDimension({view.Min.x, view.Max.y}) / scale;
    const Vec2 lowerRight = VectorExtension::toGridDimension({view.Max.x, view.Min.y}) / scale;
    const float left = upperLeft.x - upperLeft.y, right = lowerRight.x - lowerRight.y;
    const float top = upperLeft.x + upperLeft.y, bottom = lowerRight.x + lowerRight.y;
    _vertices.clear();
    for (int y = 0; y < _size.y; ++y) {
        const int from = std::max(0, int(std::floor(std::max(left + float(y), top - float(y)))) - 1);
        const int to = std::min(_size.x, int(std::ceil(std::min(right + float(y), bottom - float(y)))) + 1);
        for (int x = from; x < to; ++x)
            if (const std::uint8_t color = _colors[std::size_t(x) + std::size_t(y) * std::size_t(_size.x)];
                color != Nothing)
                AddBlock(x, y, color);
    }
    // Draws the cells by default with the shared material, which leaves out closed land, where nothing can be placed.
    list.SetMaterial(_ownMaterial ? _ownMaterial.get() : VisualElementsList::MaterialsList(TypeMaterials::Colors));
    list.Quads(_vertices, place, Color(1, 1, 1, _opacity));
    list.SetMaterial(nullptr);
}

void GridStatusPlaneDrawer::AddBlock(int x, int y, std::uint8_t color) {
    constexpr float Gap = 0.04f;  // between blocks, so that the player can count them
    const float scale = float(_scaleCoefficient);
    const float x0 = (float(x) + Gap) * scale, x1 = (float(x) + 1 - Gap) * scale;
    const float y0 = (float(y) + Gap) * scale, y1 = (float(y) + 1 - Gap) * scale;
    for (const Vec2 corner : {Vec2(x0, y1), Vec2(x1, y1), Vec2(x1, y0), Vec2(x0, y0)}) {
        Vertex& vertex = _vertices.emplace_back();
        vertex.Position = VectorExtension::toWorldDimension(corner);
        vertex.Uv = {2, 2};  // outside every page of pictures, where all is white
        vertex.Color = Palette[color];
    }
}
