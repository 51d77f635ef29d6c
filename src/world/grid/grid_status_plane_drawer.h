#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/render/components/renderable.h"
#include "engine/render/draw_list.h"
#include "engine/render/gl/material.h"

/// Draws coloured cells over the ground, such as those that show where a building fits. Each covers one cell of the
/// grid or a block of cells, and has one of the palette's 25 colours.
class GridStatusPlaneDrawer : public Renderable {
public:
    /// Makes a new grid without colours. `scaleCoefficient` is how many cells wide and high each coloured square is.
    void ReCreationGrid(int scaleCoefficient, Int2 gridSize);
    /// Colours the block in which the cell lies. Numbers beyond the palette begin again at its start.
    void SetColorNode(Int2 cell, int color);
    void SetMaterialOpacity(float opacity) { _opacity = opacity; }
    /// Shows the coloured cells on closed land as well (`StencilAlways`), or hides them there (`StencilNotEqual`), as
    /// at first.
    void SetMaterialStencilParams(int compParam);
    static constexpr int StencilNotEqual = 6, StencilAlways = 8;

    Int2 Size() const { return _size; }  // in blocks
    /// The colour of this number in the palette, in the form that vertices carry.
    static std::uint32_t ColorOf(int color);

    Rect Bounds() const override;
    void Draw(DrawList& list) override;

protected:
    void OnCreate() override { SetSorting(SortingLayers::Zones, 1); }

private:
    static constexpr std::uint8_t Nothing = 255;
    void AddBlock(int x, int y, std::uint8_t color);

    int _scaleCoefficient = 1;
    Int2 _size{0, 0};
    std::vector<std::uint8_t> _colors;  // row by row
    float _opacity = 1;
    std::unique_ptr<Material> _ownMaterial;  // null while the shared material serves
    std::vector<Vertex> _vertices;           // kept from frame to frame for their memory
};
