#pragma once
#include "engine/core/event.h"
#include "engine/core/geometry.h"

struct Touch;

/// What the player's fingers do over the city; a mouse counts as a finger. Points are pixels from the lower left
/// corner.
///
///     InteractionSystem::Input().BeganInputEvent.Subscribe(this, [this] { HideHint(); });
class TouchInput {
public:
    /// Where the first finger is; (0, 0) without one.
    Vec2 Position() const;
    /// The place of one finger until it leaves the screen, then of the next one; the last place when none is left.
    Vec2 UniquePosition() const { return _uniquePosition; }

    bool IsPressed() const;
    /// What the device tells of the first finger; null while none is down.
    const Touch* First() const;
    // True when the only finger on the screen has just come down, or just left: two fingers are a gesture and no tap.
    bool IsPressedDown() const;
    bool IsPressedUp() const;
    /// True while the first finger belongs to the interface: it began there, or is over it now. False without a finger.
    bool IsPointerOverUiElement() const;

    /// Raised when the first finger comes down, moves and leaves the screen, but never before a city has been loaded.
    Event<> BeganInputEvent, MovedInputEvent, EndedInputEvent;

    /// Raises the events of the fingers. Called once a frame by the interaction system.
    void Update();

private:
    void Track();

    int _currentFingerId = -1;
    Vec2 _uniquePosition{0, 0};
};
