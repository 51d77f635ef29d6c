#pragma once
#include "engine/core/event.h"
#include "engine/core/geometry.h"

struct Touch;

/// What the player's fingers do over the city; a mouse is one of them. Points are pixels from the lower left corner.
///
///     InteractionSystem::Input().BeganInputEvent.Subscribe(this, [this] { HideHint(); });
class TouchInput {
public:
    /// Of the first finger, or (0, 0).
    Vec2 Position() const;
    /// Of one and the same finger for as long as it is down, then of the next one; it stays when all have left.
    Vec2 UniquePosition() const { return _uniquePosition; }

    bool IsPressed() const;
    /// What the device tells of the first finger; null while none is down.
    const Touch* First() const;
    // Of a finger that is alone: two are a gesture and no tap.
    bool IsPressedDown() const;
    bool IsPressedUp() const;
    /// The finger belongs to the interface: it began there, or is over it now. Never while nothing is pressed.
    bool IsPointerOverUiElement() const;

    /// Of the first finger. They are silent until a city has been loaded.
    Event<> BeganInputEvent, MovedInputEvent, EndedInputEvent;

    /// Once a frame, by the interaction system.
    void Update();

private:
    void Track();

    int _currentFingerId = -1;
    Vec2 _uniquePosition{0, 0};
};
