/*
 * Starts the analytics at the first connection to the game server and then runs the actions that
 * waited for it. `Load` only subscribes; `InitializeServices` does the work once, and later
 * connections return at its first line.
 */
#include "services/statistics/statistics_manager.h"

#include "foundation/scene/one_time_event.h"
#include "foundation/scene/singletons.h"
#include "server/connection/server_connection.h"
#include "server/time/unix_time.h"

namespace {
/// The actions that wait until the analytics handlers listen. The scene holds them, since the first may come before
/// `StatisticsManager` exists.
struct DeferredStatistics : MonoSingleton<DeferredStatistics> {
    OneTimeEvent Actions;
};
}  // namespace

OneTimeEvent& StatisticsManager::OnInitialized() {
    return DeferredStatistics::Instance().Actions;
}

void StatisticsManager::WhenInitialized(std::function<void()> action) {
    if (IsInitialized())
        action();
    else
        OnInitialized().Subscribe(std::move(action));
}

Routine StatisticsManager::Load(GameState) {
    Initialize(this);
    // Leaves one subscription however often `Load` runs.
    ServerConnection::OnServerConnected().Unsubscribe(this);
    ServerConnection::OnServerConnected().Subscribe(this, [this] { InitializeServices(); });
    co_return;
}

void StatisticsManager::InitializeServices() {
    if (_isInitialized) return;
    SaveContainer.DayCounterData.CountStart(UnixTime::NowTime());
    _analytics.Secondary.Initialize();
    _analytics.Primary.Initialize();
    _analytics.Attribution.Initialize();
    _handler.Initialize();
    // The handlers are ready by now. `IsInitialized` is still false during the raise, so an action
    // that calls `WhenInitialized` subscribes instead of running at once.
    OnInitialized().Raise();
    _isInitialized = true;
}
