/*
 * Fills a world's background from pictures that are looked up by name in the atlases. A cut
 * picture turns into child objects once, when it is created, and the scene draws those. A tiled
 * surface keeps its sprite and material from creation on and lays the tiles out anew in each draw.
 */
#include "world/view/world_view.h"

#include <fmt/format.h>

#include "content/containers/atlas_list.h"
#include "content/content_manager.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/draw_list.h"

// ---- the land

void CutPicture::OnCreate() {
    // Pieces with a column or row above 15 are not looked for.
    constexpr int Most = 16;  // columns and rows
    for (int row = 0; row < Most; ++row)
        for (int column = 0; column < Most; ++column) {
            const std::string name = fmt::format("{}_{}_{}", _picture, column, row);
            const Sprite* sprite = ContentManager::LoadedBundles<AtlasList>().GetSprite(AtlasPackingTag::IM, name);
            if (!sprite) continue;  // this part of the picture is empty
            auto& renderer = GetObject().AddChild(name).Add<SpriteRenderer>();
            renderer.SetSprite(sprite);
            renderer.SetSorting(SortingLayers::Ground, 0);
        }
}

// ---- what lies around the land

void TiledSurface::Describe(Fields<TiledSurface>& f) {
    f.Base<Renderable>();
    f("picture", &TiledSurface::_picture);
    f("material", &TiledSurface::_material);
    f("from", &TiledSurface::_from);
    f("to", &TiledSurface::_to);
}

void TiledSurface::OnCreate() {
    _area = {_from, _to};
    _sprite = ContentManager::LoadedBundles<AtlasList>().GetSprite(AtlasPackingTag::IM, _picture);
    // Falls back to the general atlases when the list has no such sprite; if both fail, Draw shows
    // nothing.
    if (!_sprite) _sprite = Atlases::Get().Find(_picture);
    if (!_material.empty()) _shared = Materials::Get().Find(_material);
}

void TiledSurface::Draw(DrawList& list) {
    if (!_sprite) return;
    list.SetMaterial(_shared.Get());
    const Vec2 tile = _sprite->Size();
    const Placement& at = GetObject().World();
    // Starts a tile wherever its corner lies before the end, so the last ones may reach past it:
    // tiles of 4 over 0 to 10 start at 0, 4 and 8 and end at 12.
    for (float y = _area.Min.y; y < _area.Max.y; y += tile.y)
        for (float x = _area.Min.x; x < _area.Max.x; x += tile.x)
            list.Sprite(*_sprite, Rect{{x, y}, Vec2{x, y} + tile}, at);
    // Clears the material so that it does not carry over to what is drawn next.
    list.SetMaterial(nullptr);
}
