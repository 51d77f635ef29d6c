#pragma once
#include "engine/ui/controls/scroll_view.h"

/// Scrolls a list until an element is in its middle, or as near as the list's ends allow; at once without a duration.
/// Ends an earlier scroll of the list.
namespace UiExtensions {

void VerticalScrollToCenterAnim(ScrollView& list, const RectTransform& target, float duration = 0);
void HorizontalScrollToCenterAnim(ScrollView& list, const RectTransform& target, float duration = 0);

}  // namespace UiExtensions

namespace RectTransformExtension {

/// The rectangle that an element covers in the world: its size times its overall scale, from its object's position to
/// the upper right.
Rect ScreenSpaceConvert(const RectTransform& rect);

}  // namespace RectTransformExtension
