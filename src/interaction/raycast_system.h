#pragma once
#include <functional>

#include "engine/scene/picking.h"
#include "foundation/scene/singletons.h"

class IWindow;

enum class RaycastState { PickUpManagerActive, RoadBuilderManagerActive };

/// Gets what the player does with one finger in the city; a component beside the `RaycastSystem`. It decides itself
/// what is a tap and what a long press.
class IRayCastHandler {
public:
    virtual ~IRayCastHandler() = default;
    /// When it is in charge.
    virtual RaycastState ActiveIn() const = 0;

    /// What the finger has met, or null; `MouseDown` follows.
    virtual void SetUpClickedUnit(Object* mouseDownedObject) = 0;
    virtual void MouseDown() = 0;
    virtual void MouseUp() = 0;
    /// In place of `MouseUp` when the finger has left where it does not count: over the interface, beside another one,
    /// or under a window that has opened meanwhile. `isTakenAway`: the device has ended the touch, for a call or
    /// because the game has left the screen; what the finger has moved goes back.
    virtual void MouseCancel(bool isTakenAway) = 0;
};

/// A citizen's wish, under the tag "Citizen". It wants its taps itself.
class ICitizenNotification {
public:
    virtual ~ICitizenNotification() = default;
    virtual void NotificationClick() = 0;
};

/// Finds what the player presses in the city, and tells it to whoever is in charge: the one who opens and moves
/// buildings, or the one who lays roads.
class RaycastSystem : public MonoSingleton<RaycastSystem> {
public:
    /// After the first load.
    static void Initialize();
    /// Stops following the windows that open and close.
    static void CleanUp();

    ::RaycastState RaycastState() const { return _raycastState; }
    void SetRaycastState(::RaycastState value);
    /// Seconds of the longest tap.
    static constexpr float TapTime = 0.2f;
    /// The finger is far from where it went down, and may come back; or another one has joined it, and they do not just
    /// tap in turns.
    bool IsDrag() const { return _isDrag || _isGesture; }
    /// The topmost window keeps the player from the city.
    bool IsLocked() const { return _isLocked; }
    /// Which of these a finger touches first: what is carried, or else what is drawn over all others. Null without any.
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
    std::vector<Picking::Hit> _hitResults;  // kept for its memory
    std::function<void()> _onHitEvent;      // waits for the finger to leave
    Vec2 _pressedDownPosition{0, 0};
    int _finger = 0;       // that presses
    int _nextFinger = -1;  // came down beside it
    bool _isPressed = false, _isDrag = false, _isGesture = false, _isLocked = false;
};
