#pragma once
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen, or the left mouse button, which is finger 0. Points are pixels from the lower left corner.
struct Touch {
    int Finger = 0;
    TouchPhase Phase = TouchPhase::Began;
    Vec2 Position{0, 0};
    Vec2 Delta{0, 0};  // since the last frame
    Vec2 Start{0, 0};
};

enum class Key {
    Escape,
    Back,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    Shift,
    Alt,
    Control,
    Space,
    Count
};

/// What the player's hands did since the last frame. The window feeds it, or a drive; the game polls it and does not
/// ask which. A touch that has ended is still listed in that frame.
class Input : public Current<Input> {
public:
    const std::vector<Touch>& Touches() const { return _touches; }
    float Wheel() const { return _wheel; }     // notches, away from the player is positive
    Vec2 Pointer() const { return _pointer; }  // of the mouse, or the last touch
    bool IsHeld(Key key) const { return _held[int(key)]; }
    bool WasPressed(Key key) const { return _pressed[int(key)]; }
    const std::string& Typed() const { return _typed; }  // text from the keyboard, UTF-8

    /// While off, the game sees no touches; those under way are cancelled.
    void SetEnabled(bool enabled);

    // ---- fed by the window or a drive, between two frames
    void Press(int finger, Vec2 at);
    void Move(int finger, Vec2 to);
    void Release(int finger, Vec2 at);
    void Turn(float notches) { _nextWheel += notches; }
    void PointAt(Vec2 at) { _pointer = at; }
    void SetKey(Key key, bool down);
    void Type(std::string_view text) { _nextTyped += text; }

    /// Begins a frame: what was fed becomes what is seen.
    void Step();

private:
    struct Fed {
        int finger;
        TouchPhase phase;
        Vec2 position;
    };
    std::vector<Touch> _touches;
    std::vector<Fed> _fed;
    float _wheel = 0, _nextWheel = 0;
    Vec2 _pointer{0, 0};
    bool _held[int(Key::Count)] = {}, _pressed[int(Key::Count)] = {}, _nextPressed[int(Key::Count)] = {};
    std::string _typed, _nextTyped;
    bool _enabled = true;
};
