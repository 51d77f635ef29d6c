/*
 * Draws a world's grid as a picture 1280 units wide. The constructor fits the scale to the world,
 * `Paint` colours the ground pixel by pixel and then lays the outlines over it, and `Save` writes
 * the result. World y falls downwards from 0 at the top, so it changes its sign on the way to
 * pixels and back.
 */
#include "tools/world_painter.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/render/pictures/picture_file.h"
#include "gamedata/world/vector_extension.h"

namespace {

class WorldPainter {
public:
    // The grid's corners give the picture's edges: (0, size.y) the left one, (size.x, 0) the right
    // one and `size` the bottom. A world 64 units wide and 32 high gets the scale 20 and 1281 by
    // 641 pixels; the extra pixel keeps points on the far edges inside.
    explicit WorldPainter(const WorldStructureDataItem& world) : _world(world) {
        const Int2 size = world.Size;
        _left = VectorExtension::toWorldDimension(Int2(0, size.y)).x;
        const Vec2 far = VectorExtension::toWorldDimension(size),
                   right = VectorExtension::toWorldDimension(Int2(size.x, 0));
        _scale = 1280 / (right.x - _left);
        _size = Int2(1280, -far.y * _scale) + 1;
        _pixels.resize(std::size_t(_size.x) * std::size_t(_size.y), Color(0.16f, 0.36f, 0.48f).Packed());
    }
    void Paint() {
        for (int y = 0; y < _size.y; ++y)
            for (int x = 0; x < _size.x; ++x) PaintCell({x, y});
        // The outlines come after the cells, which would cover them. The remainder joins the last
        // key point to the first.
        for (const WorldStructureDataTerritory& territory : _world.Territories)
            for (std::size_t i = 0; i < territory.KeyPoints.size(); ++i)
                PaintLine(territory.KeyPoints[i], territory.KeyPoints[(i + 1) % territory.KeyPoints.size()]);
    }
    bool Save(const std::filesystem::path& file) const {
        return WritePicture(file, _size, {reinterpret_cast<const std::uint8_t*>(_pixels.data()), _pixels.size() * 4});
    }

private:
    void PaintCell(Int2 pixel) {
        const Vec2 grid = VectorExtension::toGridDimension({_left + float(pixel.x) / _scale, -float(pixel.y) / _scale});
        // Rounds down, not towards zero: -0.3 becomes -1 and is rejected below, where a plain cast
        // would make it cell 0.
        const Int2 cell(glm::floor(grid));
        if (cell.x < 0 || cell.y < 0 || cell.x >= _world.Size.x || cell.y >= _world.Size.y) return;
        const NodeLinearMatrix node = _world[cell];
        if (!node.TerritoryId) return;
        constexpr Color colors[] = {{0.95f, 0.77f, 0.36f}, {0.56f, 0.78f, 0.42f}, {0.93f, 0.55f, 0.47f},
                                    {0.60f, 0.67f, 0.90f}, {0.85f, 0.62f, 0.86f}, {0.47f, 0.80f, 0.76f}};
        // Blocks of two by two cells alternate in brightness: cells (0, 0) and (1, 1) get 0.95,
        // cell (2, 0) gets 1.
        const float light = (node.Interactable ? 1 : 0.6f) * ((cell.x / 2 + cell.y / 2) % 2 ? 1 : 0.95f);
        // Id 0 means no territory, so the colours count from 1 and repeat after six: territory 7
        // looks like territory 1.
        Set(pixel, colors[(node.TerritoryId - 1) % std::size(colors)] * Color(light, light, light));
    }
    void PaintLine(Vec2 from, Vec2 to) {
        // Two steps for each pixel of length leave no gaps; the added one keeps the division below
        // valid for a line of no length.
        const int steps = int(glm::length(to - from) * _scale * 2) + 1;
        for (int i = 0; i <= steps; ++i) {
            const Vec2 at = glm::mix(from, to, float(i) / float(steps));
            const Int2 pixel((at.x - _left) * _scale, -at.y * _scale);
            for (const Int2 side : {Int2(0, 0), Int2(1, 0), Int2(0, 1)}) Set(pixel + side, {0.25f, 0.18f, 0.12f});
        }
    }
    // Drops pixels outside the picture, so that callers may draw over its edge.
    void Set(Int2 pixel, Color color) {
        if (pixel.x >= 0 && pixel.y >= 0 && pixel.x < _size.x && pixel.y < _size.y)
            _pixels[std::size_t(pixel.y) * std::size_t(_size.x) + std::size_t(pixel.x)] = color.Packed();
    }

    const WorldStructureDataItem& _world;
    float _left = 0, _scale = 1;  // the picture's left edge in the world; pixels for each unit of it
    Int2 _size{0, 0};
    std::vector<std::uint32_t> _pixels;
};

}  // namespace

bool PaintWorld(const WorldStructureDataItem& world, const std::filesystem::path& file) {
    WorldPainter painter(world);
    painter.Paint();
    return painter.Save(file);
}
