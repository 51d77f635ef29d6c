#include "economy/events/event_listener.h"

#include "engine/core/log.h"

void EventListener::OnDataUpdate(const EventData& event) {
    if (!Exists()) return;
    if (Get()._isNeedDebugEventSystem) Log::Info("Event {}", NameOf(event.Event));
    Get()._dataUpdate.Raise(event);
}
