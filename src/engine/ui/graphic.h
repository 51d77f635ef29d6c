#pragma once
#include <string>

#include "engine/render/pictures/sprite.h"
#include "engine/ui/canvas.h"

class Material;

/// Something on a canvas that is seen and may take touches: an image, a text.
class Graphic : public CanvasPart {
public:
    ::Color Color() const { return _color; }
    void SetColor(::Color color);
    float Alpha() const { return _color.A; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }
    /// True when the picture is drawn in gray, as locked things are.
    bool IsGray() const { return _isGray; }
    void SetGray(bool isGray);
    /// The material that draws the picture; null means the common one.
    const Material* GetMaterial() const { return _material.Get(); }
    void SetMaterial(const Material* material);
    /// True when the picture takes touches, and keeps them from what lies behind.
    bool TakesPointers = true;

    static void Describe(Fields<Graphic>& f);

protected:
    bool IsTarget() const override { return TakesPointers; }
    bool IsFingerSized() const override { return _isFingerSized; }
    void Draw(Painter& painter) final;
    virtual void Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t gray) = 0;

private:
    void SetMaterialByName(const std::string& name);
    ::Color _color;
    Ref<const Material> _material;
    bool _isGray = false, _isFingerSized = false;
};

enum class FillKind { Whole, Right, Left, Up, Down, Clock };
inline auto Names(FillKind) {
    using enum FillKind;
    return EnumNames<FillKind>{{"whole", Whole}, {"right", Right}, {"left", Left},
                               {"up", Up},       {"down", Down},   {"clock", Clock}};
}

/// Shows a sprite in a rectangle; sprites with borders keep their corners. Without a sprite it shows nothing.
class Image : public Graphic {
public:
    const ::Sprite* Sprite() const { return _sprite.Get(); }
    void SetSprite(const ::Sprite* sprite);
    void SetSprite(const std::string& name);  // "" for none
    /// Makes the image's rectangle as large as the sprite was drawn.
    void SetNativeSize();
    void SetKeepsAspect(bool keeps);
    /// How much of the image is shown, from 0 to 1: from one side towards the other, or like a clock's hand from the
    /// top.
    float Fill() const { return _fill; }
    void SetFill(float part);

    static void Describe(Fields<Image>& f);

protected:
    void Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t gray) override;

private:
    void PaintClock(Painter& painter, const Rect& into, const Placement& at, ::Color color, std::uint8_t gray) const;
    Ref<const ::Sprite> _sprite;
    FillKind _fillKind = FillKind::Whole;
    float _fill = 1;
    bool _keepsAspect = false;
};

/// Shows a texture that is in no atlas: a frozen view, a portrait from the network.
class RawImage : public Graphic {
public:
    const Texture* GetTexture() const { return _texture.Get(); }
    void SetTexture(const Texture* texture);
    static void Describe(Fields<RawImage>& f) { f.Base<Graphic>(); }

protected:
    void Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t gray) override;

private:
    Ref<const Texture> _texture;
};

/// A mask: shows its object's children only where the object's own image is opaque.
class Mask : public CanvasPart {
public:
    static void Describe(Fields<Mask>& f) { f.Base<Component>(); }

protected:
    friend class Canvas;
    void Draw(Painter& painter) override;
    void DrawEnd(Painter& painter) override;
    bool Encloses() const override { return true; }
    bool Admits(Vec2 worldPoint) const override { return Area().Contains(worldPoint); }
};

/// A mask with the shape of its object's rectangle: shows the object's children only inside. Cheaper than `Mask`.
class RectMask : public CanvasPart {
public:
    static void Describe(Fields<RectMask>& f) { f.Base<Component>(); }

protected:
    void Draw(Painter& painter) override { painter.PushClip(Area().WorldBounds()); }
    void DrawEnd(Painter& painter) override { painter.PopClip(); }
    bool Encloses() const override { return true; }
    bool Admits(Vec2 worldPoint) const override { return Area().Contains(worldPoint); }
};
