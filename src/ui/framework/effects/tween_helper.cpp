/*
 * Builds sequences of tweens for UI effects and hands them to the caller, who may play or combine
 * them. Timing and sizes come from the asset behind `AnimationParams`, or from the arguments and a
 * few constants. What a function reads from an object, such as its position, is fixed while the
 * sequence is built, and some functions also change the object right then.
 */
#include "ui/framework/effects/tween_helper.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/ui/graphic.h"

const TweenAnimationParams& TweenHelper::AnimationParams() {
    static const TweenAnimationParams newOne;
    // Without the asset, default values serve instead; they are static, so the returned reference
    // outlives the call.
    const auto* params = Assets::Load<TweenAnimationParams>("RuntimeModels/TweenAnimationParams");
    return params ? *params : newOne;
}

Sequence TweenHelper::DoCurveMoveRect(TweenObject rect, Vec2 target, float time, Ease ease) {
    // Both moves run at once on one rectangle, so each is limited to one axis; `ease` shapes y
    // alone.
    return Sequence()
        .Append(MoveAnchoredTo(rect, OnlyX(target.x), time))
        .Join(MoveAnchoredTo(rect, OnlyY(target.y), time).Ease(ease));
}

Sequence TweenHelper::DoPunchRectPosWithEasy(TweenObject rect, Vec2 punch, float duration, Ease ease,
                                             float startDelay) {
    return Sequence().Append(PunchPosition(rect, punch, duration).Ease(ease)).WaitFirst(startDelay);
}

Sequence TweenHelper::DoInertialRectPos(TweenObject rect, Vec2 pos, float durationPos, Ease easePos, float startDelay,
                                        Vec2 punch, float durationPunch) {
    return Sequence()
        .Append(MoveAnchoredTo(rect, pos, durationPos).Ease(easePos))
        .Append(PunchPosition(rect, punch, durationPunch))
        .WaitFirst(startDelay);
}

Sequence TweenHelper::DoAllChildFadeFromZero(const Object& obj, float targetAlpha, float duration, float startAlpha) {
    Sequence sequence;
    for (Image* image : obj.AllBelow<Image>()) {
        // The opacity is set during the call, while the fades, all inserted at time 0, run side by
        // side; without images the sequence stays empty.
        image->SetAlpha(startAlpha);
        sequence.Insert(0, FadeTo(image, targetAlpha, duration));
    }
    return sequence;
}

Sequence TweenHelper::IconUnavailableSequence(TweenObject rect, Image& img) {
    constexpr float RotationPart = 0.4f;
    const auto& p = AnimationParams().iconUnavailableParams;
    return Sequence()
        .Append(TintTo(img, p.color, p.animationDuration).Ease(p.easeColor))
        .Join(ScaleTo(img, p.scale, p.animationDuration).Ease(p.easeScale))
        .Join(ShakeAnchored(img, p.scale * p.posNoisePower, p.animationDuration, {float(p.vibratoPos)}))
        .Join(ShakeRotation(rect, p.scale.x * p.rotNoisePower, RotationPart * p.animationDuration,
                            {float(p.vibratoRot)}));
}

Sequence TweenHelper::EchoLocationEffect(TweenObject image) {
    const auto& p = AnimationParams().echoLocationEffectParams;
    // For 3 `ocelations` in 2 seconds this gives 2 * 3 / 2 = 3, cut to a whole number; a duration
    // of 0 gives 0 instead of a division by zero.
    const int vibrato = p.duration > 0 ? int(2 * float(p.ocelations) / p.duration) : 0;
    return Sequence().Append(
        PunchScale(image, Vec2(p.mainAnimationScale), p.duration, {float(vibrato)}).Ease(Ease::OutCubic));
}

Sequence TweenHelper::CloudSequence(TweenObject rect, Vec2 start, float end) {
    const auto& p = AnimationParams().ParamsCloudShow;
    // `start` takes effect at once, even if the sequence plays later.
    if (rect.Get()) rect.Get()->SetScale(start);
    return Sequence()
        .Append(ScaleTo(rect, OnlyX(end), p.Duration).Ease(p.EaseCurveX))
        .Join(ScaleTo(rect, OnlyY(end), p.Duration).Ease(p.EaseCurveY));
}

Sequence TweenHelper::FlyToTarget(Object& transform, Vec2 endPos, float wiggleAmplitude, float duration,
                                  Curve flyEase) {
    const Vec2 start = transform.WorldPosition(), way = endPos - start;
    const float length = glm::length(way);
    // At right angles to the way and as long as `wiggleAmplitude`: for a way of (10, 0) and 2 it
    // is (0, 2), so the path passes (3, 2) and (7, -2) from the start. An object already at
    // `endPos` has no direction to divide by.
    const Vec2 side = length > 0 ? Vec2(-way.y, way.x) / length * wiggleAmplitude : Vec2(0);
    const Vec2 points[] = {start + 0.3f * way + side, start + 0.7f * way - side, endPos};
    return Sequence().Append(MoveWorldAlong(transform, points, duration).Ease(std::move(flyEase)));
}

Sequence TweenHelper::DoIconAppear(CanvasGroup& canvasGroup, RectTransform& bg, Object& icon) {
    const auto& p = AnimationParams().iconsFadeInParams;
    const Ref<CanvasGroup> group = &canvasGroup;
    // The resting y of `bg` is read while the sequence is built, before the move of zero seconds
    // takes it away, so the next move can bring it back there.
    return Sequence()
        .Call([group] {
            if (group) group->SetAlpha(0);
        })
        .Append(FadeTo(canvasGroup, 1, p.bgAlphaFadingTime))
        .Join(MoveAnchoredTo(bg, OnlyY(p.bgTransformStartPosition_y), 0))
        .Append(MoveAnchoredTo(bg, OnlyY(bg.AnchoredPosition().y), p.bgTransformPositionTimeChangeTo0))
        .Wait(p.delayTimeToFadingAlphaIcon)
        .Append(RotateTo(icon, p.iconRotationZ, p.timeRotateIcon))
        .Join(ScaleTo(icon, p.iconScaledSize, p.iconScalingTime))
        .Append(RotateTo(icon, 0, p.timeToRotateIconBack))
        .Join(ScaleTo(icon, 1, p.timeToScaleIconBack));
}

Sequence TweenHelper::UiFloatingImage(RectTransform& rect, float jumpPow, float duration, float offset) {
    // Clamping keeps both parts from being negative: 0.6 seconds at an offset of 0.5 give 0.3 up
    // and 0.3 down.
    const float rise = duration * std::clamp(offset, 0.0f, 1.0f);
    return Sequence()
        .Append(MoveAnchoredTo(rect, rect.AnchoredPosition() + Vec2(0, jumpPow), rise).Ease(Ease::InOutSine))
        .Append(MoveAnchoredTo(rect, Vec2(0), duration - rise).Ease(Ease::InOutSine));
}

Sequence TweenHelper::ShowPersonage(TweenObject rect, bool reverse, bool right, float duration) {
    constexpr float OffScreen = 1300, Overshoot = 10, Crouched = 0.73f;
    // Entering from the right runs past the anchor to x = -10 in 60% of the time and returns to 0
    // in the rest; leaving to the right ends at 1300.
    const float first = 0.6f * duration, side = right ? 1 : -1;
    if (reverse)
        return Sequence()
            .Append(MoveAnchoredTo(rect, {side * OffScreen, 0}, duration).Ease(Ease::InOutCubic))
            .Join(ScaleTo(rect, {1, Crouched}, first));
    return Sequence()
        .Append(MoveAnchoredTo(rect, {-side * Overshoot, 0}, first).Ease(Ease::InOutCubic))
        .Join(ScaleTo(rect, 1, first))
        .Append(MoveAnchoredTo(rect, Vec2(0), duration - first));
}
