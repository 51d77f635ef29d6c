/*
 * Draws one sprite with its object's placement, tint, grayness and mirroring. The material is
 * either shared with others or a private copy that `OwnMaterial` makes on demand.
 */
#include "engine/render/components/sprite_renderer.h"

#include "engine/render/draw_list.h"
#include "engine/scene/object.h"

void SpriteRenderer::Describe(Fields<SpriteRenderer>& f) {
    f.Base<Renderable>();
    f("sprite", &SpriteRenderer::SetSpriteName);
    f("color", &SpriteRenderer::Tint);
    f("gray", &SpriteRenderer::Gray);
    f("mirrorX", &SpriteRenderer::MirrorX);
    f("mirrorY", &SpriteRenderer::MirrorY);
    f("material", &SpriteRenderer::SetMaterialName);
}

void SpriteRenderer::SetMaterial(const Material* material) {
    if (material == _own.get()) return;
    _own.reset();
    _material = material;
}

// The copy is made on the first call and starts from the material in use; later calls answer the
// same one until `SetMaterial` replaces it.
Material& SpriteRenderer::OwnMaterial() {
    if (!_own) {
        _own = _material ? _material->Copy() : std::make_unique<Material>("Sprite");
        _material = _own.get();
    }
    return *_own;
}

Rect SpriteRenderer::Bounds() const {
    // Mirrors the picture's bounds about its pivot.
    Rect own = _sprite ? _sprite->Bounds : Rect{};
    // Negating swaps the ends, so the old maximum becomes the new minimum: -1 to 3 turns into -3
    // to 1.
    if (MirrorX) own = {{-own.Max.x, own.Min.y}, {-own.Min.x, own.Max.y}};
    if (MirrorY) own = {{own.Min.x, -own.Max.y}, {own.Max.x, -own.Min.y}};
    return GetObject().World().BoundsOf(own);
}

void SpriteRenderer::Draw(DrawList& list) {
    const Sprite* sprite = _sprite.Get();
    if (!sprite || Tint.A <= 0) return;
    Placement at = GetObject().World();
    // Turning an axis round mirrors the sprite about its pivot, in line with `Bounds`.
    if (MirrorX) at.X = -at.X;
    if (MirrorY) at.Y = -at.Y;
    const Material* material = _material.Get();
    list.SetMaterial(material);
    list.Sprite(*sprite, at, Tint, Gray);
    // Puts the common material back, so that what is drawn next does not inherit this one.
    if (material) list.SetMaterial(nullptr);
}
