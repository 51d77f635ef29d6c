/*
 * Draws the visible parts of a canvas: sprites, whole or partly filled, textures and masks. The
 * setters call Changed only when a value differs, so setting the same value each frame costs no
 * redraw. Graphic::Draw does what all graphics share, the alpha, the test for visibility and the
 * material, and leaves the picture itself to Paint. Masks draw no picture of their own but open a
 * limit in Draw that holds for the children until DrawEnd closes it.
 */
#include "engine/ui/graphic.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/render/gl/material.h"

// ---- all graphics

void Graphic::Describe(Fields<Graphic>& f) {
    f.Base<Component>();
    f("color", &Graphic::_color);
    f("gray", &Graphic::_isGray);
    // Goes through a setter, as the description holds a name that has to be looked up; an empty
    // one means the common material.
    f("material", &Graphic::SetMaterialByName);
    f("pointers", &Graphic::TakesPointers);
    f("fingerSized", &Graphic::_isFingerSized);
}
void Graphic::SetColor(::Color color) {
    if (_color == color) return;
    _color = color;
    Changed();
}
void Graphic::SetGray(bool isGray) {
    if (_isGray == isGray) return;
    _isGray = isGray;
    Changed();
}
void Graphic::SetMaterial(const Material* material) {
    if (_material == material) return;
    _material = material;
    Changed();
}
void Graphic::SetMaterialByName(const std::string& name) {
    SetMaterial(name.empty() ? nullptr : Materials::Get().Find(name));
}

void Graphic::Draw(Painter& painter) {
    ::Color color = _color;
    // Fades with what lies above it: a color alpha of 0.5 under a painter alpha of 0.5 draws at
    // 0.25.
    color.A *= painter.Alpha;
    if (color.A <= 0 || !painter.Sees(Area().WorldBounds())) return;
    if (_material) painter.List.SetMaterial(_material.Get());
    Paint(painter, GetObject().World(), color, _isGray ? 255 : 0);
    // Back to the common material, or the graphics drawn next would use this one too.
    if (_material) painter.List.SetMaterial(nullptr);
}

// ---- images

void Image::Describe(Fields<Image>& f) {
    f.Base<Graphic>();
    // The cast picks the overload that takes a name.
    f("sprite", static_cast<void (Image::*)(const std::string&)>(&Image::SetSprite));
    f("keepAspect", &Image::_keepsAspect);
    f("fill", &Image::_fill);
    f("fillKind", &Image::_fillKind);
}
void Image::SetSprite(const ::Sprite* sprite) {
    if (_sprite == sprite) return;
    _sprite = sprite;
    Changed();
}
void Image::SetSprite(const std::string& name) {
    SetSprite(name.empty() ? nullptr : Atlases::Get().Find(name));
}
void Image::SetNativeSize() {
    if (_sprite) Area().SetSize(_sprite->Size());
}
void Image::SetKeepsAspect(bool keeps) {
    if (_keepsAspect == keeps) return;
    _keepsAspect = keeps;
    Changed();
}
void Image::SetFill(float part) {
    if (_fill == part) return;
    _fill = part;
    Changed();
}

void Image::Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t gray) {
    if (!_sprite) return;
    Rect into = Area().Local();
    if (_keepsAspect) {
        const Vec2 room = into.Size(), own = _sprite->Size();
        // The smaller ratio lets the whole sprite fit: one of 200 by 100 in a room of 100 by 100
        // is scaled by 0.5 to 100 by 50 and centered, with 25 free above and below.
        const Vec2 size = own * std::min(room.x / own.x, room.y / own.y), corner = into.Center() - size * 0.5f;
        into = {corner, corner + size};
    }
    // The field can be loaded with any number, so it is clamped here. Past the next lines it lies
    // strictly between 0 and 1, which PaintClock relies on when it reads `_fill` itself.
    const float fill = std::clamp(_fill, 0.0f, 1.0f);
    if (_fillKind == FillKind::Whole || fill == 1) return painter.List.Sprite(*_sprite, into, at, color, gray);
    if (fill == 0) return;
    if (_fillKind == FillKind::Clock) return PaintClock(painter, into, at, color, gray);

    // Cuts the rectangle and the texture area by the same part, so that the picture is cropped and
    // not squeezed. Filled to 0.25 from the left, an image 80 wide shows the first quarter of its
    // sprite on 20 units.
    Rect uv = _sprite->Uv, part = into;
    const Vec2 size = into.Size(), uvSize = uv.Size();
    switch (_fillKind) {
        case FillKind::Right:
            part.Max.x = into.Min.x + size.x * fill, uv.Max.x = uv.Min.x + uvSize.x * fill;
            break;
        case FillKind::Left:
            part.Min.x = into.Max.x - size.x * fill, uv.Min.x = uv.Max.x - uvSize.x * fill;
            break;
        case FillKind::Up:
            part.Max.y = into.Min.y + size.y * fill, uv.Max.y = uv.Min.y + uvSize.y * fill;
            break;
        default:
            part.Min.y = into.Max.y - size.y * fill, uv.Min.y = uv.Max.y - uvSize.y * fill;
            break;
    }
    painter.List.Quad(*_sprite, uv, part, at, color, gray);
}

/// Draws a part of an image like a clock's face, as a fan of triangles from the middle: to the top, round the corners
/// passed, and to the hand.
void Image::PaintClock(Painter& painter, const Rect& into, const Placement& at, ::Color color,
                       std::uint8_t gray) const {
    // Enough for the fullest case: the middle, the top, four corners and the hand make 7 points
    // and 5 triangles.
    Vertex vertices[7];
    std::uint32_t indices[15], count = 0, corners = 0;
    const auto add = [&](Vec2 unit) {  // -1..1 from the middle
        const Vec2 part = (unit + Vec2(1)) * 0.5f;
        Vertex& vertex = vertices[corners++];
        vertex.Position = into.Min + into.Size() * part;
        vertex.Uv = _sprite->Uv.Min + _sprite->Uv.Size() * part;
        vertex.Color = color.Packed();
        vertex.Page = std::uint16_t(_sprite->Page ? _sprite->Page->PageNumber() : 0);
        vertex.Gray = gray;
    };
    add({0, 0});
    add({0, 1});
    constexpr Vec2 edges[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    // The hand passes the corners at 0.125, 0.375, 0.625 and 0.875. At 0.5 two are behind it,
    // which gives 5 points and 3 triangles.
    for (int i = 0; i < 4; ++i)
        if (_fill > 0.125f + 0.25f * float(i)) add(edges[i]);
    const float angle = _fill * 2 * std::numbers::pi_v<float>;
    const Vec2 hand{std::sin(angle), std::cos(angle)};
    // Dividing by the larger side moves the hand from the circle out to the square's edge: at 60
    // degrees (0.87, 0.5) becomes (1, 0.58). That side is never below 0.7, so the division is
    // sound.
    add(hand / std::max(std::abs(hand.x), std::abs(hand.y)));
    for (std::uint32_t i = 1; i + 1 < corners; ++i)
        for (const std::uint32_t corner : {0u, i, i + 1}) indices[count++] = corner;
    painter.List.Triangles({vertices, corners}, {indices, count}, at);
}

void RawImage::SetTexture(const Texture* texture) {
    if (_texture == texture) return;
    _texture = texture;
    Changed();
}
void RawImage::Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t) {
    if (_texture) painter.List.Picture(*_texture, Area().Local(), at, color);
}

// ---- masks

void Mask::Draw(Painter& painter) {
    const Image* image = Get<Image>();
    // Begins and ends the mask even without a sprite, so that PopMask in DrawEnd always has one to
    // remove. The sprite fills the whole rectangle here; the image's color, fill and kept aspect
    // play no part.
    painter.List.BeginMask();
    if (image && image->Sprite()) painter.List.Sprite(*image->Sprite(), Area().Local(), GetObject().World());
    painter.List.EndMask();
}
void Mask::DrawEnd(Painter& painter) {
    painter.List.PopMask();
}
