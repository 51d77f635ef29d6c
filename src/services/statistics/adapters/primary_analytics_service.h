#pragma once
#include "services/statistics/adapters/send_statistic_base_service.h"
#include "services/statistics/analytics_sdks.h"

struct DayCounterSaveData;

/// The adapter for the first of the two analytics services, which also gets the events of test builds. The service
/// learns who the player is even while this adapter is locked.
class PrimaryAnalyticsService final : public SendStatisticBaseService {
public:
    explicit PrimaryAnalyticsService(const DayCounterSaveData& dayCounter)
        : SendStatisticBaseService("Primary", "#00FFEE"), _dayCounter(dayCounter) {}

    bool IsLocked() const override;
    void Initialize();
    /// Sends an event with the day of play, the number of the session, and whether it comes from a test build.
    void Send(std::string_view eventName, const StatisticParameters& parameters = {}) const;
    static void SetUserLevelProp(int level);

private:
    const DayCounterSaveData& _dayCounter;
};
