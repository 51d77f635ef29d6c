#pragma once
#include <memory>
#include <string>

#include "engine/render/gl/material.h"
#include "engine/render/gl/render_target.h"
#include "engine/ui/graphic.h"

// What the ornaments hand to their shaders: places, pictures and materials of their own.

/// Maps an element's rectangle on its canvas to 0..1: `point * Scale + Offset`. All zero without a canvas or an area;
/// the shaders then take the drawn shape.
struct CanvasMapping {
    Vec2 Scale{0, 0}, Offset{0, 0};
    static CanvasMapping Of(const RectTransform& area);
};

/// Copies a sprite into a texture of its own, one pixel for each unit of the sprite's size, with an empty border.
RenderTarget ReadSpriteFromAtlas(const Sprite& sprite, int border = 0);

/// A texture for a shader, made from a sprite that a template names.
class SpriteTexture {
public:
    void SetName(const std::string& name);
    /// The sprite's texture; null when the template names no sprite.
    const Texture* Get();

private:
    std::string _name;
    RenderTarget _texture;
};

/// A material with which one object alone is drawn, to be animated.
class OwnMaterial {
public:
    /// Copies the material of the object's graphic, sprite or mesh. Null when it has none of them.
    Material* TakeFrom(Object& object);
    /// Draws the graphic with a copy of the material `original`, so that changing the copy changes no other graphic.
    Material& Give(Graphic& graphic, const Material& original);
    /// Gives the graphic a material with this shader, and keeps the values of a present one with the same shader.
    Material& GiveShader(Graphic& graphic, const std::string& shader);

    Material* Get() const { return _material.Get(); }

private:
    std::unique_ptr<Material> _owned;
    Ref<Material> _material;
};
