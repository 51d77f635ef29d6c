#pragma once
#include <functional>

#include "foundation/scene/singletons.h"
#include "ui/framework/guidance/finger_gestures.h"

class Perch;

/// The tutorial's one finger, which shows a gesture until it is cleaned up or its element goes; within a tutorial the
/// finger comes back with the element:
///
///     FingerPointer::PlayAnimation(Tap, shopButton, Bottom, true);
///     FingerPointer::PlayAnimation(Tap, UiHelper::WorldPositionToUiPosition(bakery), Bottom, true);
///
/// The finger's positions are on the canvas of the windows.
class FingerPointer : public MonoSingleton<FingerPointer> {
public:
    using FingerType = FingerBase::FingerType;
    /// The side from which the tutorial's hand reaches for what it touches.
    enum class FingerTurn { Bottom, Top, Left, Right };
    /// Seconds from one start of a looped gesture to the next, unless the gesture is longer.
    static constexpr float LoopTimeDelay = 4;

    /// Plays a gesture where the finger stands now, on the middle of an element, or at a point.
    static void PlayAnimation(FingerType type, FingerTurn turn, bool isLooped);
    static void PlayAnimation(FingerType type, RectTransform& onFingerObject, FingerTurn turn, bool isLooped);
    static void PlayAnimation(FingerType type, Vec2 worldPosition, FingerTurn turn, bool isLooped);
    /// Plays a drag from an element to a point.
    static void PlayAnimation(FingerType type, RectTransform& onFingerObject, Vec2 targetWorldPosition, FingerTurn turn,
                              bool isLooped);
    /// Plays a gesture after a delay; any later call cancels it.
    static void PlayAnimation(FingerType type, RectTransform& onFingerObject, FingerTurn turn, bool isLooped,
                              float delay);
    static void PlayAnimation(FingerType type, Vec2 worldPosition, FingerTurn turn, bool isLooped, float delay);
    /// Plays a drag in which a copy of the picture `target` moves along under the finger.
    static void PlayAnimationDragWithTarget(Image& target, Vec2 targetWorldPosition, bool isLooped);
    static void CleanUp() { Instance().Stop(); }
    /// Hides the tutorial's finger while a window covers what it points at: it would seem to point at something in that
    /// window.
    static void SetCovered(bool isCovered) {
        Instance().GetObject().GetOrAdd<CanvasGroup>().SetAlpha(isCovered ? 0 : 1);
    }
    /// Where the finger taps an element: a little beyond the middle, so that the raised hand does not hang over the
    /// element's neighbour.
    static Vec2 TapPlace(const Rect& element, FingerTurn turn);

    static void Describe(Fields<FingerPointer>& f);

protected:
    void OnCreate() override;
    void OnDisable() override { Stop(); }

private:
    FingerBase& GestureOf(FingerType type);
    void Orient(FingerTurn turn);
    void Stop();
    void StopGesture();
    void Replace(Routine routine);
    Routine Play(bool isLooped);
    static Routine After(float delay, std::function<void()> play);

    FingerParams _params;
    FingerDoubleTap _fingerDoubleTap{_params};
    FingerDrag _fingerDrag{_params};
    FingerTap _fingerTap{_params};
    FingerBase* _finger = nullptr;  // the gesture last chosen
    RoutineHandle _pending;         // waits before a gesture, or repeats it
    Ref<Perch> _perch;
};
inline auto Names(FingerPointer::FingerTurn) {
    using enum FingerPointer::FingerTurn;
    return EnumNames<FingerPointer::FingerTurn>{{"Bottom", Bottom}, {"Top", Top}, {"Left", Left}, {"Right", Right}};
}
