/*
 * Works out how large rectangles want to be and where the children of a group stand. Measure asks
 * a component for its PreferredSize, and a group answers by looking at its own children, which may
 * be groups again. Arrange then gives the children their places through Cover. In a group both
 * methods refill the shared list _children first, and CountFor relies on that.
 */
#include "engine/ui/layout.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/scene/scene.h"
#include "engine/ui/canvases.h"

// ---- elements

void LayoutElement::Describe(Fields<LayoutElement>& f) {
    f.Base<Component>();
    f("ignored", &LayoutElement::_ignored);
    f("preferred", &LayoutElement::_preferred);
}
void LayoutElement::SetIgnored(bool ignored) {
    if (_ignored == ignored) return;
    _ignored = ignored;
    Changed();
}
void LayoutElement::SetPreferred(Vec2 size) {
    if (_preferred == size) return;
    _preferred = size;
    Changed();
}
void LayoutElement::Changed() {
    if (RectTransform* rect = RectTransform::Of(GetObject())) rect->MarkForLayout();
}

// ---- what all arrangers share

void Arranger::OnCreate() {
    _area = &GetObject().GetOrAdd<RectTransform>();
}
void Arranger::OnEnable() {
    // OnDisable takes back what is added here, so the two must stay a pair.
    ++_area->_arrangers;
    Changed();
}
void Arranger::OnDisable() {
    --_area->_arrangers;
}

// A side of 0 or more in a LayoutElement wins, the first working text or group supplies the
// others, and without one the present size stays. With a wish of {80, -1} a text is measured at
// width 80 and gives just its height.
Vec2 Arranger::Measure(const RectTransform& rect, float width) {
    Vec2 wish{-1, -1};
    const Measured* content = nullptr;
    for (const auto& component : rect.GetObject().Components()) {
        if (!component->IsWorking()) continue;
        if (const auto* element = dynamic_cast<const LayoutElement*>(component.get()))
            wish = element->Preferred();
        else if (!content)
            content = dynamic_cast<const Measured*>(component.get());
    }
    if (wish.x >= 0 && wish.y >= 0) return wish;
    const Vec2 size = content ? content->PreferredSize(wish.x >= 0 ? wish.x : width) : rect.Size();
    return {wish.x >= 0 ? wish.x : size.x, wish.y >= 0 ? wish.y : size.y};
}

void SizeFitter::Describe(Fields<SizeFitter>& f) {
    f.Base<Component>();
    f("width", &SizeFitter::FitsWidth);
    f("height", &SizeFitter::FitsHeight);
}
void SizeFitter::Fit() {
    // A width that is to be fitted is asked for with 0, so that lines do not break; otherwise the
    // height is the one wanted at the present width.
    const Vec2 size = Area().Size(), wish = Measure(Area(), FitsWidth ? 0 : size.x);
    Area().SetSize({FitsWidth ? wish.x : size.x, FitsHeight ? wish.y : size.y});
}

void LayoutGroup::Describe(Fields<LayoutGroup>& f) {
    f.Base<Component>();
    f("padding", &LayoutGroup::_padding);
    f("align", &LayoutGroup::_align);
}
void LayoutGroup::SetPadding(const glm::vec4& padding) {
    _padding = padding;
    Changed();
}
Rect LayoutGroup::Inner() const {
    const Rect area = Area().Local();
    // The y axis points up, so the bottom padding moves Min and the top padding moves Max.
    return {area.Min + Vec2{_padding[0], _padding[3]}, area.Max - Vec2{_padding[2], _padding[1]}};
}
void LayoutGroup::CollectChildren() const {
    _children.clear();
    for (const auto& child : GetObject().Children()) {
        RectTransform* rect = child->IsActiveSelf() && !child->IsDestroyed() ? RectTransform::Of(*child) : nullptr;
        if (!rect) continue;
        const auto* element = child->Get<LayoutElement>();
        if (!element || !element->Ignored()) _children.push_back(rect);
    }
}

// ---- rows and columns

void LineGroup::Describe(Fields<LineGroup>& f) {
    f.Base<LayoutGroup>();
    f("spacing", &LineGroup::_spacing);
    f("controlsWidth", &LineGroup::_controlsWidth);
    f("controlsHeight", &LineGroup::_controlsHeight);
    f("expandsWidth", &LineGroup::_expandsWidth);
    f("expandsHeight", &LineGroup::_expandsHeight);
}
void LineGroup::SetSpacing(float spacing) {
    _spacing = spacing;
    Changed();
}

Vec2 LineGroup::SizeOf(const RectTransform& child, Vec2 room) const {
    // Filling across the line happens here, while Arrange shares out the room along it.
    // PreferredSize passes 0 for a side it does not know, which switches the filling off.
    const bool fillsWidth = _expandsWidth && _axis == 1 && room.x > 0,
               fillsHeight = _expandsHeight && _axis == 0 && room.y > 0;
    Vec2 size = child.Size();
    if (_controlsWidth || _controlsHeight) {
        const Vec2 wish = Measure(child, fillsWidth ? room.x : _controlsWidth ? 0 : size.x);
        if (_controlsWidth) size.x = wish.x;
        if (_controlsHeight) size.y = wish.y;
    }
    if (fillsWidth) size.x = room.x;
    if (fillsHeight) size.y = room.y;
    return size;
}

Vec2 LineGroup::PreferredSize(float width) const {
    CollectChildren();
    Vec2 total{0, 0};
    for (const RectTransform* child : _children) {
        const Vec2 size = SizeOf(*child, {width > 0 ? width - PaddingSize().x : 0, 0});
        total[_axis] += size[_axis] + _spacing;
        total[1 - _axis] = std::max(total[1 - _axis], size[1 - _axis]);
    }
    // There is one gap fewer than children: three of length 50 with spacing 10 add up to 180, and
    // 170 remain.
    if (!_children.empty()) total[_axis] -= _spacing;
    return total + PaddingSize();
}

void LineGroup::Arrange() {
    CollectChildren();
    if (_children.empty()) return;
    const Rect inner = Inner();
    const Vec2 room = inner.Size();
    const float count = float(_children.size());
    float length = _spacing * (count - 1);
    for (const RectTransform* child : _children) length += SizeOf(*child, room)[_axis];
    // With room 300 and length 170, 130 is left: three expanding children grow by 43.3 each, or
    // else a row aligned at 0.5 starts at 65. When the room is too small the rest is negative,
    // nothing is shared out, and the line sticks out.
    const float rest = room[_axis] - length;
    const float share = (_axis == 0 ? _expandsWidth : _expandsHeight) ? std::max(rest, 0.0f) / count : 0;
    const Vec2 align = Alignment();
    float at = share > 0 ? 0 : rest * (_axis == 0 ? align.x : 1 - align.y);
    for (RectTransform* child : _children) {
        Vec2 size = SizeOf(*child, room);
        size[_axis] += share;
        Vec2 corner;
        if (_axis == 0)
            corner = {inner.Min.x + at, inner.Min.y + (room.y - size.y) * align.y};
        else
            corner = {inner.Min.x + (room.x - size.x) * align.x, inner.Max.y - at - size.y};
        child->Cover({corner, corner + size});
        at += size[_axis] + _spacing;
    }
}

// ---- grids

void GridGroup::Describe(Fields<GridGroup>& f) {
    f.Base<LayoutGroup>();
    f("cell", &GridGroup::_cell);
    f("spacing", &GridGroup::_spacing);
    f("columns", &GridGroup::_columns);
    f("rows", &GridGroup::_rows);
}

Int2 GridGroup::CountFor(float width) const {
    const int count = int(_children.size());
    // Rows take precedence over columns. The division rounds up: seven children in three rows need
    // (7 + 2) / 3 = 3 columns.
    if (_rows > 0) return {(count + _rows - 1) / _rows, std::min(_rows, count)};
    const float step = std::max(_cell.x + _spacing.x, 1.0f);
    // The last cell has no gap after it, so one spacing is added: 320 wide without padding, with
    // cells of 100 and spacing 10, gives 330 / 110 = 3. The 0.01 keeps a rounding error from
    // costing a column.
    const int fitting = width > 0 ? int((width - PaddingSize().x + _spacing.x + 0.01f) / step) : count;
    const int columns = std::max(1, _columns > 0 ? _columns : fitting);
    return {std::min(columns, count), (count + columns - 1) / columns};
}

Vec2 GridGroup::PreferredSize(float width) const {
    CollectChildren();
    const Vec2 count = CountFor(width);
    // An empty grid counts 0 columns and rows; the maximum keeps it from subtracting a gap.
    return count * _cell + glm::max(count - Vec2(1), Vec2(0)) * _spacing + PaddingSize();
}

void GridGroup::Arrange() {
    CollectChildren();
    if (_children.empty()) return;
    const Int2 count = CountFor(Area().Size().x);
    const Rect inner = Inner();
    const Vec2 rest = inner.Size() - (Vec2(count) * _cell + Vec2(count - 1) * _spacing);
    const Vec2 start{inner.Min.x + rest.x * Alignment().x, inner.Max.y - rest.y * (1 - Alignment().y)};
    for (int i = 0; i < int(_children.size()); ++i) {
        const Vec2 place = _rows > 0 ? Vec2{i / _rows, i % _rows} : Vec2{i % count.x, i / count.x};
        // Rows count downwards while y points up, and the corner is the lower left one, so a
        // further cell height comes off.
        const Vec2 corner = start + Vec2{place.x, -place.y} * (_cell + _spacing) - Vec2{0, _cell.y};
        _children[std::size_t(i)]->Cover({corner, corner + _cell});
    }
}
