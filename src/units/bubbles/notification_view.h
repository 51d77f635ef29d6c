#pragma once
#include "engine/scene/picking.h"
#include "units/bubbles/notification_states.h"
#include "units/unit_base.h"

/// The objects of a bubble. `UnitNotificationComponent` tells it what to show; a tap on it counts for its unit.
class NotificationView : public Component, public IUnitNotification {
public:
    void InitialInitialize(Object& unit) { _unitBaseGo = &unit; }
    Object* UnitBaseGo() const override { return _unitBaseGo.Get(); }

    /// Shows nothing, and takes no taps.
    void Reset();
    /// Asleep, or with `zeroState` a building site.
    void SetSimpleState(bool zeroState);
    /// Only the post office's template has this state.
    void SetSimpleState(int orders, bool haveReward);
    void SetBaseState(const NotificationBaseState::Params& params);
    void SetProcessState(const NotificationProcessState::Params& params);
    void UpdateProcess();
    /// The object of the state that it is in; null after `Reset`.
    const Object* State() const { return _state.Get(); }

    /// The bubbles of small units shrink when the camera comes close.
    void CheckScale(bool isNeedScale);
    void RefreshScale(float distance);
    /// Bubbles overlap as their units do, each as a whole: the template sorts its parts by their depth.
    void SetSortingOrder(int order);

    static void Describe(Fields<NotificationView>& f);

private:
    void Show(Object& state, bool takesTaps);

    Ref<Object> _unitBaseGo, _body, _simpleState, _zeroSimpleState, _state;
    Ref<NotificationBaseState> _baseState;
    Ref<NotificationProcessState> _processState;
    Ref<OrderHouseNotificationSimpleState> _ordersState;
    Ref<BoxCollider> _collider;
    Vec2 _tapSize{1, 1}, _processTapSize{1, 1};  // above the bubble's tip
    int _sortingOrder = 0;
    bool _isNeedScale = false;
};
