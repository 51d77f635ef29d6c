#pragma once
#include <memory>
#include <string>

#include "engine/render/components/renderable.h"
#include "engine/render/gl/material.h"
#include "engine/render/pictures/sprite.h"

/// Shows a sprite of an atlas where its object stands.
class SpriteRenderer : public Renderable {
public:
    Color Tint;
    std::uint8_t Gray = 0;  // 255 takes all colour out
    bool MirrorX = false, MirrorY = false;

    const Sprite* GetSprite() const { return _sprite.Get(); }
    void SetSprite(const Sprite* sprite) { _sprite = sprite; }
    /// Shows the sprite called `name`, from any loaded atlas.
    void SetSprite(std::string_view name) { SetSprite(Atlases::Get().Find(name)); }

    /// The material that draws the sprite; null is the common one. `SharedMaterial` may be used by others;
    /// `OwnMaterial` makes a copy for this sprite alone.
    const Material* SharedMaterial() const { return _material.Get(); }
    void SetMaterial(const Material* material);
    Material& OwnMaterial();

    Rect Bounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(Fields<SpriteRenderer>& f);

private:
    void SetSpriteName(const std::string& name) { SetSprite(std::string_view(name)); }
    void SetMaterialName(const std::string& name) { SetMaterial(Materials::Get().Find(name)); }

    Ref<const Sprite> _sprite;
    Ref<const Material> _material;
    std::unique_ptr<Material> _own;
};
