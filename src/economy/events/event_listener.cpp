#include "economy/events/event_listener.h"

#include "engine/core/log.h"
#include "foundation/debug/debug_options.h"

void EventListener::OnDataUpdate(const EventData& event) {
    if (!Exists()) return;
    if (DebugOptions::Current().IsNeedDebugEventSystem) Log::Info("Event {}", NameOf(event.Event));
    Get()._dataUpdate.Raise(event);
}
