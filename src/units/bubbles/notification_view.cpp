/*
 * Switches a bubble between the state objects of its template and fits its tap area, size and
 * drawing order to what it shows. The setters go through `Show`, which first empties the bubble
 * and then activates the new state's object, and only then do the setters that carry data hand it
 * over. `_state` remembers the active object, so that the next change can switch it off and
 * `UpdateProcess` can tell whether a process is on view.
 */
#include "units/bubbles/notification_view.h"

#include <algorithm>

#include "engine/render/components/particles.h"
#include "interaction/interaction_system.h"

void NotificationView::Describe(Fields<NotificationView>& f) {
    f.Base<Component>();
    f("body", &NotificationView::_body);
    f("collider", &NotificationView::_collider);
    f("tapSize", &NotificationView::_tapSize);
    f("processTapSize", &NotificationView::_processTapSize);
    f("simpleState", &NotificationView::_simpleState);
    f("zeroSimpleState", &NotificationView::_zeroSimpleState);
    f("baseState", &NotificationView::_baseState);
    f("processState", &NotificationView::_processState);
    f("ordersState", &NotificationView::_ordersState);
}

void NotificationView::Reset() {
    if (_state) _state->SetActive(false);
    _state = nullptr;
    _collider->SetEnabled(false);
}

void NotificationView::Show(Object& state, bool takesTaps) {
    Reset();
    _state = &state;
    state.SetActive(true);
    _collider->Size = &state == &_processState->GetObject() ? _processTapSize : _tapSize;
    // Half the height as offset puts the area's lower edge at the bubble's origin: a height of 2
    // gives an offset of 1, and the area reaches from 0 to 2.
    _collider->Offset = {0, _collider->Size.y / 2};
    _collider->SetEnabled(takesTaps);
}

void NotificationView::SetSimpleState(bool zeroState) {
    Show(zeroState ? *_zeroSimpleState : *_simpleState, zeroState);
}
void NotificationView::SetSimpleState(int orders, bool haveReward) {
    Show(_ordersState->GetObject(), orders > 0 || haveReward);
    _ordersState->SetState(orders, haveReward);
}
void NotificationView::SetBaseState(const NotificationBaseState::Params& params) {
    Show(_baseState->GetObject(), true);
    _baseState->Initialize(params);
}
void NotificationView::SetProcessState(const NotificationProcessState::Params& params) {
    Show(_processState->GetObject(), true);
    _processState->SetParams(params);
}
void NotificationView::UpdateProcess() {
    // Does nothing in other states, so a caller may tick without knowing what the bubble shows.
    if (_state == &_processState->GetObject()) _processState->Update();
}

void NotificationView::CheckScale(bool isNeedScale) {
    _isNeedScale = isNeedScale;
    RefreshScale(InteractionSystem::CameraControl().OrthographicSize());
}

/// Shrinks only the bubble's body: the bubble's own object keeps its place over the unit, and grows as it appears.
void NotificationView::RefreshScale(float distance) {
    // A distance of 6 gives about 0.86; from 5.25 downwards the scale stays at 0.75, from 7
    // upwards at 1.
    const float scale = _isNeedScale ? std::clamp(distance / 7, 0.75f, 1.0f) : 1;
    // The shift keeps the body's point at height 1 in place: at scale 0.75 it lies at 0.25 + 0.75
    // = 1.
    _body->SetPosition({0, 1 - scale});
    _body->SetScale(scale);
}

void NotificationView::SetSortingOrder(int order) {
    // The parts are walked through only when the order differs from the last one, which starts as
    // 0.
    if (std::exchange(_sortingOrder, order) == order) return;
    for (Renderable* part : GetObject().AllBelow<Renderable>(true))
        if (!dynamic_cast<ParticleSystem*>(part)) part->SetSortingOrder(order);
}
