#pragma once
#include <functional>

#include "engine/scene/picking.h"
#include "foundation/scene/singletons.h"

class IWindow;

enum class RaycastState { PickUpManagerActive, RoadBuilderManagerActive };

/// Receives what the player does with one finger in the city: a component beside the `RaycastSystem`. The handler
/// itself tells taps from long presses.
class IRayCastHandler {
public:
    virtual ~IRayCastHandler() = default;
    /// The state in which the `RaycastSystem` passes the player's presses to this handler.
    virtual RaycastState ActiveIn() const = 0;

    /// Tells the handler which object is under the finger; null for none. `MouseDown` follows.
    virtual void SetUpClickedUnit(Object* mouseDownedObject) = 0;
    virtual void MouseDown() = 0;
    virtual void MouseUp() = 0;
    /// Called in place of `MouseUp` when the finger has left the screen where this does not count as a release: over
    /// the interface, beside another finger, or under a window that has opened since the press. With `isTakenAway` the
    /// device has ended the touch, as for a call; what the finger has moved goes back.
    virtual void MouseCancel(bool isTakenAway) = 0;
};

/// The bubble over a citizen, on an object with the tag "Citizen". It handles taps on itself, in place of the handler
/// that gets all other presses.
class ICitizenNotification {
public:
    virtual ~ICitizenNotification() = default;
    virtual void NotificationClick() = 0;
};

/// Finds what the player presses in the city, and passes it to the handler in charge: the one that opens and moves
/// buildings, or the one that lays roads.
class RaycastSystem : public MonoSingleton<RaycastSystem> {
public:
    /// Called after the first load: begins to follow the windows that open and close.
    static void Initialize();
    /// Stops following the windows that open and close.
    static void CleanUp();

    ::RaycastState RaycastState() const { return _raycastState; }
    void SetRaycastState(::RaycastState value);
    /// The longest time of a tap, in seconds.
    static constexpr float TapTime = 0.2f;
    /// True while the pressing finger is far from where it went down, even if it may come back, or once a second finger
    /// has made the press a gesture. Quick taps with two fingers in turns are no gesture.
    bool IsDrag() const { return _isDrag || _isGesture; }
    /// True while the topmost window keeps the player's taps from the city.
    bool IsLocked() const { return _isLocked; }
    /// The object that a finger touches first: a building that is carried, or else what is drawn over all others. Null
    /// without hits.
    static Object* Uppermost(const std::vector<Picking::Hit>& hits);

protected:
    void OnUpdate() override { RayCasting(); }

private:
    void RayCasting();
    bool IsRayCastEnabled() const;
    bool HasFingerLeft() const;
    void Press();
    void Release();
    void Cancel();
    void EndPress();

    Object* CastRay();
    void FilterByTutorial();
    Object* Choose();
    bool HasPlaceableBuilding() const;

    ::RaycastState _raycastState = ::RaycastState::PickUpManagerActive;
    IRayCastHandler* _rayCastHandler = nullptr;
    std::vector<Picking::Hit> _hitResults;  // a field only to reuse its memory
    std::function<void()> _onHitEvent;      // runs when the finger is lifted
    Vec2 _pressedDownPosition{0, 0};
    int _finger = 0;       // the finger that presses
    int _nextFinger = -1;  // a finger that came down beside the pressing one, or -1
    bool _isPressed = false, _isDrag = false, _isGesture = false, _isLocked = false;
};
