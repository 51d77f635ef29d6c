#pragma once
#include <vector>

#include "engine/render/components/renderable.h"
#include "engine/render/pictures/sprite.h"

/// Draws everything on its object and that object's children together, so that nothing else comes between: a building
/// with its flags and smoke. Groups within groups are sorted like single members.
class SortingGroup : public Renderable {
public:
    Rect Bounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(Fields<SortingGroup>& f) { f.Base<Renderable>(); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Renderable;
    friend class RenderOrder;
    void Forget(const Renderable& member) { std::erase(_members, &member); }
    void Release();
    void Collect(const Object& object);

    std::vector<Renderable*> _members;
};

/// A sorting group whose members are seen only where the mask's own sprite has more opacity than `Cutoff`. With a
/// sprite that grows fainter upwards, a changing cut-off fills a shape.
class SpriteMask : public SortingGroup {
public:
    float Cutoff = 0.5f;
    void SetSprite(const Sprite* sprite) { _sprite = sprite; }

    Rect Bounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(Fields<SpriteMask>& f);

private:
    void SetSpriteName(const std::string& name);
    Ref<const Sprite> _sprite;
};
