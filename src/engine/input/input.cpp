#include "engine/input/input.h"

#include <algorithm>
#include <utility>

void Input::Press(int finger, Vec2 at) {
    if (finger == 0) SetKey(Key::MouseLeft, true);
    _fed.push_back({finger, TouchPhase::Began, at});
}
void Input::Move(int finger, Vec2 to) {
    _fed.push_back({finger, TouchPhase::Moved, to});
}
void Input::Release(int finger, Vec2 at) {
    if (finger == 0) SetKey(Key::MouseLeft, false);
    _fed.push_back({finger, TouchPhase::Ended, at});
}

/// A key that came and went between two frames is seen to be pressed first and to be released in the next.
void Input::StepKeys() {
    _pressed.reset();
    _released.reset();
    _struck.reset();
    for (std::size_t left = _fedKeys.size(), at = 0; left > 0; --left) {
        const auto [key, down] = _fedKeys[at];
        const auto i = std::size_t(key);
        if (_pressed[i] || _released[i]) {
            ++at;
            continue;
        }
        _fedKeys.erase(_fedKeys.begin() + std::ptrdiff_t(at));
        if (down) _struck.set(i);
        if (down != _held[i]) (down ? _pressed : _released).set(i);
        _held[i] = down;
    }
}

void Input::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    if (!enabled) CancelTouches();
}

void Input::CancelTouches() {
    for (Touch& touch : _touches)
        if (touch.Phase != TouchPhase::Ended) touch.Phase = TouchPhase::Cancelled;
}

void Input::Reserve(bool isReserved) {
    _isReserved = isReserved;
    if (isReserved) CancelTouches();
}
/// Only from the next frame on: the game learns that its touches are over.
void Input::HideReserved() {
    _isHidden = std::exchange(_wasReserved, _isReserved) && _isReserved;
}

void Input::Step() {
    _isHidden = false;
    std::erase_if(_touches,
                  [](const Touch& t) { return t.Phase == TouchPhase::Ended || t.Phase == TouchPhase::Cancelled; });
    for (Touch& touch : _touches) {
        touch.Phase = TouchPhase::Stationary;
        touch.Delta = {0, 0};
    }

    // One phase a frame: a finger that came and went between two frames is seen to press first and to leave in the
    // next.
    std::size_t kept = 0;
    for (const Fed& fed : std::exchange(_fed, {})) {
        _pointer = fed.position;
        const auto touch =
            std::find_if(_touches.begin(), _touches.end(), [&](const Touch& t) { return t.Finger == fed.finger; });
        if (fed.phase == TouchPhase::Began) {
            if (touch != _touches.end()) {
                // The same finger again: its last touch has just ended, or its end was lost.
                if (kept == 0 && (touch->Phase == TouchPhase::Stationary || touch->Phase == TouchPhase::Moved))
                    touch->Phase = TouchPhase::Cancelled;
                _fed.push_back(fed), ++kept;
            } else if (_enabled)
                _touches.push_back({fed.finger, TouchPhase::Began, fed.position, {0, 0}, fed.position});
            continue;
        }
        if (touch == _touches.end() && kept == 0) continue;
        if (kept > 0 || (fed.phase == TouchPhase::Ended && touch->Phase == TouchPhase::Began)) {
            _fed.push_back(fed), ++kept;
            continue;
        }
        touch->Delta += fed.position - touch->Position;
        touch->Position = fed.position;
        if (touch->Phase != TouchPhase::Began) touch->Phase = fed.phase;
    }

    _wheel = std::exchange(_nextWheel, 0.0f);
    _typed.swap(_nextTyped);
    _nextTyped.clear();
    StepKeys();
    Stepped.Raise();
}
