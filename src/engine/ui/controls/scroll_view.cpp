/*
 * Moves content inside a viewport by finger, wheel or code, and tells bars and listeners where it
 * stands. Excess is the shared measure: the way back inside the limits, zero while the content
 * lies within them. Pointer events move the content directly or leave a velocity; once a frame
 * OnLateUpdate lets Glide use up velocity and excess, then TellChanges reports the result. Glide
 * rests while a finger drags, so `_isDragged` has to be cleared when the drag ends.
 */
#include "engine/ui/controls/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/ui/canvases.h"

// ---- bar

void ScrollBar::Describe(Fields<ScrollBar>& f) {
    f.Base<Component>();
    f("knob", &ScrollBar::_knob);
    f("horizontal", &ScrollBar::_isHorizontal);
}
void ScrollBar::Show(float from, float to) {
    GetObject().SetActive(to - from < 0.999f);
    if (!_knob) return;
    // Keeps the knob at least a twentieth long and on the bar when the content is pulled past an
    // end: -0.1 to 0.1 becomes 0 to 0.1.
    from = std::clamp(from, 0.0f, 0.95f);
    to = std::clamp(to, from + 0.05f, 1.0f);
    _knob->SetAnchors(_isHorizontal ? Anchors{{from, 0}, {to, 1}} : Anchors{{0, from}, {1, to}});
}

// ---- view

void ScrollView::Describe(Fields<ScrollView>& f) {
    f.Base<Component>();
    f("viewport", &ScrollView::_viewport);
    f("content", &ScrollView::_content);
    f("horizontal", &ScrollView::IsHorizontal);
    f("vertical", &ScrollView::IsVertical);
    f("inertia", &ScrollView::HasInertia);
    f("elastic", &ScrollView::IsElastic);
    f("frozen", &ScrollView::IsFrozen);
    f("horizontalBar", &ScrollView::_horizontalBar);
    f("verticalBar", &ScrollView::_verticalBar);
}

RectTransform& ScrollView::Viewport() const {
    return _viewport ? *_viewport : *Get<RectTransform>();
}

// Without content this is the viewport's own area, so that no excess or room results. Content that
// is not a direct child goes through world space.
Rect ScrollView::ContentArea() const {
    if (!_content) return Viewport().Local();
    const RectTransform& viewport = Viewport();
    if (_content->ParentRect() == &viewport) return _content->InParent();
    const Placement& world = viewport.GetObject().World();
    const Rect content = _content->WorldBounds();
    return {world.Inverse(content.Min), world.Inverse(content.Max)};
}

// With a view from 0 to 100, content from 30 to 230 may move by -130 to -30, so the nearest
// allowed way is -30; content from -20 to 180 may move by -80 to 20 and stays. Smaller content
// would turn these limits round, which std::clamp forbids, hence its own branch.
Vec2 ScrollView::Excess() const {
    const Rect content = ContentArea(), view = Viewport().Local();
    Vec2 way{0, 0};
    const Vec2 room = content.Size() - view.Size();
    // Keeps content that is smaller than its viewport at the left and at the top.
    if (IsHorizontal)
        way.x = room.x <= 0 ? view.Min.x - content.Min.x
                            : std::clamp(0.0f, view.Max.x - content.Max.x, view.Min.x - content.Min.x);
    if (IsVertical)
        way.y = room.y <= 0 ? view.Max.y - content.Max.y
                            : std::clamp(0.0f, view.Max.y - content.Max.y, view.Min.y - content.Min.y);
    for (int axis = 0; axis < 2; ++axis)
        if (std::abs(way[axis]) < 0.01f) way[axis] = 0;  // what rounding leaves is no movement
    return way;
}

void ScrollView::MoveBy(Vec2 way) {
    if (_content && way != Vec2(0)) _content->SetAnchoredPosition(_content->AnchoredPosition() + way);
}

// Divides by the hidden length, not the whole: content of 500 in a view of 100, with 300 hidden
// below, stands at 300 / 400 = 0.75. Content that fits counts as left and top.
Vec2 ScrollView::NormalizedPosition() const {
    const Rect content = ContentArea(), view = Viewport().Local();
    const Vec2 room = content.Size() - view.Size();
    return {room.x > 0 ? (view.Min.x - content.Min.x) / room.x : 0,
            room.y > 0 ? (view.Min.y - content.Min.y) / room.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    const Rect content = ContentArea(), view = Viewport().Local();
    const Vec2 room = glm::max(content.Size() - view.Size(), Vec2(0));
    const Vec2 way = view.Min - room * position - content.Min;
    MoveBy({IsHorizontal && room.x > 0 ? way.x : 0, IsVertical && room.y > 0 ? way.y : 0});
    // Otherwise an earlier swipe would carry the content away from the place just set.
    Stop();
}

void ScrollView::Reveal(const RectTransform& part) {
    const Placement& world = Viewport().GetObject().World();
    const Rect bounds = part.WorldBounds(), content = ContentArea(), view = Viewport().Local();
    const Rect area{world.Inverse(bounds.Min), world.Inverse(bounds.Max)};
    Vec2 way{0, 0};
    for (int axis = 0; axis < 2; ++axis) {
        constexpr float Slack = 1;
        const bool isSeen = area.Min[axis] >= view.Min[axis] - Slack && area.Max[axis] <= view.Max[axis] + Slack;
        const float toStart = view.Min[axis] - content.Min[axis], toEnd = view.Max[axis] - content.Max[axis];
        // Content no larger than the view has toEnd >= toStart and nothing to scroll, and
        // std::clamp needs the limits in order.
        if (isSeen || toEnd >= toStart || !(axis == 0 ? IsHorizontal : IsVertical)) continue;
        // In a view of 100 at the start of content 500 long, a part from 200 to 240 moves by 50 -
        // 220 = -170. One from 460 to 500 would need -430 and gets -400, where the content ends.
        way[axis] = std::clamp(view.Center()[axis] - area.Center()[axis], toEnd, toStart);
    }
    if (glm::length(way) < 1) return;
    Stop();
    MoveBy(way);
}

void ScrollView::RevealInAll(const Object& object) {
    for (const Object* above = object.Parent(); above; above = above->Parent()) {
        auto* list = above->Get<ScrollView>();
        if (!list || !list->Content()) continue;
        const Object* inside = &object;  // a heading beside the content does not move with it
        while (inside != above && inside != &list->Content()->GetObject()) inside = inside->Parent();
        if (const RectTransform* part = RectTransform::Of(object); part && inside != above) list->Reveal(*part);
    }
}

// ---- fingers

unsigned ScrollView::PointerKinds() const {
    // The end of the drag must still arrive, or `_isDragged` would stay set and Glide would never
    // run again.
    if (IsFrozen) return _isDragged ? KindBit(PointerKind::EndDrag) : 0;  // the list may freeze under the finger
    return KindBit(PointerKind::Press) | KindBit(PointerKind::BeginDrag) | KindBit(PointerKind::Drag) |
           KindBit(PointerKind::EndDrag) | (FollowsWheel ? KindBit(PointerKind::Wheel) : 0);
}

void ScrollView::OnPointer(const PointerEvent& event) {
    const Vec2 axes{IsHorizontal ? 1 : 0, IsVertical ? 1 : 0};
    switch (event.Kind) {
        case PointerKind::Press:
            Stop();
            break;
        case PointerKind::BeginDrag:
            _isDragged = true;
            // Content caught while still beyond its end starts with that distance as its pull.
            _pull = -Excess();
            Stop();
            break;
        case PointerKind::Drag: {
            if (!_isDragged || !_content) break;
            const Placement& world = Viewport().GetObject().World();
            // The difference of two converted points leaves only the finger's way in the
            // viewport's units.
            const Vec2 way = (world.Inverse(event.Position) - world.Inverse(event.Position - event.Delta)) * axes;
            // Content that is pulled beyond its ends follows the finger less and less.
            MoveBy(Excess());
            // Applies the undamped pull from the content's end, measures the new one and returns
            // to the end. Damping the position already damped would add up from event to event.
            const Vec2 free = way + _pull;
            MoveBy(free);
            const Vec2 excess = Excess(), size = glm::max(Viewport().Size(), Vec2(1));
            _pull = -excess;
            MoveBy(excess);
            if (IsElastic)
                for (int axis = 0; axis < 2; ++axis) {
                    const float beyond = std::abs(excess[axis]);
                    Vec2 held{0, 0};
                    // Approaches the viewport's size but never reaches it: with a size of 400, a
                    // pull of 200 shows as about 86.
                    held[axis] = (1 - 1 / (beyond * 0.55f / size[axis] + 1)) * size[axis];
                    MoveBy(excess[axis] > 0 ? -held : held);
                }
            break;
        }
        case PointerKind::EndDrag: {
            _isDragged = false;
            if (!HasInertia) break;
            // Content that was pulled over its end only comes back, without the finger's speed.
            const Vec2 excess = Excess();
            const Placement& world = Viewport().GetObject().World();
            _velocity = (world.Inverse(event.Position + event.Speed) - world.Inverse(event.Position)) * axes;
            for (int axis = 0; axis < 2; ++axis)
                if (excess[axis] != 0) _velocity[axis] = 0;
            break;
        }
        case PointerKind::Wheel:
            Stop();
            // A view that scrolls both ways takes the wheel as vertical. The next line stops it at
            // the ends, without a pull beyond them.
            MoveBy((IsVertical ? Vec2{0, -1} : Vec2{1, 0}) * axes * event.Notches * 90.0f);
            MoveBy(Excess());
            break;
        default:
            break;
    }
}

// ---- frames

void ScrollView::OnDisable() {
    _isDragged = _isSliding = false;
    Stop();
    // Goes back inside the limits at once instead of gliding there.
    if (_content) MoveBy(Excess());
}

void ScrollView::OnLateUpdate() {
    if (!_content) return;
    const float seconds = Clock::Get().RealFrameTime();
    if (!_isDragged) Glide(seconds);
    // Compares the way since the last frame with the speed limit: at 60 frames a second, more than
    // 4 units count as sliding. Moves made by code count too.
    _isSliding = _isDragged || glm::distance(_content->AnchoredPosition(), _seenPosition) > SlideSpeed * seconds;
    _seenPosition = _content->AnchoredPosition();
    TellChanges();
}

void ScrollView::Glide(float seconds) {
    constexpr float KeptInASecond = 0.12f;
    const Vec2 excess = Excess();
    if (excess == Vec2(0) && _velocity == Vec2(0)) return;
    const float kept = std::pow(KeptInASecond, seconds);
    for (int axis = 0; axis < 2; ++axis) {
        Vec2 way{0, 0};
        if (excess[axis] != 0) {  // back to the end, within about a fifth of a second
            const float rest = excess[axis] * std::exp(-seconds * 14);
            way[axis] = std::abs(rest) < 0.25f || !IsElastic ? excess[axis] : excess[axis] - rest;
            _velocity[axis] *= std::exp(-seconds * 25);
            way[axis] += _velocity[axis] * seconds;
        } else {
            // The integral of the falling speed over the frame: 1000 units a second carry the
            // content about 415 units in the first second, whatever the frame rate.
            way[axis] = _velocity[axis] * (kept - 1) / std::log(KeptInASecond);  // as far in long frames as in short
            _velocity[axis] *= kept;
        }
        // The decay alone never reaches zero, and the early return above needs exactly zero.
        if (std::abs(_velocity[axis]) < 6) _velocity[axis] = 0;
        MoveBy(way);
    }
    // A swipe can pass the end within this frame; a list that is not elastic is put back before it
    // is shown.
    if (!IsElastic) MoveBy(Excess());
}

void ScrollView::TellChanges() {
    const Rect content = ContentArea(), view = Viewport().Local();
    if (content == _seenContent && view == _seenViewport) return;
    // Stored before the event is raised, so that content moved by a listener is noticed in the
    // next frame.
    _seenContent = content;
    _seenViewport = view;
    const Vec2 size = glm::max(content.Size(), Vec2(1));
    // Parts of the whole content, unlike the normalized position: content of 500 with 300 hidden
    // below a view of 100 gives 0.6 to 0.8.
    const Vec2 from = (view.Min - content.Min) / size, to = (view.Max - content.Min) / size;
    if (_horizontalBar) _horizontalBar->Show(from.x, to.x);
    if (_verticalBar) _verticalBar->Show(from.y, to.y);
    ValueChanged.Raise(NormalizedPosition());
}
