#pragma once
#include "ui/framework/effects/tween_helper.h"

/// How long the parts of the main screen take to come in from their edges, and to leave.
constexpr float PanelsAnimationSpeed = 0.3f;

/// Starts such a slide in place of the one before. A button takes taps where it will stand from the beginning: the
/// player knows its place, and the city behind would take them instead.
void SlidePanel(Sequence& slide, RectTransform& panel, Vec2 position, float seconds = PanelsAnimationSpeed);
