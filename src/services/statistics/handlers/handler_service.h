#pragma once
#include "gamedata/world_name.h"
#include "services/statistics/analytics.h"

class EventData;
enum class SaveRequestState;

/// Turns what happens in the game into reports for the analytics services: events by a table of handlers, and three
/// moments without an event. A handler that fails is logged, and does not stop the others.
class HandlerService : public Watched {
public:
    explicit HandlerService(Analytics& analytics) : _analytics(analytics) {}

    /// Begins to listen to the game's events, and reports the end of the load that is under way. Nothing is sent before
    /// this call.
    void Initialize();
    void HandleEvent(const EventData& event);

    /// Reports the login at the start. `state` is what the server has made of the save: it tells new players from
    /// others.
    void ConnectToServer(SaveRequestState state) const;
    /// Reports that a world's banner on the travel map was shown, or hidden.
    void TransitionMapLandSelect(WorldName worldName, bool select) const;

private:
    void AppOpen() const;

    Analytics& _analytics;
    bool _isInitialized = false;
};
