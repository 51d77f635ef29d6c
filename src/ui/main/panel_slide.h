#pragma once
#include "ui/framework/effects/tween_helper.h"

/// How long the parts of the main screen take to come in from their edges, and to leave.
constexpr float PanelsAnimationSpeed = 0.3f;

/// Slides a part of the main screen to a place, instead of any slide under way. From the beginning its buttons take
/// taps where they will stand: the player knows their places, and the city behind would take the taps.
void SlidePanel(Sequence& slide, RectTransform& panel, Vec2 position, float seconds = PanelsAnimationSpeed);
