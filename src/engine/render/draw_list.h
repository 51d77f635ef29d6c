#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/render/gl/material.h"
#include "engine/render/pictures/sprite.h"

struct Vertex {
    Vec2 Position;
    Vec2 Uv;
    std::uint32_t Color = 0xffffffff;  // straight alpha
    std::uint32_t Place = 0;  // 0..1 over the whole shape for shaders with patterns of their own; see `PackPlace`
    std::uint16_t Page = 0;   // see `Texture::PageNumber`
    std::uint8_t Kind = 0;    // what the page holds there: see `VertexKind`
    std::uint8_t Gray = 0;    // 255 takes all colour out, for what is locked
    float Width = 0;          // letters: added to the distance field, so below 0 the letter is thinner
};
static_assert(sizeof(Vertex) == 32);

namespace VertexKind {
constexpr std::uint8_t Picture = 0,  // colours
    Letter = 1,                      // a letter's distance field in the alpha channel; see `text/letter_field.h`
    Light = 2;                       // colours that brighten what lies below: glows, sparks
}

/// Packs a point between (0, 0) and (1, 1) into two parts of 16 bits each, x in the lower half.
constexpr std::uint32_t PackPlace(Vec2 place) {
    return std::uint32_t(place.x * 65535 + 0.5f) | std::uint32_t(place.y * 65535 + 0.5f) << 16;
}

/// Triangles ready to be drawn, in batches that share material and clipping. A canvas keeps its list until something
/// changes; the world's list is filled anew each frame, in the same memory.
class DrawList {
public:
    struct Batch {
        Ref<const Material> material;  // null for the common one
        Ref<const Texture> texture;    // null for the pages of atlases and fonts
        std::optional<Rect> clip;      // in the list's own space
        int mask = 0;                  // > 0: seen only inside all masks up to this depth; see `BeginMask`
        std::uint32_t firstIndex = 0, indexCount = 0;
        bool writesMask = false, startsMask = false;
    };
    /// How many masks may lie within each other. A mask that lies deeper hides nothing.
    static constexpr int DeepestMask = 7;

    /// The size of a screen's pixel in the list's units, 0 while it is not known; lines soften their edges by it.
    float PixelSize = 0;
    /// True while something covers the whole screen: sprites still to be read are then left out, instead of being
    /// waited for.
    bool IsCovered = false;

    void Clear();
    bool IsEmpty() const { return _indices.empty(); }

    // ---- state of what is added from here on
    void SetMaterial(const Material* material);
    /// Shows what is added until `PopClip` only inside this rectangle, and inside the clips around it.
    void PushClip(const Rect& clip);
    void PopClip();
    /// Begins a mask. What is added until `EndMask` is not seen: it is the shape inside which all that follows until
    /// `PopMask` is seen. Pixels with less opacity than their vertex's `Width`, or than half when `Width` is 0, do not
    /// belong to the shape.
    void BeginMask();
    void EndMask();
    void PopMask();

    // ---- shapes
    void Sprite(const ::Sprite& sprite, const Placement& at, Color color = {}, std::uint8_t gray = 0);
    /// Draws a sprite stretched to fill a rectangle. One with a border is drawn as nine slices, whose corners keep
    /// their size while there is room.
    void Sprite(const ::Sprite& sprite, const Rect& into, const Placement& at, Color color = {}, std::uint8_t gray = 0);
    /// Adds a sprite to the shape of a mask: only its pixels with more opacity than `cutoff` count.
    void MaskSprite(const ::Sprite& sprite, const Placement& at, float cutoff);
    /// Draws a part of a sprite into a rectangle; `uv` is a part of the sprite's own `Uv`.
    void Quad(const ::Sprite& sprite, const Rect& uv, const Rect& into, const Placement& at, Color color,
              std::uint8_t gray = 0);
    void Picture(const Texture& texture, const Rect& into, const Placement& at, Color color = {});
    /// Draws any triangles, their positions moved and scaled by `at`.
    void Triangles(std::span<const Vertex> vertices, std::span<const std::uint32_t> indices, const Placement& at = {},
                   Color tint = {});
    /// Draws four-sided shapes, such as letters and particles: four vertices each, counter-clockwise from the lower
    /// left corner.
    void Quads(std::span<const Vertex> vertices, const Placement& at = {}, Color tint = {});
    /// Adds all shapes of another list, moved and tinted, such as those of a canvas to the screen's list.
    void Append(const DrawList& other, const Placement& at = {}, Color tint = {});

    /// Lets everything in the list be drawn with this material instead of its own.
    void ReplaceMaterials(const Material* material);

    std::span<const Vertex> Vertices() const { return _vertices; }
    std::span<const std::uint32_t> Indices() const { return _indices; }
    std::span<const Batch> Batches() const { return _batches; }
    /// A number that grows with every change of the list.
    unsigned Version() const { return _version; }

private:
    Batch& BatchFor(const Texture* texture);
    Vertex* AddQuad(const Texture* texture);
    void FillQuad(const Texture* page, const Rect& uv, const Rect& into, const Rect& place, const Placement& at,
                  std::uint32_t color, std::uint8_t gray);

    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::vector<Batch> _batches;
    std::vector<Rect> _clips;
    const Material* _material = nullptr;
    const Texture* _texture = nullptr;  // of the last batch
    int _mask = 0;
    bool _writesMask = false, _needsBatch = true;
    unsigned _version = 0;
};
