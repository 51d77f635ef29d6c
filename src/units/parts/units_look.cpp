/*
 * Passes game-wide events on to the bubbles of units. Ticks and zoom go straight to views that
 * exist, while changes of settings, speed-ups, stock and orders make notification components
 * refresh their state. The constructor does all the subscribing, and stops halfway in a friend's
 * city, where only ticks, zoom and sound are wanted. The setting for running processes is kept in
 * a copy that `ShowsProcesses` hands out.
 */
#include "units/parts/units_look.h"

#include "activities/order_table_manager.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/raw_type_constants.h"
#include "interaction/interaction_system.h"
#include "server/time/timer.h"
#include "units/bubbles/notification_view.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/audio_components.h"
#include "units/units_manager.h"

namespace {

void RefreshBubblesOf(const Units& units) {
    for (const UnitBase* unit : units)
        if (unit->NotificationComponent) unit->NotificationComponent->RefreshState();
}

void RefreshPostOffices() {
    RefreshBubblesOf(UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit));
}

// Skips units that have no component or no view yet, so a tick or a zoom doesn't create bubbles.
template <class Action>
void ForEachBubbleView(Action action) {
    for (const UnitBase* unit : UnitsManager::GetMany.All())
        if (NotificationView* view =
                unit->NotificationComponent ? unit->NotificationComponent->ExistingView() : nullptr)
            action(*view);
}

using PermissionType = PermissionService::PermissionType;

bool IsStoredToShowProcesses() {
    return UserManager::Permission().GetPermission(PermissionType::ShowProcessNotification);
}

}  // namespace

UnitsLook::UnitsLook() : _showsProcesses(IsStoredToShowProcesses()) {
    Timer::OnTick().Subscribe(this, [] { ForEachBubbleView([](NotificationView& view) { view.UpdateProcess(); }); });
    InteractionSystem::CameraControl().CameraScale.Subscribe(
        this, [](float distance) { ForEachBubbleView([&](NotificationView& view) { view.RefreshScale(distance); }); });
    StartAmbientSound();

    // Leaves the bubbles in a friend's city alone: they change only with the visitor's taps.
    if (PlayState::IsVisitingFriend()) return;
    UserManager::Permission().PermissionChanged().Subscribe(this, [this](PermissionType type, bool isOn) {
        if (type != PermissionType::ShowProcessNotification) return;
        // The copy must change before the refresh, since bubbles that ask `ShowsProcesses`
        // meanwhile would otherwise get the old value.
        _showsProcesses = isOn;
        RefreshBubbles();
    });
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) {
        if (event.Event == EventType::SpeedUpCrafting || event.Event == EventType::SpeedUpUpgrade) RefreshBubbles();
    });
    StockManager::Transaction().OnMaterialChange().Subscribe(this, [](int sid) {
        // Other goods in the stock leave the post offices' bubbles as they are.
        if (RawTypeConstants::isMaterial(sid) || RawTypeConstants::isPlant(sid)) RefreshPostOffices();
    });
    if (OrderTableManager::Exists()) OrderTableManager::Mediator().OnChanged.Subscribe(this, RefreshPostOffices);
    // Brings the bubbles up to date once by hand, as the subscriptions above report only later
    // changes.
    RefreshPostOffices();
}

void UnitsLook::RefreshBubbles() {
    if (!PlayState::IsVisitingFriend()) RefreshBubblesOf(UnitsManager::GetMany.All());
}

bool UnitsLook::ShowsProcesses() {
    // Before this object exists, the stored setting is the only source.
    return Exists() ? Get()._showsProcesses : IsStoredToShowProcesses();
}
