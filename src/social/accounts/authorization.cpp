/*
 * Passes the sign-in event on once StatisticsManager is initialized, holding the account kind by
 * value until then.
 */
#include "social/accounts/authorization.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "services/statistics/statistics_manager.h"

void PublishAuthorization(ShouldSerializeSocial kind) {
    StatisticsManager::WhenInitialized([kind] { EventListener::OnDataUpdate(AuthorizationEventData(kind)); });
}
