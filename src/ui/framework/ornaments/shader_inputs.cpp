/*
 * Prepares what the ornaments' shaders need: the mapping from canvas points to an element's
 * rectangle, sprites copied out of their atlas, and materials that can be changed for one object
 * alone. SpriteTexture makes its copy at the first Get after a new name. OwnMaterial keeps the
 * copy alive that it gives to a graphic, so it has to live as long as the graphic uses it.
 */
#include "ui/framework/ornaments/shader_inputs.h"

#include "engine/render/components/mesh_renderer.h"
#include "engine/render/components/sprite_renderer.h"

CanvasMapping CanvasMapping::Of(const RectTransform& area) {
    const std::array<Vec2, 4> corners = area.WorldCorners();
    const Vec2 size = corners[2] - corners[0];
    // Also keeps the divisions below from dividing by zero.
    if (!area.GetObject().GetAbove<Canvas>() || size.x == 0 || size.y == 0) return {};
    // With a corner at (100, 50) and a size of (200, 100), Scale is (0.005, 0.01) and Offset
    // (-0.5, -0.5), so the middle (200, 100) maps to (0.5, 0.5).
    return {1.0f / size, -corners[0] / size};
}

RenderTarget ReadSpriteFromAtlas(const Sprite& sprite, int border) {
    // At least one pixel each way, even for a sprite whose size rounds to 0.
    const Int2 size = glm::max(Int2(glm::round(sprite.Size())), Int2(1));
    RenderTarget texture = RenderTargets::Get().Take(size + 2 * border);
    DrawList list;
    list.Sprite(sprite, Rect{Vec2(float(border)), Vec2(size + border)}, Placement());
    Renderer::Get().Clear(Color(0, 0, 0, 0), texture.get());
    Renderer::Get().Draw(list, Renderer::PixelProjection(texture->Size()), texture.get());
    return texture;
}

void SpriteTexture::SetName(const std::string& name) {
    if (name == _name) return;
    _name = name;
    _texture.reset();
}

// A name that is not found leaves the texture null and is looked up again at the next call.
const Texture* SpriteTexture::Get() {
    if (!_texture && !_name.empty())
        if (const Sprite* sprite = Atlases::Get().Find(_name)) _texture = ReadSpriteFromAtlas(*sprite);
    return _texture.get();
}

Material* OwnMaterial::TakeFrom(Object& object) {
    if (auto* graphic = object.Get<Graphic>(); graphic && graphic->GetMaterial())
        Give(*graphic, *graphic->GetMaterial());
    else if (auto* sprite = object.Get<SpriteRenderer>())
        _material = &sprite->OwnMaterial();
    else if (auto* mesh = object.Get<MeshRenderer>())
        _material = &mesh->OwnMaterial();
    return Get();
}

Material& OwnMaterial::Give(Graphic& graphic, const Material& original) {
    // A graphic that already wears this copy keeps it; a new one would destroy the material that
    // others may still point to.
    if (&original != _owned.get()) _owned = original.Copy();
    _material = _owned.get();
    graphic.SetMaterial(_owned.get());
    return *_owned;
}

Material& OwnMaterial::GiveShader(Graphic& graphic, const std::string& shader) {
    const Material* present = graphic.GetMaterial();
    // The temporary material lasts until Give returns, which is enough because Give copies it.
    return present && present->Shader() == shader ? Give(graphic, *present) : Give(graphic, Material(shader));
}
