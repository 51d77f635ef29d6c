/*
 * Collects shapes as vertices and indices, split into batches that each share one texture,
 * material, clip and mask state. Changing a state merely sets `_needsBatch`; the next shape calls
 * `BatchFor`, which extends the last batch or begins another. A batch is a run of indices from
 * `firstIndex`, so a shape must append its indices at the end right after asking for its batch.
 * `Append` replays another list's batches within the state of this one.
 */
#include "engine/render/draw_list.h"

#include <algorithm>
#include <cassert>

#include "engine/render/gl/texture.h"

namespace {
constexpr Rect WholePlace{{0, 0}, {1, 1}};

/// The texture, if it needs a batch of its own; null for a page of an atlas or font, which each vertex names itself.
const Texture* OwnTexture(const Texture* texture) {
    // As pages answer null, sprites from different pages can share a batch with each other and
    // with plain triangles.
    return texture && texture->UseOf() != Texture::Use::Page ? texture : nullptr;
}

// Multiplies two packed colours channel by channel, where 255 counts as 1. Adding 128 and the high
// byte divides by 255 with rounding, without a division: 128 times 128 gives 64, and 255 times 255
// stays 255.
std::uint32_t Multiply(std::uint32_t a, std::uint32_t b) {
    std::uint32_t product = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const std::uint32_t part = (a >> shift & 255) * (b >> shift & 255) + 128;
        product |= ((part + (part >> 8)) >> 8) << shift;
    }
    return product;
}

// Rectangles that do not meet give an empty one, never one turned inside out: 0 to 2 and 5 to 6
// give 5 to 5.
Rect Overlap(const Rect& a, const Rect& b) {
    const Vec2 min{std::max(a.Min.x, b.Min.x), std::max(a.Min.y, b.Min.y)};
    return {min, {std::max(min.x, std::min(a.Max.x, b.Max.x)), std::max(min.y, std::min(a.Max.y, b.Max.y))}};
}
}  // namespace

void DrawList::Clear() {
    _vertices.clear();
    _indices.clear();
    _batches.clear();
    _clips.clear();
    _material = nullptr;
    _mask = 0;
    _writesMask = false;
    // With no batch left, this keeps `BatchFor` from reaching for the last one. It also makes the
    // old `_texture` harmless, as that is set anew before it is compared again.
    _needsBatch = true;
    ++_version;
}

// ---- state

void DrawList::SetMaterial(const Material* material) {
    if (material == _material) return;
    _material = material;
    _needsBatch = true;
}

void DrawList::PushClip(const Rect& clip) {
    // Each clip is stored already cut by those around it, so the top of the stack alone is what
    // applies.
    _clips.push_back(_clips.empty() ? clip : Overlap(_clips.back(), clip));
    _needsBatch = true;
}
void DrawList::PopClip() {
    assert(!_clips.empty());
    _clips.pop_back();
    _needsBatch = true;
}

void DrawList::BeginMask() {
    assert(!_writesMask && "a mask cannot be part of another one's shape");
    // `_mask` is the depth of nesting. At the outermost level, the shape and the members are both
    // added at depth 1, the shape with `_writesMask` set; `PopMask` then returns to 0.
    ++_mask;
    _writesMask = true;
    _needsBatch = true;
    // Begins the mask even when no shape is added to it: nothing is seen inside an empty mask.
    BatchFor(nullptr).startsMask = true;
}
void DrawList::EndMask() {
    assert(_writesMask);
    _writesMask = false;
    _needsBatch = true;
}
void DrawList::PopMask() {
    assert(_mask > 0 && !_writesMask);
    --_mask;
    _needsBatch = true;
}

// Answers the batch for the next indices. The short way out serves runs of shapes with nothing
// changed between them; otherwise the state is compared with that of the last batch.
DrawList::Batch& DrawList::BatchFor(const Texture* texture) {
    if (!_needsBatch && texture == _texture) return _batches.back();
    const auto clip = _clips.empty() ? std::nullopt : std::optional(_clips.back());
    _needsBatch = false;
    _texture = texture;
    if (!_batches.empty()) {
        // Adds to the last batch instead of a new one when a state, such as a clip or a mask, was left and entered
        // again with nothing drawn between.
        Batch& last = _batches.back();
        if (last.texture == texture && last.material == _material && last.clip == clip && last.mask == _mask &&
            last.writesMask == _writesMask && !_writesMask)
            return last;
        // Drops a batch that got no indices, unless it begins a mask, which must happen even
        // without a shape.
        if (last.indexCount == 0 && !last.startsMask) _batches.pop_back();
    }
    Batch& batch = _batches.emplace_back();
    batch.material = _material;
    batch.texture = texture;
    batch.clip = clip;
    batch.mask = _mask;
    batch.writesMask = _writesMask;
    batch.firstIndex = std::uint32_t(_indices.size());
    return batch;
}

// ---- shapes

/// Makes room for the four corners of a quad, with its triangles, and answers the first corner.
Vertex* DrawList::AddQuad(const Texture* texture) {
    // The batch comes first: a new one takes the present end of `_indices` as its start, so
    // growing them earlier would leave this quad out.
    BatchFor(texture).indexCount += 6;
    const auto first = std::uint32_t(_vertices.size());
    _vertices.resize(first + 4);
    const std::size_t at = _indices.size();
    _indices.resize(at + 6);
    std::uint32_t* index = &_indices[at];
    // Two triangles share the diagonal from the first to the third corner: 0, 1, 2 and 0, 2, 3.
    index[0] = index[3] = first;
    index[1] = first + 1;
    index[2] = index[4] = first + 2;
    index[5] = first + 3;
    ++_version;
    // The pointer holds only until more vertices are added, since growing the vector can move
    // them.
    return &_vertices[first];
}

// Writes one quad: `into` is its rectangle before `at` is applied, `uv` its part of the texture,
// and `place` the part of the whole picture that it covers, from 0 to 1. The corners go round from
// the lower left, in the order that `AddQuad` expects.
void DrawList::FillQuad(const Texture* page, const Rect& uv, const Rect& into, const Rect& place, const Placement& at,
                        std::uint32_t color, std::uint8_t gray) {
    Vertex* corner = AddQuad(OwnTexture(page));
    // Two edge vectors are enough for all four corners, because the placement keeps parallel sides
    // parallel.
    const Vec2 right = at.X * (into.Max.x - into.Min.x), up = at.Y * (into.Max.y - into.Min.y);
    const Vec2 lowerLeft = at.Apply(into.Min);
    const auto number = std::uint16_t(page ? page->PageNumber() : 0);
    corner[0] = {lowerLeft, uv.Min, color, PackPlace(place.Min), number, VertexKind::Picture, gray, 0};
    corner[1] = {lowerLeft + right,
                 {uv.Max.x, uv.Min.y},
                 color,
                 PackPlace({place.Max.x, place.Min.y}),
                 number,
                 VertexKind::Picture,
                 gray,
                 0};
    corner[2] = {lowerLeft + right + up, uv.Max, color, PackPlace(place.Max), number, VertexKind::Picture, gray, 0};
    corner[3] = {lowerLeft + up, {uv.Min.x, uv.Max.y}, color, PackPlace({place.Min.x, place.Max.y}),
                 number,         VertexKind::Picture,  gray,  0};
}

void DrawList::Sprite(const ::Sprite& sprite, const Placement& at, Color color, std::uint8_t gray) {
    FillQuad(sprite.Page, sprite.Uv, sprite.Bounds, WholePlace, at, color.Packed(), gray);
}

void DrawList::MaskSprite(const ::Sprite& sprite, const Placement& at, float cutoff) {
    Sprite(sprite, at);
    // Stores the cut-off in the last four vertices, which works because this form of `Sprite` adds
    // exactly one quad. A cut-off of 0 is raised to 0.001, to differ from the 0 that ordinary
    // quads carry in `Width`.
    for (std::size_t i = _vertices.size() - 4; i < _vertices.size(); ++i) _vertices[i].Width = std::max(cutoff, 1e-3f);
}

void DrawList::Quad(const ::Sprite& sprite, const Rect& uv, const Rect& into, const Placement& at, Color color,
                    std::uint8_t gray) {
    FillQuad(sprite.Page, uv, into, WholePlace, at, color.Packed(), gray);
}

void DrawList::Picture(const Texture& texture, const Rect& into, const Placement& at, Color color) {
    // The vertical coordinates are swapped: the lower edge takes 1 and the upper edge 0.
    FillQuad(&texture, {{0, 1}, {1, 0}}, into, WholePlace, at, color.Packed(), 0);
}

// Without a border the sprite is stretched as one quad. With one it is cut into three by three
// parts: the corners keep their proportions, the edges stretch along one axis and the middle along
// both.
void DrawList::Sprite(const ::Sprite& sprite, const Rect& into, const Placement& at, Color color, std::uint8_t gray) {
    if (!sprite.HasBorder()) return FillQuad(sprite.Page, sprite.Uv, into, WholePlace, at, color.Packed(), gray);
    const Vec2 size = into.Size(), natural = sprite.Size();
    if (size.x <= 0 || size.y <= 0) return;
    const glm::vec4& border = sprite.Border;
    // Shrinks borders that do not fit into the rectangle all by the same factor, so that the sprite's corners keep
    // their shape.
    const float fit =
        std::min({1.0f, size.x / std::max(border.x + border.z, 1e-6f), size.y / std::max(border.y + border.w, 1e-6f)});
    // Borders are left, bottom, right and top in x, y, z and w. With 10 on the left and right and
    // a width of 15, `fit` is 0.75 if the height allows it: both shrink to 7.5 and the middle
    // column vanishes.
    const float x[4] = {into.Min.x, into.Min.x + border.x * fit, into.Max.x - border.z * fit, into.Max.x};
    const float y[4] = {into.Min.y, into.Min.y + border.y * fit, into.Max.y - border.w * fit, into.Max.y};
    const Vec2 uvSize = sprite.Uv.Max - sprite.Uv.Min;
    // Turns a distance within the sprite into a texture coordinate. If the sprite is 40 wide and
    // its `Uv` runs from 0.25 to 0.75, a border of 10 ends at 0.375. The unshrunk borders are
    // used, so a shrunk corner still shows its whole picture.
    const auto u = [&](float units) { return sprite.Uv.Min.x + uvSize.x * units / natural.x; };
    const auto v = [&](float units) { return sprite.Uv.Min.y + uvSize.y * units / natural.y; };
    const float us[4] = {u(0), u(border.x), u(natural.x - border.z), u(natural.x)};
    const float vs[4] = {v(0), v(border.y), v(natural.y - border.w), v(natural.y)};
    // The stretched middle of a sprite reaches from the middle of its first texel to the middle of its last one.
    const auto inset = [](float from, float to) {
        // The inset is at most half the span, so that the two ends meet at worst and do not cross.
        // Its sign follows the direction, as coordinates may run downwards.
        const float half = std::min(0.5f / float(Texture::PageSize), std::abs(to - from) / 2);
        return to > from ? half : -half;
    };
    const float insetU = inset(us[1], us[2]), insetV = inset(vs[1], vs[2]);
    const std::uint32_t packed = color.Packed();
    for (int row = 0; row < 3; ++row) {
        if (y[row + 1] <= y[row]) continue;
        for (int column = 0; column < 3; ++column) {
            if (x[column + 1] <= x[column]) continue;
            Rect uv{{us[column], vs[row]}, {us[column + 1], vs[row + 1]}};
            if (column == 1) uv.Min.x += insetU, uv.Max.x -= insetU;
            if (row == 1) uv.Min.y += insetV, uv.Max.y -= insetV;
            const Rect part{{x[column], y[row]}, {x[column + 1], y[row + 1]}};
            // Tells where the part lies in the whole rectangle, so that the nine quads together
            // cover 0 to 1 like a single one.
            const Rect place{(part.Min - into.Min) / size, (part.Max - into.Min) / size};
            FillQuad(sprite.Page, uv, part, place, at, packed, gray);
        }
    }
}

void DrawList::Triangles(std::span<const Vertex> vertices, std::span<const std::uint32_t> indices, const Placement& at,
                         Color tint) {
    if (indices.empty()) return;
    BatchFor(nullptr).indexCount += std::uint32_t(indices.size());
    const auto first = std::uint32_t(_vertices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
    for (std::size_t i = first; i < _vertices.size(); ++i) _vertices[i].Position = at.Apply(_vertices[i].Position);
    // White would change nothing, so the pass over the colours is skipped.
    if (const std::uint32_t packed = tint.Packed(); packed != 0xffffffff)
        for (std::size_t i = first; i < _vertices.size(); ++i)
            _vertices[i].Color = Multiply(_vertices[i].Color, packed);
    const std::size_t start = _indices.size();
    _indices.resize(start + indices.size());
    // The given indices count from the caller's first vertex. With 100 vertices already here,
    // index 2 becomes 102.
    for (std::size_t i = 0; i < indices.size(); ++i) _indices[start + i] = indices[i] + first;
    ++_version;
}

// Takes the vertices in fours, with corners in the order of `AddQuad`. A remainder of fewer than
// four is ignored: ten vertices make two quads.
void DrawList::Quads(std::span<const Vertex> vertices, const Placement& at, Color tint) {
    const std::uint32_t packed = tint.Packed();
    for (std::size_t i = 0; i + 3 < vertices.size(); i += 4) {
        Vertex* corners = AddQuad(nullptr);
        for (int k = 0; k < 4; ++k) {
            corners[k] = vertices[i + k];
            corners[k].Position = at.Apply(corners[k].Position);
            if (packed != 0xffffffff) corners[k].Color = Multiply(corners[k].Color, packed);
        }
    }
}

// Copies all vertices at once, then goes through the batches, so that each one's material, clip
// and mask combine with the state that holds here. That state is the same again at the end.
void DrawList::Append(const DrawList& other, const Placement& at, Color tint) {
    if (other._batches.empty()) return;
    const std::uint32_t packed = tint.Packed();
    const auto firstVertex = std::uint32_t(_vertices.size());
    _vertices.insert(_vertices.end(), other._vertices.begin(), other._vertices.end());
    if (at != Placement{})
        for (std::size_t i = firstVertex; i < _vertices.size(); ++i)
            _vertices[i].Position = at.Apply(_vertices[i].Position);
    if (packed != 0xffffffff)
        for (std::size_t i = firstVertex; i < _vertices.size(); ++i)
            _vertices[i].Color = Multiply(_vertices[i].Color, packed);

    const Material* const material = _material;
    const int mask = _mask;
    const bool writesMask = _writesMask;
    for (const Batch& source : other._batches) {
        // The vertices of a batch that is left out have been copied already; they stay, but no
        // index refers to them.
        if (source.texture.IsLost() || source.material.IsLost()) continue;
        // A batch without a material of its own takes the one set in this list.
        if (source.material) SetMaterial(source.material.Get());
        if (source.clip) PushClip(at.BoundsOf(*source.clip));
        // Mask depths in the other list count from its own start, so the depth here is added: a
        // batch at depth 1, appended inside one mask, ends up at 2. Batches that write a mask
        // always pass through here and are not merged with earlier ones.
        if (mask + source.mask != _mask || source.writesMask || writesMask != _writesMask || source.startsMask) {
            _mask = mask + source.mask;
            _writesMask = writesMask || source.writesMask;
            _needsBatch = true;
        }
        Batch& batch = BatchFor(source.texture.Get());
        batch.startsMask |= source.startsMask;
        batch.indexCount += source.indexCount;
        const std::size_t start = _indices.size();
        _indices.resize(start + source.indexCount);
        // Indices refer to the other list's vertices, which now begin at `firstVertex`.
        for (std::uint32_t i = 0; i < source.indexCount; ++i)
            _indices[start + i] = other._indices[source.firstIndex + i] + firstVertex;
        if (source.clip) PopClip();
        // Goes back to this list's material, so that the next batch without one does not get that
        // of its predecessor.
        SetMaterial(material);
    }
    // If the last batch left another mask state behind, the next shape must not slip into it by
    // the short way in `BatchFor`.
    if (_mask != mask || _writesMask != writesMask) _needsBatch = true;
    _mask = mask;
    _writesMask = writesMask;
    ++_version;
}

void DrawList::ReplaceMaterials(const Material* material) {
    for (Batch& batch : _batches) batch.material = material;
    // `_material` stays as it was and may now differ from that of the last batch, so the next
    // shape has to compare them first.
    _needsBatch = true;
    ++_version;
}
