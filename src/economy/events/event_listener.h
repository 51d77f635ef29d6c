#pragma once
#include "economy/events/event_data.h"
#include "engine/core/current.h"
#include "foundation/failures/guarded_event.h"

/// Tells everyone who listens what happens in the game: quests, offers, analytics. Each handler gets every event and
/// looks at its type first:
///
///     EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
///
/// An event may be told before it takes effect, as with changes of the stock. No handler can prevent it.
class EventListener : public Current<EventListener> {
public:
    static GuardedEvent<const EventData&>& DataUpdate() { return Get()._dataUpdate; }
    /// Publishes an event; all handlers have run when this returns.
    static void OnDataUpdate(const EventData& event);

    /// How much of a new goal the player has reached already, counting what stands in the city now.
    static int GetAutoCompletePoints(const EventParams& params, int current);

private:
    GuardedEvent<const EventData&> _dataUpdate;
};
