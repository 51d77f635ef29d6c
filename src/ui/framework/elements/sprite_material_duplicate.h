#pragma once
#include "engine/render/components/sprite_renderer.h"

/// Gives the sprite on its object a copy of a material, to be animated without changing other sprites.
class SpriteMaterialDuplicate : public Component {
public:
    /// The copied material; null before the component has started.
    ::Material* Material() const { return _copy.Get(); }

    static void Describe(Fields<SpriteMaterialDuplicate>& f) { f("material", &SpriteMaterialDuplicate::_material); }

protected:
    void OnStart() override {
        SpriteRenderer& sprite = GetObject().GetOrAdd<SpriteRenderer>();
        sprite.SetMaterial(Materials::Get().Find(_material));
        _copy = &sprite.OwnMaterial();
    }

private:
    std::string _material;
    Ref<::Material> _copy;
};
