#include "services/notifications/reminders/unit_service.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/raw_type_constants.h"
#include "units/units_manager.h"

namespace {
bool HasPostOffice() {
    const auto isBuilt = [](const UnitBase* unit) { return unit->UnitData.Level() > 0; };
    return !PlayState::IsVisitingFriend() &&
           std::ranges::any_of(UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit), isBuilt);
}
}  // namespace

void UnitService::Initialize() {
    EventListener::DataUpdate().Unsubscribe(this);
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}

void UnitService::HandleEvent(const EventData& event) {
    if (event.Event == EventType::DeliverOrder) {
        _dayOfDelivery = WallTime::OnDayOf(WallTime::Now(), {});
    } else if (event.Event == EventType::StartCrafting) {
        if (const auto* craft = event.As<RecipeEventData>())
            (RawTypeConstants::isField(craft->UnitSid) ? _fields : _workshops).Follow(craft->UnitId, craft->FormulaId);
    } else if (event.Event == EventType::ImmediatelyCompleteCraft) {
        if (const auto* craft = event.As<CompleteCraftEventData>())
            for (CraftNotification* crafts : {&_fields, &_workshops}) crafts->Forget(craft->UnitId);
    }
}

void UnitService::Schedule() {
    _fields.Schedule();
    _workshops.Schedule();
    _upgrade.Schedule();
    const bool isDelivered = _dayOfDelivery == WallTime::OnDayOf(WallTime::Now(), {});
    if (!isDelivered && HasPostOffice()) _reminders.Send(NotificationEvent::OrderTable);
}

bool UnitService::ScheduleTest(NotificationEvent kind) {
    if (kind == NotificationEvent::ReadyCraftField)
        _fields.ScheduleTest();
    else if (kind == NotificationEvent::ReadyCraft)
        _workshops.ScheduleTest();
    else if (kind == NotificationEvent::ReadyUpgrade || kind == NotificationEvent::ReadyUpgradeZone)
        _upgrade.ScheduleTest(kind);
    else
        return false;
    return true;
}
