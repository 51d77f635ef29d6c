#pragma once
#include "services/statistics/adapters/attribution_service.h"
#include "services/statistics/adapters/primary_analytics_service.h"
#include "services/statistics/adapters/secondary_analytics_service.h"
#include "services/statistics/statistics_user_save.h"

/// What the analytics handlers work with: the three outside services, and the record of what is reported only once.
struct Analytics {
    explicit Analytics(StatisticsUserSave& save) : Primary(save.DayCounterData), FirstTimes(save.HandlerData) {}

    SecondaryAnalyticsService Secondary;
    PrimaryAnalyticsService Primary;
    AttributionService Attribution;
    HandlerSaveData& FirstTimes;

    /// Sends an event to the primary service, with the player's level before the parameters.
    void SendPrimary(std::string_view eventName, const StatisticParameters& parameters = {}) const;
    /// `SendPrimaryFirst` and `SendSecondaryFirst` send an event to both analytics services. Only the primary one gets
    /// the player's level.
    void SendPrimaryFirst(std::string_view eventName, const StatisticParameters& parameters = {}) const {
        SendPrimary(eventName, parameters);
        Secondary.Send(eventName, parameters);
    }
    void SendSecondaryFirst(std::string_view eventName, const StatisticParameters& parameters = {}) const {
        Secondary.Send(eventName, parameters);
        SendPrimary(eventName, parameters);
    }
};
