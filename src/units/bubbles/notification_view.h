#pragma once
#include "engine/scene/picking.h"
#include "units/bubbles/notification_states.h"
#include "units/unit_base.h"

/// The visible bubble over a unit. `UnitNotificationComponent` tells it what to show; a tap on the bubble counts as a
/// tap on the unit.
class NotificationView : public Component, public IUnitNotification {
public:
    void InitialInitialize(Object& unit) { _unitBaseGo = &unit; }
    Object* UnitBaseGo() const override { return _unitBaseGo.Get(); }

    /// Empties the bubble, which then takes no taps.
    void Reset();
    /// Shows that the building has nothing to do, or with `zeroState` that it is a building site.
    void SetSimpleState(bool zeroState);
    /// Shows how many orders the post office can fill, and whether a reward waits. Only the template of the post
    /// office's bubble has these parts.
    void SetSimpleState(int orders, bool haveReward);
    void SetBaseState(const NotificationBaseState::Params& params);
    void SetProcessState(const NotificationProcessState::Params& params);
    void UpdateProcess();
    /// The object that shows the bubble's current state; null after `Reset`.
    const Object* State() const { return _state.Get(); }

    /// Sets whether the bubble shrinks when the camera comes close, as those of small units do.
    void CheckScale(bool isNeedScale);
    void RefreshScale(float distance);
    /// Draws the bubble at its unit's place in the order of all units, so that bubbles overlap as their units do. It
    /// stays whole: the template sorts the bubble's parts by their depth.
    void SetSortingOrder(int order);

    static void Describe(Fields<NotificationView>& f);

private:
    void Show(Object& state, bool takesTaps);

    Ref<Object> _unitBaseGo, _body, _simpleState, _zeroSimpleState, _state;
    Ref<NotificationBaseState> _baseState;
    Ref<NotificationProcessState> _processState;
    Ref<OrderHouseNotificationSimpleState> _ordersState;
    Ref<BoxCollider> _collider;
    Vec2 _tapSize{1, 1}, _processTapSize{1, 1};  // of the area that takes taps, above the bubble's tip
    int _sortingOrder = 0;
    bool _isNeedScale = false;
};
