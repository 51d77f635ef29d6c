/*
 * Sends events and user properties to the primary analytics SDK. Events go through Passes and are
 * dropped while the adapter is locked, whereas the properties are set without that check.
 * Initialize sets the user's ids and level at once and leaves the currency balance to a
 * subscription.
 */
#include "services/statistics/adapters/primary_analytics_service.h"

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "server/configuration/build_profile.h"
#include "server/identity/authentification_manager.h"
#include "services/statistics/statistic_names.h"
#include "services/statistics/statistics_user_save.h"

bool PrimaryAnalyticsService::IsLocked() const {
    return SendingType() == StatisticsSendingType::None || !CloudServicesManager::IsAvailable();
}

void PrimaryAnalyticsService::Initialize() {
    IPrimaryAnalyticsSdk& sdk = AnalyticsPlatform::Primary();
    sdk.SetUserId(AuthentificationManager::ServerId());
    sdk.SetUserProperty("UserId", AuthentificationManager::ServerId());
    sdk.SetUserProperty("OldUserId", AuthentificationManager::ActiveUserIdentifier());
    SetUserLevelProp(UserManager::UserLevel());
    // The balance is read inside the callback, when the world has loaded, and not while Initialize
    // runs.
    PlayState::OnWorldLoaded().Subscribe(this, [] {
        constexpr int Bucks = 5;
        AnalyticsPlatform::Primary().SetUserProperty("Hard_Currency",
                                                     std::to_string(StockManager::Data().Count(Bucks)));
    });
}

void PrimaryAnalyticsService::Send(std::string_view eventName, const StatisticParameters& parameters) const {
    if (!Passes(eventName)) return;
    namespace Key = StatisticParam::Base::Primary;
    // The day is read through a reference to the save data, which therefore has to outlive this
    // adapter.
    const StatisticParameters common{{Key::PlayDay, _dayCounter.PlayDay},
                                     {Key::SessionNumber, AnalyticsPlatform::SessionCount()},
                                     {Key::StatisticType, NameOf(SendingType())}};
    // The event's own parameters come first. Joining does not remove duplicates, so a key that is
    // also among the common ones would be sent twice.
    AnalyticsPlatform::Primary().LogEvent(eventName, parameters + common);
}

void PrimaryAnalyticsService::SetUserLevelProp(int level) {
    AnalyticsPlatform::Primary().SetUserProperty("Level", std::to_string(level));
}
