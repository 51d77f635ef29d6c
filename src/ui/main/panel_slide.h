#pragma once
#include "ui/framework/effects/tween_helper.h"

/// How long the parts of the main screen take to come in from their edges, and to leave.
constexpr float PanelsAnimationSpeed = 0.3f;

/// Starts such a slide in place of the one before.
inline void SlidePanel(Sequence& slide, TweenObject panel, Vec2 position, float seconds = PanelsAnimationSpeed) {
    slide.Kill();
    slide = TweenHelper::DoCurveMoveRect(panel, position, seconds, Ease::Linear);
}
