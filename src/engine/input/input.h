#pragma once
#include <bitset>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/input/keys.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

/// One finger on the screen, or the left mouse button, which is finger 0. Points are pixels from the lower left corner.
struct Touch {
    int Finger = 0;
    TouchPhase Phase = TouchPhase::Began;
    Vec2 Position{0, 0};
    Vec2 Delta{0, 0};  // since the last frame
    Vec2 Start{0, 0};
};

/// What the player's hands did since the last frame. The window feeds it, or a drive; the game polls it and does not
/// ask which. A touch that has ended is still listed in that frame.
class Input : public Current<Input> {
public:
    const std::vector<Touch>& Touches() const { return _isHidden ? _none : _touches; }
    float Wheel() const { return _isHidden ? 0 : _wheel; }  // notches, away from the player is positive
    Vec2 Pointer() const { return _pointer; }               // of the mouse, or the last touch

    /// The left mouse button, 323, makes touches too; the others are only keys, and mean nothing to the city.
    bool IsHeld(Key key) const { return !_isHidden && Has(_held, key); }
    bool WasPressed(Key key) const { return !_isHidden && Has(_pressed, key); }
    bool WasReleased(Key key) const { return !_isHidden && Has(_released, key); }
    /// Pressed, or repeated while it is held down, as in a text.
    bool WasStruck(Key key) const { return !_isHidden && Has(_struck, key); }
    bool IsShiftHeld() const { return IsHeld(Key::LeftShift) || IsHeld(Key::RightShift); }
    bool IsAltHeld() const { return IsHeld(Key::LeftAlt) || IsHeld(Key::RightAlt); }
    bool IsControlHeld() const { return IsHeld(Key::LeftControl) || IsHeld(Key::RightControl); }
    const std::string& Typed() const { return _typed; }  // text from the keyboard, UTF-8

    /// While off, the game sees no touches; those under way are cancelled.
    void SetEnabled(bool enabled);
    /// From now on only the interface has its turn with each frame's input; after it, nothing is seen any more.
    void Reserve(bool isReserved);
    void HideReserved();
    /// Raised before anybody looks, for what has to notice all.
    Event<> Stepped;

    // ---- fed by the window or a drive, between two frames
    void Press(int finger, Vec2 at);
    void Move(int finger, Vec2 to);
    void Release(int finger, Vec2 at);
    void Turn(float notches) { _nextWheel += notches; }
    void PointAt(Vec2 at) { _pointer = at; }
    void SetKey(Key key, bool down) { _fedKeys.emplace_back(key, down); }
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
    const std::vector<Touch> _none;
    std::vector<Fed> _fed;
    float _wheel = 0, _nextWheel = 0;
    Vec2 _pointer{0, 0};
    using Keys = std::bitset<std::size_t(Key::Count)>;
    static bool Has(const Keys& keys, Key key) { return key < Key::Count && keys[std::size_t(key)]; }
    void StepKeys();
    void CancelTouches();
    std::vector<std::pair<Key, bool>> _fedKeys;
    Keys _held, _pressed, _released, _struck;
    std::string _typed, _nextTyped;
    bool _enabled = true, _isReserved = false, _wasReserved = false, _isHidden = false;
};
