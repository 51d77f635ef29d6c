/*
 * Shows a text through a cached layout. Setting the text or the style drops that layout, and
 * Layout builds it anew when it is next asked for, which Paint does when there is text. The number
 * of visible letters counts only while drawing, so letters can appear one by one without a new
 * layout.
 */
#include "engine/ui/label.h"

namespace {
Color Gray(Color c) {
    // The weights add up to 1, so white stays white, while pure red becomes 0.3.
    const float light = 0.3f * c.R + 0.59f * c.G + 0.11f * c.B;
    return {light, light, light, c.A};
}
}  // namespace

void Label::Describe(Fields<Label>& f) {
    f.Base<Graphic>();
    f("text", &Label::_text);
    // Goes through the private Style template, which changes one member of a copy and hands it to
    // SetStyle, so an equal value keeps the layout.
    f("size", &Label::Style<&TextStyle::Size, float>);
    f("lineSpacing", &Label::Style<&TextStyle::LineSpacing, float>);
    f("fill", &Label::Style<&TextStyle::Fill, ::Color>);
    f("edge", &Label::Style<&TextStyle::Edge, ::Color>);
    f("edgeWidth", &Label::Style<&TextStyle::EdgeWidth, float>);
    f("align", &Label::Style<&TextStyle::Align, HorizontalAlign>);
    f("vertical", &Label::Style<&TextStyle::Vertical, VerticalAlign>);
    f("wraps", &Label::Style<&TextStyle::Wraps, bool>);
    f("isRich", &Label::Style<&TextStyle::IsRich, bool>);
    f("maxLines", &Label::Style<&TextStyle::MaxLines, int>);
    f("smallestSize", &Label::Style<&TextStyle::SmallestSize, float>);
}

void Label::SetText(std::string_view text) {
    if (_text == text) return;
    _text = text;
    TextChanged();
}
void Label::SetStyle(const TextStyle& style) {
    if (_style == style) return;
    _style = style;
    TextChanged();
}
void Label::TextChanged() {
    _layout.reset();
    Changed();
    if (IsWorking()) Area().MarkForLayout();
}
void Label::SetVisibleLetters(int count) {
    if (_visibleLetters == count) return;
    _visibleLetters = count;
    Changed();
}

const TextLayout& Label::Layout() const {
    const Vec2 box = Area().Size();
    // A new box or gray state is noticed here, not in a setter, so a call may replace the layout
    // that an earlier one returned.
    if (!_layout || _layoutBox != box || _layoutIsGray != IsGray()) {
        TextStyle style = _style;
        if (IsGray()) style.Fill = Gray(style.Fill), style.Edge = Gray(style.Edge);
        _layout = Fonts::Get().Layout(_text, style, box);
        _layoutBox = box;
        _layoutIsGray = IsGray();
    }
    return *_layout;
}
Vec2 Label::PreferredSize(float width) const {
    return Fonts::Get().Layout(_text, _style, {width, 0})->Size();
}

void Label::Paint(Painter& painter, const Placement& at, ::Color color, std::uint8_t) {
    if (_text.empty()) return;
    Placement corner = at;
    corner.Origin = at.Apply(Area().Local().Min);
    Layout().Draw(painter.List, corner, color, _visibleLetters);
}
