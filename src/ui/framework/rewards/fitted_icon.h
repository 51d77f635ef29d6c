#pragma once
#include <algorithm>

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/object.h"

/// Shows an icon in the world with its longer side `size` long, whatever its own size.
inline void ShowFittedIcon(SpriteRenderer& renderer, const Sprite* icon, float size) {
    renderer.SetSprite(icon);
    if (icon) renderer.GetObject().SetScale(size / std::max(icon->Size().x, icon->Size().y));
}
