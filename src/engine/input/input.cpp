#include "engine/input/input.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/clock.h"

// ---- feeding events

void Input::Feed(int finger, TouchPhase phase, Vec2 position) {
    const double time = _time ? *_time : Clock::Get().RealTime();
    // Joins a finger's movements that have the same time: some devices give all movements between two frames one time.
    const bool goesOn = phase == TouchPhase::Moved && !_fed.empty() && !_fed.back().stroke &&
                        _fed.back().finger == finger && _fed.back().phase == phase && _fed.back().time == time;
    if (goesOn) _fed.pop_back();
    _fed.push_back({finger, phase, position, time});
}
void Input::Press(int finger, Vec2 at) {
    if (finger == 0) SetKey(Key::MouseLeft, true);
    Feed(finger, TouchPhase::Began, at);
}
void Input::Move(int finger, Vec2 to) {
    Feed(finger, TouchPhase::Moved, to);
}
void Input::Release(int finger, Vec2 at) {
    if (finger == 0) SetKey(Key::MouseLeft, false);
    Feed(finger, TouchPhase::Ended, at);
}

void Input::SetKey(Key key, bool down) {
    _fedKeys.emplace_back(key, down);
    if (key == Key::LeftControl || key == Key::RightControl) _isControlDown = down;
    if (down && key < Key::MouseLeft) _fed.push_back({.stroke = Stroke{.Key = key, .IsControlHeld = _isControlDown}});
}

void Input::Cancel() {
    _isCancelled = true;
    std::erase_if(_fed, [](const Fed& fed) { return !fed.stroke; });
}

void Input::CancelTouches() {
    for (Touch& touch : _touches)
        if (touch.Phase != TouchPhase::Ended) touch.Phase = TouchPhase::Cancelled;
}

void Input::Reserve(bool isReserved) {
    _isReserved = isReserved;
    if (isReserved) CancelTouches();
}
/// Hides input from the game while it is reserved for the interface, but only from the second frame on: in the first,
/// the game learns that its touches are over.
void Input::HideReserved() {
    _isHidden = std::exchange(_wasReserved, _isReserved) && _isReserved;
}

// ---- the beginning of a frame

/// Takes over the keys that the window or a script has reported. A key pressed and released between two frames is seen
/// as released only in the next frame.
void Input::StepKeys() {
    _pressed.reset();
    _released.reset();
    for (std::size_t left = _fedKeys.size(), at = 0; left > 0; --left) {
        const auto [key, down] = _fedKeys[at];
        const auto i = std::size_t(key);
        if (_pressed[i] || _released[i]) {
            ++at;
            continue;
        }
        _fedKeys.erase(_fedKeys.begin() + std::ptrdiff_t(at));
        if (down != _held[i]) (down ? _pressed : _released).set(i);
        _held[i] = down;
    }
}

Touch* Input::Find(int finger) {
    const auto touch = std::ranges::find(_touches, finger, &Touch::Finger);
    return touch == _touches.end() ? nullptr : &*touch;
}

void Input::MoveTo(Touch& touch, const Fed& fed) const {
    if (touch.Reach <= NearWay) {
        touch.RestTime = fed.time;
        touch.RestPlace = touch.Position;
    }
    const Vec2 way = fed.position - touch.Position;
    const float seconds = std::max(float(fed.time - touch.EventTime), 0.001f);
    // Averages the finger's speed, with which a dragged list or map glides on. The last tenth of a second counts most,
    // and a finger that has rested for that long has no speed left.
    if (way != Vec2(0))
        touch.Speed += (way / seconds - touch.Speed) * std::min(1.0f, seconds * 14);
    else if (seconds > 0.1f)
        touch.Speed = {0, 0};
    touch.Speed *= std::pow(0.02f, seconds);
    touch.Delta += way;
    touch.Position = fed.position;
    touch.Time = touch.EventTime = fed.time;
    touch.Reach = std::max(touch.Reach, glm::distance(touch.Start, touch.Position));
}

bool Input::Take(const Fed& fed) {
    if (fed.stroke) {
        _strokes.push_back(*fed.stroke);
        return true;
    }
    Touch* touch = Find(fed.finger);
    if (fed.phase == TouchPhase::Began) {
        // Lets a new touch wait for the next frame when text was typed in this one: the text belongs to the input field
        // that the touch may leave.
        if (!_strokes.empty()) return false;
        if (touch) {  // the finger's last touch has just ended, or its end was lost
            if (touch->Phase == TouchPhase::Moved || touch->Phase == TouchPhase::Stationary)
                touch->Phase = TouchPhase::Cancelled;
            return false;
        }
        _touches.push_back({.Finger = fed.finger,
                            .Position = fed.position,
                            .Start = fed.position,
                            .StartTime = fed.time,
                            .RestPlace = fed.position,
                            .EventTime = fed.time});
        _pointer = fed.position;
        return true;
    }
    if (!touch || touch->Phase == TouchPhase::Cancelled) return true;
    if (touch->Phase == TouchPhase::Began) return false;
    _pointer = fed.position;
    if (fed.phase == TouchPhase::Moved || fed.position != touch->Position) {
        MoveTo(*touch, fed);
        touch->Phase = TouchPhase::Moved;
    }
    if (fed.phase == TouchPhase::Moved) return true;
    if (touch->Phase == TouchPhase::Moved) return false;
    // Lets only one finger end its touch in each frame, because some code follows only the first finger.
    if (std::ranges::count(_touches, TouchPhase::Ended, &Touch::Phase) > 0) return false;
    MoveTo(*touch, fed);
    touch->Phase = TouchPhase::Ended;
    return true;
}

void Input::Step() {
    _isHidden = false;
    _time.reset();
    std::erase_if(_touches, [](const Touch& touch) { return touch.Phase >= TouchPhase::Ended; });
    for (Touch& touch : _touches) {
        touch.Phase = TouchPhase::Stationary;
        touch.Delta = {0, 0};
    }
    if (std::exchange(_isCancelled, false)) CancelTouches();

    _strokes.clear();
    const auto rest = std::ranges::find_if_not(_fed, [this](const Fed& fed) { return Take(fed); });
    _fed.erase(_fed.begin(), rest);
    // Notes up to when each pressed finger is known to be down: up to now, or up to the finger's next event if that has
    // to wait for another frame.
    for (Touch& touch : _touches) {
        if (touch.Phase >= TouchPhase::Ended) continue;
        const auto next =
            std::ranges::find_if(_fed, [&](const Fed& fed) { return !fed.stroke && fed.finger == touch.Finger; });
        touch.Time = next == _fed.end() ? Clock::Get().RealTime() : next->time;
        if (touch.Reach <= NearWay) touch.RestTime = touch.Time;
    }

    _wheel = std::exchange(_nextWheel, 0.0f);
    StepKeys();
    Stepped.Raise();
}
