#pragma once
#include <bitset>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/input/keys.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen, or the left mouse button, which is finger 0. Points are pixels from the lower left corner.
/// How long, how far and how fast a finger has moved must be read here: the device has measured it, while a frame may
/// be longer than a whole tap.
struct Touch {
    int Finger = 0;
    TouchPhase Phase = TouchPhase::Began;
    Vec2 Position{0, 0};
    Vec2 Delta{0, 0};  // since the last frame
    Vec2 Start{0, 0};
    double StartTime = 0, Time = 0;  // of its press and of its latest known state, in the clock's real time
    float Reach = 0;                 // the farthest that it has been from its start
    double RestTime = 0;             // until when the finger has stayed near its start
    Vec2 RestPlace{0, 0};            // the last place where it was near its start
    Vec2 Speed{0, 0};                // pixels a second, at its last event; it fades while the finger rests
    double EventTime = 0;

    double Seconds() const { return Time - StartTime; }
    double RestSeconds() const { return RestTime - StartTime; }
};

/// One step of typing: a key that writes or moves the text cursor, or the letters that pressed keys have made.
struct Stroke {
    ::Key Key = ::Key::None;
    std::string Text{};
    bool IsControlHeld = false;
};

/// What the player has done with fingers, mouse and keyboard since the last frame, as reported by the window or by a
/// script that plays the game. A touch shows one phase in each frame, each at its own place: it begins where it was
/// pressed, then moves, then ends where it was lifted, even when all that happened between two frames. A touch that has
/// ended is still listed in that frame.
class Input : public Current<Input> {
public:
    const std::vector<Touch>& Touches() const { return _isHidden ? _none : _touches; }
    float Wheel() const { return _isHidden ? 0 : _wheel; }  // notches, away from the player is positive
    Vec2 Pointer() const { return _pointer; }               // the place of the mouse, or of the last touch

    /// Whether a key or mouse button is held down. The left mouse button, 323, makes touches too; the other buttons are
    /// only keys, and mean nothing to the city.
    bool IsHeld(Key key) const { return !_isHidden && Has(_held, key); }
    bool WasPressed(Key key) const { return !_isHidden && Has(_pressed, key); }
    bool WasReleased(Key key) const { return !_isHidden && Has(_released, key); }
    bool IsShiftHeld() const { return IsHeld(Key::LeftShift) || IsHeld(Key::RightShift); }
    bool IsAltHeld() const { return IsHeld(Key::LeftAlt) || IsHeld(Key::RightAlt); }
    bool IsControlHeld() const { return IsHeld(Key::LeftControl) || IsHeld(Key::RightControl); }
    /// What was typed since the last frame, in its order; a key that is held down repeats itself.
    const std::vector<Stroke>& Strokes() const { return _strokes; }

    /// Called when the device takes the game off the screen: cancels touches under way, and ignores what their fingers
    /// still do.
    void Cancel();
    /// Keeps the input for the interface: after the interface's turn in a frame, `HideReserved` hides touches and keys
    /// from the rest of the game.
    void Reserve(bool isReserved);
    void HideReserved();
    /// How far, in pixels, a finger may stray from where it was pressed before it drags.
    float NearWay = 64;
    /// Raised in each frame before anybody else reads the input, for code that must not miss any touch or key.
    Event<> Stepped;

    // ---- fed by the window or a script, between two frames
    /// Sets when the touches reported next have happened, in the clock's real time; by default now.
    void SetTime(double time) { _time = time; }
    void Press(int finger, Vec2 at);
    void Move(int finger, Vec2 to);
    void Release(int finger, Vec2 at);
    void Turn(float notches) { _nextWheel += notches; }
    void PointAt(Vec2 at) { _pointer = at; }
    void SetKey(Key key, bool down);
    void Type(std::string_view text) { _fed.push_back({.stroke = Stroke{.Text = std::string(text)}}); }

    /// Begins a frame: the game now sees the touches and keys that were reported since the last one.
    void Step();

private:
    struct Fed {
        int finger = 0;
        TouchPhase phase = TouchPhase::Began;
        Vec2 position{0, 0};
        double time = 0;
        std::optional<Stroke> stroke{};  // set for a step of typing instead of a touch
    };
    void Feed(int finger, TouchPhase phase, Vec2 position);
    /// Takes over a reported event. False when it has to wait for the next frame, with all events after it.
    bool Take(const Fed& fed);
    void MoveTo(Touch& touch, const Fed& fed) const;
    Touch* Find(int finger);
    void CancelTouches();

    std::vector<Touch> _touches;
    const std::vector<Touch> _none;
    std::vector<Fed> _fed;
    std::optional<double> _time;
    float _wheel = 0, _nextWheel = 0;
    Vec2 _pointer{0, 0};
    using Keys = std::bitset<std::size_t(Key::Count)>;
    static bool Has(const Keys& keys, Key key) { return key < Key::Count && keys[std::size_t(key)]; }
    void StepKeys();
    std::vector<std::pair<Key, bool>> _fedKeys;
    Keys _held, _pressed, _released;
    std::vector<Stroke> _strokes;
    bool _isControlDown = false;  // by the keys that were fed so far
    bool _isCancelled = false, _isReserved = false, _wasReserved = false, _isHidden = false;
};
