/*
 * Shows a text at an object's place in the world. The layout is made on demand and kept until
 * text, style or box differ from the copies stored beside it; bounds and drawing both go through
 * it.
 */
#include "engine/render/text/text_renderer.h"

#include <glm/common.hpp>

#include "engine/scene/object.h"

void TextRenderer::Describe(Fields<TextRenderer>& f) {
    f.Base<Renderable>();
    f.Base<TextStyle>();
    f("text", &TextRenderer::Text);
    f("box", &TextRenderer::Box);
    f("tint", &TextRenderer::Tint);
    f("firstCharacters", &TextRenderer::FirstCharacters);
}

const TextLayout& TextRenderer::Layout() const {
    const TextStyle& style = *this;
    // Tint and FirstCharacters are not compared: Draw hands them on, so fading a text needs no new
    // layout.
    if (!_layout || _shownBox != Box || _shownText != Text || !(_shownStyle == style)) {
        _layout = Fonts::Get().Layout(Text, style, Box);
        _shownText = Text;
        _shownStyle = style;
        _shownBox = Box;
    }
    return *_layout;
}

Rect TextRenderer::LocalBox() const {
    const Vec2 needed = Layout().Size(), size{Box.x > 0 ? Box.x : needed.x, Box.y > 0 ? Box.y : needed.y};
    const float left = Align == HorizontalAlign::Left ? 0.0f : Align == HorizontalAlign::Center ? 0.5f : 1.0f;
    const float below = Vertical == VerticalAlign::Bottom ? 0.0f : Vertical == VerticalAlign::Middle ? 0.5f : 1.0f;
    // The alignment point becomes the origin: a centred box 200 wide runs from -100 to 100.
    const Vec2 corner = -size * Vec2(left, below);
    return {corner, corner + size};
}

Rect TextRenderer::Bounds() const {
    Rect box = LocalBox();
    // The bounds are larger than the text's box, since outlines, accents and texts that do not wrap reach over it.
    const Vec2 over = glm::max(Layout().Size() - box.Size(), Vec2(0, 0)) + EdgeWidth + Size * 0.2f;
    box.Min -= over;
    box.Max += over;
    return GetObject().World().BoundsOf(box);
}

void TextRenderer::Draw(DrawList& list) {
    // A layout counts from its box's lower left corner, hence the shift.
    Layout().Draw(list, GetObject().World() * Placement{{1, 0}, {0, 1}, LocalBox().Min}, Tint, FirstCharacters);
}
