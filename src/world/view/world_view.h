#pragma once
#include <string>

#include "engine/render/components/renderable.h"
#include "engine/render/gl/material.h"
#include "engine/render/pictures/sprite.h"
#include "engine/scene/scene.h"

/// The component on the root of a world's scenery: the land, the sea or the clouds around it, the sounds.
class WorldView : public Component {
public:
    Ref<Object> CloudsContainter;  // switched off where clouds would hide something

    static void Describe(Fields<WorldView>& f) {
        f.Base<Component>();
        f("clouds", &WorldView::CloudsContainter);
    }
};

/// Shows a picture that was too large for one texture: its pieces, called NAME_COLUMN_ROW, side by side.
class CutPicture : public Component {
public:
    static void Describe(Fields<CutPicture>& f) {
        f.Base<Component>();
        f("picture", &CutPicture::_picture);
    }

protected:
    void OnCreate() override;

private:
    std::string _picture;
};

/// Covers an area, such as the open sea, with one small picture that is repeated.
class TiledSurface : public Renderable {
public:
    Rect Bounds() const override { return GetObject().World().BoundsOf(_area); }
    void Draw(DrawList& list) override;

    static void Describe(Fields<TiledSurface>& f);

protected:
    void OnCreate() override;

private:
    std::string _picture, _material;
    Vec2 _from{0, 0}, _to{0, 0};
    Rect _area;
    Ref<const Sprite> _sprite;
    Ref<const Material> _shared;
};
