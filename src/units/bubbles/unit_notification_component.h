#pragma once
#include <string>

#include "engine/core/geometry.h"
#include "engine/motion/sequence.h"

class NotificationView;
class Object;
class UnitBase;

/// Chooses what the bubble over a unit says: that the unit sleeps, how long it still works, or what it has ready. The
/// bubble's objects are made when it first has something to say. `UnitsLook` passes on changes that concern all
/// bubbles.
class UnitNotificationComponent {
public:
    explicit UnitNotificationComponent(UnitBase& unit) : _unit(unit) {}

    /// True when the unit may have a bubble now. Some units have one only while they are upgraded.
    bool IsAvailable() const;
    /// Works out anew from the unit's record what the bubble says.
    void RefreshState();
    /// With `isActive` false, hides the bubble until a call with true: while a window is open, or while the player
    /// places a building.
    void SetActivity(bool isActive);
    /// Moves the bubble to its place over the unit's new picture.
    void RefreshPosition();

    /// Shows a handshake while a visitor may help at the unit; otherwise hides the bubble.
    void StartByGuestState();
    void CompleteByGuestState();

    /// The point over the unit at which the bubble stands: in the world, and as seen from the unit's root.
    Vec2 Position() const;
    Vec2 LocalPosition() const;
    /// The bubble's object, for the tutorial to point at. Null only when the bubble's template is missing.
    Object* View();
    /// The bubble as it is seen; null until it has had something to say.
    NotificationView* ExistingView() const { return _view.Get(); }

    /// The name of the icon for what the unit gives; empty when there is none.
    std::string PreviewName() const;

private:
    NotificationView* MakeView();
    void ShowState();
    void ShowOrders();
    void ShowIdle();
    void ShowProcess(std::int64_t endTime, int duration, const std::string& icon);
    void ShowReady(const std::string& icon, bool isNeedBack = false);
    void SetActivityInner(bool isActive);
    bool DontShowNotificationInTutorial() const;

    UnitBase& _unit;
    Ref<NotificationView> _view;
    Sequence _sequence;
    bool _externalActivity = true, _isShown = false;
};
