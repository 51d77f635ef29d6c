#pragma once
#include "engine/ui/graphic.h"

/// An image that repeats its sprite in the sprite's own size from the lower left, for wallpapers. The last tiles reach
/// over the image's edges, so it must fill the screen or lie under a mask.
class TiledImage : public Image {
protected:
    void Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t gray) override {
        if (!Sprite()) return;
        const Rect area = Area().Local();
        const Vec2 tile = Sprite()->Size();
        for (float y = area.Min.y; y < area.Max.y; y += tile.y)
            for (float x = area.Min.x; x < area.Max.x; x += tile.x)
                painter.List.Sprite(*Sprite(), {{x, y}, Vec2(x, y) + tile}, at, color, gray);
    }
};
