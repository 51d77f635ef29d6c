#pragma once
#include <algorithm>

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/object.h"

/// Shows an icon of the interface in the world: its longer side becomes `size`, its middle stands at `center`.
inline void FitSprite(SpriteRenderer& renderer, float size, Vec2 center = {0, 0}) {
    const Sprite* sprite = renderer.GetSprite();
    if (!sprite) return;
    const float scale = size / std::max(sprite->Size().x, sprite->Size().y);
    renderer.GetObject().SetScale(scale);
    renderer.GetObject().SetPosition(center - sprite->Bounds.Center() * scale);
}
