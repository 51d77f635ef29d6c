/*
 * Registers one manager on the first load and passes each data event to its A/B test handler.
 */
#include "monetisation/ab_test_manager.h"

#include "economy/events/event_listener.h"

Routine AbTestManager::Load(GameState) {
    if (Instance()) co_return;
    Initialize(this);
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { _handler.HandleEvent(event); });
}
