/*
 * Reads the player's level anew for each event; the primary adapter then appends its common
 * parameters after the event's own.
 */
#include "services/statistics/analytics.h"

#include "economy/account/user_manager.h"
#include "services/statistics/statistic_names.h"

void Analytics::SendPrimary(std::string_view eventName, const StatisticParameters& parameters) const {
    Primary.Send(eventName, StatisticParameters{{StatisticParam::User::Level, UserManager::UserLevel()}} + parameters);
}
