#pragma once
#include <memory>
#include <string>

#include "engine/render/text.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"

/// A text in a rectangle. Its colour tints letters and outlines alike; their own colours are in the style.
class Label : public Graphic, public Measured {
public:
    Label() { TakesPointers = false; }

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    /// Shows only the first `count` letters, for texts that appear as they are spoken; all below 0.
    void SetVisibleLetters(int count);
    const TextLayout& Layout() const;

    Vec2 PreferredSize(float width) const override;
    static void Describe(Fields<Label>& f);

protected:
    void Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t gray) override;

private:
    template <auto Member, class V>
    void Style(V value) {
        TextStyle style = _style;
        style.*Member = value;
        SetStyle(style);
    }
    void TextChanged();

    std::string _text;
    TextStyle _style;
    mutable std::shared_ptr<const TextLayout> _layout;
    mutable Vec2 _layoutBox{0, 0};
    mutable bool _layoutIsGray = false;
    int _visibleLetters = -1;
};
