#pragma once
#include <functional>

#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "services/statistics/handlers/handler_service.h"
#include "services/statistics/statistics_user_save.h"

class OneTimeEvent;

/// Sends what the player does to the analytics services. The game only publishes its events; the analytics handlers
/// listen once the game server knows the player, and earlier events are lost.
class StatisticsManager final : public SingleSavableRepresentative<StatisticsManager, StatisticsUserSave>,
                                public IManager {
public:
    static bool IsInitialized() { return Instance() && Instance()->_isInitialized; }
    /// Raised once in a run of the game, when the analytics handlers listen, just before `IsInitialized` turns true.
    static OneTimeEvent& OnInitialized();
    /// Runs the action at once, or as soon as the analytics handlers listen: for publishing events that must not be
    /// lost.
    static void WhenInitialized(std::function<void()> action);

    static HandlerService& Handler() { return Instance()->_handler; }

    Routine Load(GameState state) override;

private:
    void InitializeServices();

    Analytics _analytics{SaveContainer};
    HandlerService _handler{_analytics};
    bool _isInitialized = false;
};
