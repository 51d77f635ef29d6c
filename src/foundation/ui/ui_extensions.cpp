/*
 * Scrolls lists to an element and measures elements in the world. The vertical and horizontal
 * functions differ only in the axis they hand to a shared helper. It works out a goal between 0
 * and 1, ends the list's running motion, and then jumps there or plays a new motion.
 */
#include "foundation/ui/ui_extensions.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/motion/motion.h"

namespace {

/// Scrolls a list along one axis until the target is in its middle. `axis`: 0 for x, 1 for y.
void ScrollToCenter(ScrollView& list, const RectTransform& target, float duration, int axis) {
    const RectTransform& viewport = list.Viewport();
    const float room = list.Content() ? list.Content()->Size()[axis] - viewport.Size()[axis] : 0;
    // Without content, or when it all fits, there is nothing to scroll. This also keeps the
    // division below from a divisor of 0.
    if (room <= 0) return;
    const Vec2 center = viewport.GetObject().World().Inverse(target.WorldBounds().Center());
    // The position runs from 0 to 1 over `room`. With content of 1000 and a viewport of 400,
    // `room` is 600, and a target 150 past the middle moves the position by 0.25.
    const float way = (center[axis] - viewport.Local().Center()[axis]) / room;
    const float goal = std::clamp(list.NormalizedPosition()[axis] + way, 0.0f, 1.0f);
    const auto scroll = [&list, axis](float position) {
        axis ? list.SetVerticalPosition(position) : list.SetHorizontalPosition(position);
    };
    // Comes before the jump as well, or a running motion would go on to overwrite the new
    // position.
    Motion::Kill(list.GetObject());
    if (duration <= 0) return scroll(goal);
    const auto position = [&list, axis] { return list.NormalizedPosition()[axis]; };
    Motion::Play(Change<float>(&list, position, scroll, goal, duration).Ease(Ease::OutCubic));
}

}  // namespace

void UiExtensions::VerticalScrollToCenterAnim(ScrollView& list, const RectTransform& target, float duration) {
    ScrollToCenter(list, target, duration, 1);
}
void UiExtensions::HorizontalScrollToCenterAnim(ScrollView& list, const RectTransform& target, float duration) {
    ScrollToCenter(list, target, duration, 0);
}

Rect RectTransformExtension::ScreenSpaceConvert(const RectTransform& rect) {
    const Placement& place = rect.GetObject().World();
    const Vec2 corner = place.Apply({0, 0});
    // Measures how long a unit step along each axis becomes in the world. Lengths carry no
    // direction, so the result stays upright and its size positive even if the object is turned or
    // mirrored.
    const Vec2 scale(glm::distance(place.Apply({1, 0}), corner), glm::distance(place.Apply({0, 1}), corner));
    return {corner, corner + rect.Size() * scale};
}
