#pragma once
#include "services/statistics/adapters/attribution_service.h"
#include "services/statistics/adapters/primary_analytics_service.h"
#include "services/statistics/adapters/secondary_analytics_service.h"
#include "services/statistics/statistics_user_save.h"

/// What a handler works with: the three services, and what it must report only once.
struct Analytics {
    explicit Analytics(StatisticsUserSave& save) : Primary(save.DayCounterData), FirstTimes(save.HandlerData) {}

    SecondaryAnalyticsService Secondary;
    PrimaryAnalyticsService Primary;
    AttributionService Attribution;
    HandlerSaveData& FirstTimes;

    /// With the player's level before the parameters.
    void SendPrimary(std::string_view eventName, const StatisticParameters& parameters = {}) const;
    /// To both analytics services, the one or the other first. Only the primary one gets the level.
    void SendPrimaryFirst(std::string_view eventName, const StatisticParameters& parameters = {}) const {
        SendPrimary(eventName, parameters);
        Secondary.Send(eventName, parameters);
    }
    void SendSecondaryFirst(std::string_view eventName, const StatisticParameters& parameters = {}) const {
        Secondary.Send(eventName, parameters);
        SendPrimary(eventName, parameters);
    }
};
