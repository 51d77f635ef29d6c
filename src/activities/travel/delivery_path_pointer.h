#pragma once
#include <string>
#include <vector>

#include "engine/render/components/renderable.h"
#include "engine/render/pictures/sprite.h"

class SpriteRenderer;

/// A sprite repeated along its object's x axis, as often as fits the length: a dashed line with its middle at the
/// object's position.
class RepeatedSprite : public Renderable {
public:
    float Length = 1;

    Rect Bounds() const override;
    void Draw(DrawList& list) override;
    static void Describe(Fields<RepeatedSprite>& f);

private:
    void SetSpriteName(const std::string& name) { _sprite = Atlases::Get().Find(name); }
    Rect Area() const;
    Ref<const Sprite> _sprite;
};

/// One delivery on the travel map: its path, and the vehicle where it was when the map was drawn.
class DeliveryPathPointer : public Component {
public:
    struct Params {
        Vec2 Start{0, 0}, End{0, 0};
        std::string Relation;  // the vehicle's id
    };

    void Initialize(Params params);
    void UpdatePosition();
    /// Shows the vehicle's card in the port's window.
    void OnPress() const;

    static void Describe(Fields<DeliveryPathPointer>& f);

private:
    Ref<RepeatedSprite> _image;
    Ref<SpriteRenderer> _pointer;
    Ref<Object> _carriage;
    std::vector<std::string> _icons;  // by colour
    Params _params;
};
