/*
 * Drives the single tutorial finger: it picks a gesture, turns the hand, places it on an element
 * or at a position and repeats the gesture if asked. The overloads of `PlayAnimation` set the
 * place or the drag's target and then pass control on to the shortest one, which starts the
 * routine. One handle, `_pending`, holds either a delayed start or the playing loop, so a new
 * request replaces the old one. The gestures read the shared `_params` when they build their
 * timelines, so these have to be set before playing.
 */
#include "ui/framework/guidance/finger_pointer.h"

#include <array>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>
#include <stdexcept>

#include "foundation/lifecycle/play_state.h"
#include "ui/framework/guidance/perch.h"

namespace {
struct Orientation {
    float degrees, mirror;
};
// Checks the index before use and throws for a value without an angle. The mirror is -1 for `Left`
// and 1 for the others.
Orientation OrientationOf(FingerPointer::FingerTurn turn) {
    constexpr std::array<float, 4> degrees{45, 120, 45, 90};
    if (std::size_t(turn) >= degrees.size()) throw std::out_of_range("turn");
    return {degrees[std::size_t(turn)], turn == FingerPointer::FingerTurn::Left ? -1.0f : 1.0f};
}
}  // namespace

// Shifts the touch from the middle, against the direction the hand comes from, by 0.4 of the size
// but at most 70 on each axis. At 45 degrees with mirror 1, an element of 100 by 300 allows (40,
// 70), which puts the touch about 28 left of the middle and 49 above it.
Vec2 FingerPointer::TapPlace(const Rect& element, FingerTurn turn) {
    constexpr float Part = 0.4f, Farthest = 70;
    const auto [degrees, mirror] = OrientationOf(turn);
    const Vec2 comesFrom(mirror * glm::sin(glm::radians(degrees)), -mirror * glm::cos(glm::radians(degrees)));
    return element.Center() - comesFrom * glm::min(element.Size() * Part, Vec2(Farthest));
}

void FingerPointer::PlayAnimation(FingerType type, FingerTurn turn, bool isLooped) {
    FingerPointer& self = Instance();
    // Must come before `_finger` changes, because it cleans up the gesture that field still points
    // to.
    self.StopGesture();
    self._finger = &self.GestureOf(type);
    self.Orient(turn);
    self.Replace(self.Play(isLooped));
}

void FingerPointer::PlayAnimation(FingerType type, RectTransform& onFingerObject, FingerTurn turn, bool isLooped) {
    Instance()._perch->SitOn(onFingerObject);
    const Vec2 half = onFingerObject.Size() / 2.0f;
    const Vec2 place = type == FingerType::Tap ? TapPlace({-half, half}, turn) : Vec2(0);
    // Set after sitting down, because an anchored position counts from the parent, which the perch
    // may have changed.
    Instance().Get<RectTransform>()->SetAnchoredPosition(place);
    PlayAnimation(type, turn, isLooped);
}

void FingerPointer::PlayAnimation(FingerType type, Vec2 worldPosition, FingerTurn turn, bool isLooped) {
    Instance()._perch->Leave();
    Instance().Get<RectTransform>()->SetAnchoredPosition(worldPosition);
    PlayAnimation(type, turn, isLooped);
}

void FingerPointer::PlayAnimation(FingerType type, RectTransform& onFingerObject, Vec2 targetWorldPosition,
                                  FingerTurn turn, bool isLooped) {
    Instance()._params.TargetPosition = targetWorldPosition;
    PlayAnimation(type, onFingerObject, turn, isLooped);
}

void FingerPointer::PlayAnimation(FingerType type, RectTransform& onFingerObject, FingerTurn turn, bool isLooped,
                                  float delay) {
    // A `Ref` instead of the plain reference, so that the delayed call can tell that the element
    // has gone and do nothing.
    const Ref<RectTransform> element = &onFingerObject;
    // Hiding the element that the finger stood on before must not cancel the delayed gesture.
    if (FingerPointer& self = Instance(); !self._finger || !self._finger->IsPlayingAnimation()) self._perch->Leave();
    Instance().Replace(After(delay, [=] {
        if (element) PlayAnimation(type, *element, turn, isLooped);
    }));
}

void FingerPointer::PlayAnimation(FingerType type, Vec2 worldPosition, FingerTurn turn, bool isLooped, float delay) {
    Instance().Replace(After(delay, [=] { PlayAnimation(type, worldPosition, turn, isLooped); }));
}

void FingerPointer::PlayAnimationDragWithTarget(Image& target, Vec2 targetWorldPosition, bool isLooped) {
    FingerParams& params = Instance()._params;
    // Set before playing, since both the loop and the drag's timeline read it. It survives the
    // change of gesture because `PlayAnimation` calls `StopGesture` and not `Stop`, which would
    // clear it.
    params.IsTargetImageActive = true;
    params.TargetImage->SetSprite(target.Sprite());
    params.TargetImage->Area().SetSize(target.Area().Size());
    PlayAnimation(FingerType::Drag, target.Area(), targetWorldPosition, FingerTurn::Bottom, isLooped);
}

void FingerPointer::OnCreate() {
    // Lets go of the finger's element once it has gone, so that no later gesture depends on it. During a tutorial the
    // finger waits for the element, which may be gone for a moment only, as when a dialog comes in between.
    _perch->HostHidden.Subscribe(this, [this] {
        if (_perch->Host() && PlayState::IsTutorialActive()) return;
        Stop();
        _perch->Leave();
    });
}

FingerBase& FingerPointer::GestureOf(FingerType type) {
    for (FingerBase* gesture : std::array<FingerBase*, 3>{&_fingerDoubleTap, &_fingerDrag, &_fingerTap})
        if (gesture->Type() == type) return *gesture;
    throw std::out_of_range("type");
}

void FingerPointer::Orient(FingerTurn turn) {
    const auto [rotation, mirror] = OrientationOf(turn);
    GetObject().SetRotation(rotation);
    GetObject().SetScale({1, mirror});
    // Turns the dragged thing's picture back, so that it stays upright while the hand is turned and mirrored.
    Object& ghost = _params.TargetImage->GetObject();
    // Mirroring reverses the sense of turning, hence the factor: for 120 degrees with mirror -1
    // the ghost turns by +120, without mirroring by -120. Repeating the mirror in the scale
    // cancels the parent's.
    ghost.SetRotation(-rotation * mirror);
    ghost.SetScale({1, mirror});
}

void FingerPointer::Stop() {
    _params.IsTargetImageActive = false;
    StopGesture();
    _pending.Stop();
}

// Does nothing before the first gesture. It leaves `_pending` alone, so a waiting start or a loop
// goes on unless the caller stops it.
void FingerPointer::StopGesture() {
    if (!_finger) return;
    _finger->Cleanup();
    for (ParticleSystem* stars : {_params.DragParticles.Get(), _params.TapParticles.Get()}) {
        stars->Clear();  // or the stars would fly on in their old place at the next touch
        stars->GetObject().SetActive(false);
    }
    _params.TargetImage->GetObject().SetActive(false);
}

void FingerPointer::Replace(Routine routine) {
    // The old routine ends before the new one starts, so that two never move the finger at once.
    _pending.Stop();
    _pending = Start(std::move(routine));
}

Routine FingerPointer::Play(bool isLooped) {
    _params.TargetImage->GetObject().SetActive(_params.IsTargetImageActive);
    // The delay counts from a gesture's start, because `Play` returns at once; the inner wait then
    // covers what is left of the gesture. A drag of 3 seconds thus repeats after about 3 seconds
    // with a delay of 1, and after 5 with a delay of 5.
    do {
        while (_finger->IsPlayingAnimation()) co_await NextFrame();
        _finger->Play();
        co_await Seconds(LoopTimeDelay);
    } while (isLooped);
}

// Takes the function by value, so that the coroutine owns it during the wait.
Routine FingerPointer::After(float delay, std::function<void()> play) {
    co_await Seconds(delay);
    play();
}

void FingerPointer::Describe(Fields<FingerPointer>& f) {
    f("parts", &FingerPointer::_params);
    f("perch", &FingerPointer::_perch);
}
