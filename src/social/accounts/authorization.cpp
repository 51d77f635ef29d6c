#include "social/accounts/authorization.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"

void PublishAuthorization(ShouldSerializeSocial kind) {
    // TODO: analytics: wait for `StatisticsManager::OnInitialized` unless it `IsInitialized`.
    EventListener::OnDataUpdate(AuthorizationEventData(kind));
}
