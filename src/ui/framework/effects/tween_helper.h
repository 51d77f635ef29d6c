#pragma once
#include "engine/motion/sequence.h"
#include "engine/motion/tween.h"
#include "ui/framework/effects/tween_animation_params.h"

class CanvasGroup;
class Image;
class RectTransform;

/// Animations that many screens share. Each function makes a sequence, which plays by itself or as part of another:
///
///     Sequence().Append(TweenHelper::UiFloatingImage(coin, 40, 0.6f, 0.5f)).Join(FadeTo(coin, 0, 0.6f));
///
/// Positions are anchored ones unless a function says otherwise.
namespace TweenHelper {

const TweenAnimationParams& AnimationParams();

/// Moves a rectangle to the target on a curve: the two axes ease differently.
Sequence DoCurveMoveRect(TweenObject rect, Vec2 target, float time, Ease ease);
Sequence DoPunchRectPosWithEasy(TweenObject rect, Vec2 punch, float duration, Ease ease, float startDelay);
/// Slides a rectangle to its place, where it swings a little.
Sequence DoInertialRectPos(TweenObject rect, Vec2 pos, float durationPos, Ease easePos, float startDelay, Vec2 punch,
                           float durationPunch);
/// Fades all images of an object and of those below it, beginning with the opacity `startAlpha`.
Sequence DoAllChildFadeFromZero(const Object& obj, float targetAlpha, float duration, float startAlpha);

/// Says "not enough": `img` turns red and trembles, and `rect` with it.
Sequence IconUnavailableSequence(TweenObject rect, Image& img);
Sequence EchoLocationEffect(TweenObject image);
/// Lets a speech bubble pop up: it grows from the scale `start` to `end`.
Sequence CloudSequence(TweenObject rect, Vec2 start, float end);

/// Moves an object through the world to a point, swaying to one side and then to the other.
Sequence FlyToTarget(Object& transform, Vec2 endPos, float wiggleAmplitude, float duration, Curve flyEase);

/// Lets a button of the main screen appear: it fades in and shakes its icon.
Sequence DoIconAppear(CanvasGroup& canvasGroup, RectTransform& bg, Object& icon);
/// Lets an image rise by `jumpPow` during the part `offset` (0 to 1) of the duration, and then sink to its anchor.
Sequence UiFloatingImage(RectTransform& rect, float jumpPow, float duration, float offset);
/// Slides a speaking character in from the side, or back out (`reverse`).
Sequence ShowPersonage(TweenObject rect, bool reverse, bool right, float duration);
/// Returns an empty sequence: `WindowBaseAnimationService` animates the opening of windows.
inline Sequence DoWindowOpen(const RectTransform&, const RectTransform&) {
    return {};
}

}  // namespace TweenHelper
