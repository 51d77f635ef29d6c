/*
 * Builds one sequence of tweens that brings a window's parts in, and runs the same sequence
 * backwards to take them out. While building, it notes where each sliding part rests and how
 * opaque each fading one is, moves the part to its starting state and adds the tween back.
 * `Restore` returns the parts to these notes, both before a new sequence is built and after a
 * rewind.
 */
#include "ui/framework/windows/window_base_animation_service.h"

#include "engine/motion/tween.h"
#include "engine/ui/rect_transform.h"

namespace {
constexpr float SlideTime = 0.3f, ElementDelay = 0.1f;
constexpr float CenterTime = 0.4f, CenterScale = 0.1f, BackgroundTime = 0.5f;

Vec2 DirectionOf(WindowBaseAnimationService::PanelSide side) {
    using enum WindowBaseAnimationService::PanelSide;
    switch (side) {
        case Left:
            return {-1, 0};
        case Right:
            return {1, 0};
        case Top:
            return {0, 1};
        case Bottom:
            return {0, -1};
        case Central:
            break;
    }
    return {0, 0};
}
}  // namespace

void WindowBaseAnimationService::Initialize(std::vector<PanelParams> panels, Ref<CanvasGroup> background,
                                            Ref<CanvasGroup> centerPanel, float panelOffset) {
    _panels = std::move(panels);
    _background = std::move(background);
    _centerPanel = std::move(centerPanel);
    _panelOffset = panelOffset;
}

void WindowBaseAnimationService::Play() {
    SetSequence();
    // Without any parts there is no sequence; `IsPlayed` then stays false and the window closes
    // without this animation.
    if (_sequence) _sequence.Keep().Ease(Ease::OutQuad);
}

void WindowBaseAnimationService::PlayBackwards(std::function<void()> callback) {
    // The callback comes last because it may lead to the next opening, which must find the parts
    // at rest.
    _sequence.OnRewound([this, callback = std::move(callback)] {
        _sequence.Kill();
        Restore();
        callback();
    });
    // Keeps the easing of an opening animation that is still playing, since a change would make the window's parts
    // jump.
    if (!_sequence.IsPlaying()) _sequence.Ease(Ease::InQuad);
    _sequence.PlayBackwards();
}

void WindowBaseAnimationService::SetSequence() {
    // Puts the window's parts back in their places first, since the window's last animation may still be playing.
    _sequence.Kill();
    // Must precede the building below, which takes current values as targets: a background left at
    // alpha 0.4 would from then on fade in only to 0.4.
    Restore();
    _sequence = {};
    for (const PanelParams& params : _panels)
        if (params.Panel) PanelAnimation(params);
    if (_centerPanel) {
        _centerPanel->GetObject().SetScale(CenterScale);
        _sequence.Insert(0, ScaleTo(_centerPanel, 1, CenterTime));
        FadeIn(_centerPanel.Get(), _centerPanel->Alpha(), CenterTime);
    }
    if (_background) FadeIn(_background.Get(), _background->Alpha(), BackgroundTime);
}

void WindowBaseAnimationService::PanelAnimation(const PanelParams& params) {
    if (params.Side == PanelSide::Central) return FadeIn(&params.Panel->GetOrAdd<CanvasGroup>(), 1, SlideTime);
    // Lays the panel out before `SlideIn` reads positions, which become the tweens' targets.
    if (RectTransform* rect = RectTransform::Of(*params.Panel)) rect->Rebuild();
    const Vec2 way = DirectionOf(params.Side) * _panelOffset;
    SlideIn(*params.Panel, way, 0);
    // Three active elements start at 0.3, 0.4 and 0.5 seconds, and the last one arrives at 0.8.
    float at = SlideTime;
    for (const auto& element : params.Elements) {
        // A skipped element does not advance `at`, so it leaves no gap in the row.
        if (!element || !element->IsActive()) continue;
        SlideIn(*element, way, at);
        at += ElementDelay;
    }
}

void WindowBaseAnimationService::SlideIn(Object& object, Vec2 way, float at) {
    const Vec2 place = object.Position();
    _startPosition.emplace_back(&object, place);
    // With a place of (100, 50) and a way of (-200, 0), the object starts at (-100, 50) and slides
    // back to (100, 50).
    object.SetPosition(place + way);
    _sequence.Insert(at, MoveTo(object, place, SlideTime));
}

void WindowBaseAnimationService::FadeIn(CanvasGroup* group, float to, float seconds) {
    _startAlpha.emplace_back(group, group->Alpha());
    group->SetAlpha(0);
    _sequence.Insert(0, FadeTo(group, to, seconds));
}

void WindowBaseAnimationService::Restore() {
    for (const auto& [object, place] : _startPosition)
        if (object) object->SetPosition(place);
    for (const auto& [group, alpha] : _startAlpha)
        if (group) group->SetAlpha(alpha);
    // The scale is not noted like the rest: 1 is taken as the panel's resting size, as in the
    // tween.
    if (_centerPanel) _centerPanel->GetObject().SetScale(1);
    _startPosition.clear();
    _startAlpha.clear();
}
