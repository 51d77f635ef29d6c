#pragma once
#include <string>

#include "engine/core/geometry.h"
#include "engine/motion/sequence.h"

class NotificationView;
class Object;
class UnitBase;

/// Chooses what the bubble over a unit says: that it sleeps, how long it still works, or what it has ready. The
/// bubble's objects are made when it first has something to say. `UnitsLook` tells all bubbles what happens
/// elsewhere.
class UnitNotificationComponent {
public:
    explicit UnitNotificationComponent(UnitBase& unit) : _unit(unit) {}

    /// Some units have a bubble only while they are upgraded.
    bool IsAvailable() const;
    /// Works everything out anew from the unit's record.
    void RefreshState();
    /// Windows and placement hide the bubble with false, until they allow it again.
    void SetActivity(bool isActive);
    /// After the unit has got another picture.
    void RefreshPosition();

    /// A handshake while the guest may help here; otherwise the bubble goes.
    void StartByGuestState();
    void CompleteByGuestState();

    /// Where the bubble's tip stands in the world, and seen from the unit's root.
    Vec2 Position() const;
    Vec2 LocalPosition() const;
    /// For the tutorial to point at. Null only when its template is missing.
    Object* View();
    /// Null until the bubble has had something to say.
    NotificationView* ExistingView() const { return _view.Get(); }

    /// The icon of what the unit gives; empty when there is none.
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
