/*
 * Builds tweens from numbers that a template sets through `Describe`. Each `Animation` puts
 * together a new `Sequence` and returns it, so callers can add to it or wait for it, and the
 * components keep no running state.
 */
#include "ui/framework/animations/animation_makers.h"

#include "engine/core/random.h"

Sequence CoinsFly::Animation(TweenObject rect, const Object* endPositions) const {
    std::vector<Vec2> way;
    for (const Ref<Object>& point : _points) way.push_back(point->WorldPosition());
    // The caller's target comes after the template's points, so one template can serve different
    // destinations.
    if (endPositions) way.push_back(endPositions->WorldPosition());
    return Sequence().Append(MoveWorldAlong(rect, way, Random::Get().Float(_durationMin, _durationMaxn)));
}

void CoinsFly::Describe(Fields<CoinsFly>& f) {
    f("points", &CoinsFly::_points);
    f("durationMin", &CoinsFly::_durationMin);
    f("durationMaxn", &CoinsFly::_durationMaxn);
    f.Method("Play", &CoinsFly::Play);
}

Sequence CoinsJump::Animation(Object& rect) const {
    Random& random = Random::Get();
    // Picks the side on its own, so that the range for X can stay positive: a draw of 40 becomes
    // 40 or -40.
    const float side = random.Float(0, 1) > 0.5f ? 1 : -1;
    const Vec2 way{side * random.Float(MinRangeX, MaxRangeX), random.Float(MinRangeY, MaxRangeY)};
    return Sequence().Append(JumpTo(rect, rect.Position() + way, JumpPower, 1, Duration));
}

void CoinsJump::Describe(Fields<CoinsJump>& f) {
    f("minRangeX", &CoinsJump::MinRangeX);
    f("maxRangeX", &CoinsJump::MaxRangeX);
    f("minRangeY", &CoinsJump::MinRangeY);
    f("maxRangeY", &CoinsJump::MaxRangeY);
    f("jumpPower", &CoinsJump::JumpPower);
    f("duration", &CoinsJump::Duration);
    f.Method("Play", &CoinsJump::Play);
}

Sequence FadeElements::Animation(const std::vector<Image*>& images, float endValue, bool parallel) const {
    Sequence fades;
    // One after the other means that a fade starts at the current end of the sequence: three
    // pictures at 1 second each start at 0, 1 and 2.
    for (Image* image : images) fades.Insert(parallel ? 0 : fades.Length(), FadeTo(image, endValue, _duration));
    return fades;
}

void FadeElements::Describe(Fields<FadeElements>& f) {
    f("duration", &FadeElements::_duration);
    f.Method("Play", &FadeElements::Play);
}
