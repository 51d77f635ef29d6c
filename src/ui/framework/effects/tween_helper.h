#pragma once
#include "engine/motion/sequence.h"
#include "engine/motion/tween.h"
#include "ui/framework/effects/tween_animation_params.h"

class CanvasGroup;
class Image;
class RectTransform;

/// Animations that many screens share. Each function makes a sequence, which plays by itself or becomes part of
/// another:
///
///     Sequence().Append(TweenHelper::UiFloatingImage(coin, 40, 0.6f, 0.5f)).Join(FadeTo(coin, 0, 0.6f));
///
/// Positions are anchored ones unless it says otherwise.
namespace TweenHelper {

const TweenAnimationParams& AnimationParams();

/// To the target on a curve, since the two axes ease differently.
Sequence DoCurveMoveRect(TweenObject rect, Vec2 target, float time, Ease ease);
Sequence DoPunchRectPosWithEasy(TweenObject rect, Vec2 punch, float duration, Ease ease, float startDelay);
/// Slides to its place and swings there a little.
Sequence DoInertialRectPos(TweenObject rect, Vec2 pos, float durationPos, Ease easePos, float startDelay, Vec2 punch,
                           float durationPunch);
/// All images of an object and below it; they take `startAlpha` at once.
Sequence DoAllChildFadeFromZero(const Object& obj, float targetAlpha, float duration, float startAlpha);

/// "Not enough": `img` turns red and trembles, and `rect` with it.
Sequence IconUnavailableSequence(TweenObject rect, Image& img);
Sequence EchoLocationEffect(TweenObject image);
/// A speech bubble pops up; it takes the scale `start` at once.
Sequence CloudSequence(TweenObject rect, Vec2 start, float end);

/// Through the world to a point in it, swaying to one side and then to the other.
Sequence FlyToTarget(Object& transform, Vec2 endPos, float wiggleAmplitude, float duration, Curve flyEase);

/// A button of the main screen appears: it fades in and shakes its icon.
Sequence DoIconAppear(CanvasGroup& canvasGroup, RectTransform& bg, Object& icon);
/// Up by `jumpPow` in the part `offset` of the time, then down to its anchor.
Sequence UiFloatingImage(RectTransform& rect, float jumpPow, float duration, float offset);
/// A speaker slides in from the side, or back out (`reverse`).
Sequence ShowPersonage(TweenObject rect, bool reverse, bool right, float duration);
/// Windows open by their own animation service, so this sequence is empty.
inline Sequence DoWindowOpen(const RectTransform&, const RectTransform&) {
    return {};
}

}  // namespace TweenHelper
