/*
 * Answers questions about the first entry in the engine's touch list, and once a frame turns that
 * entry's phase into an event. Apart from this, one finger is followed by its id, so that its
 * place does not jump when the order of the list changes. The queries read the list afresh, while
 * the followed place is as of the last `Update`.
 */
#include "interaction/touch_input.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/ui/pointers.h"

namespace {
const std::vector<Touch>& Touches() {
    return Input::Get().Touches();
}
/// True when a single finger is on the screen, and in the given phase.
bool IsAlone(TouchPhase phase) {
    return Touches().size() == 1 && Touches().front().Phase == phase;
}
}  // namespace

Vec2 TouchInput::Position() const {
    return Touches().empty() ? Vec2(0) : Touches().front().Position;
}
bool TouchInput::IsPressed() const {
    return !Touches().empty();
}
const Touch* TouchInput::First() const {
    return Touches().empty() ? nullptr : &Touches().front();
}
bool TouchInput::IsPressedDown() const {
    return IsAlone(TouchPhase::Began);
}
bool TouchInput::IsPressedUp() const {
    return IsAlone(TouchPhase::Ended);
}

bool TouchInput::IsPointerOverUiElement() const {
    if (Touches().empty()) return false;
    const Touch& first = Touches().front();
    return Pointers::Get().Owns(first.Finger) || Pointers::Get().IsOverInterface(first.Position);
}

void TouchInput::Update() {
    // Runs before the events, so that a subscriber reads this frame's `UniquePosition`, and before
    // the return below, so that an empty screen forgets the finger.
    Track();
    if (Touches().empty()) return;
    switch (Touches().front().Phase) {
        case TouchPhase::Began:
            return BeganInputEvent.Raise();
        case TouchPhase::Moved:
            return MovedInputEvent.Raise();
        case TouchPhase::Ended:
            return EndedInputEvent.Raise();
        default:
            return;
    }
}

void TouchInput::Track() {
    const auto& touches = Touches();
    if (touches.empty()) {
        _currentFingerId = -1;
        return;
    }
    auto tracked = std::find_if(touches.begin(), touches.end(),
                                [this](const Touch& touch) { return touch.Finger == _currentFingerId; });
    // If finger 3 was followed and the list now holds 5 and 7, the place moves to 5, the front
    // one.
    if (tracked == touches.end()) tracked = touches.begin();
    _currentFingerId = tracked->Finger;
    _uniquePosition = tracked->Position;
}
