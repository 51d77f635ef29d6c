#include "services/notifications/reminders/unit_service.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/lookups/raw_type_constants.h"
#include "save/save_system.h"
#include "units/unit_data.h"

namespace {
/// True if the player has a post office in any world. Reads the stored worlds, since the player may leave the game from
/// a friend's city, or from a world without a post office.
bool HasPostOffice() {
    bool isFound = false;
    SaveSystem::WriteQueued();
    for (const auto& [name, world] : NamesOf<WorldName>()) {
        const std::string list = SaveKeys::World("UnitsManager", world) + "_WorldUnit";
        for (const std::string& id : SaveSystem::ReadKeys(list)) {
            const std::string key = list + "_" + id;
            const auto look = [&](const std::string& text) {
                const UnitData unit = UnitData::Read(id, text);
                isFound |= unit.Level() > 0 && RawTypeConstants::isOrderHouse(unit.SId());
            };
            if (SaveSystem::Has(key)) SaveSystem::LoadWith(key, look);
            if (isFound) return true;
        }
    }
    return false;
}
}  // namespace

void UnitService::Initialize() {
    // Forgets all crafts and upgrades, since this save may hold another city. Those running there are reported again
    // when its world is loaded.
    _upgrade.ForgetAll();
    for (CraftNotification* crafts : {&_fields, &_workshops}) crafts->ForgetAll();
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
