#pragma once
#include "services/statistics/adapters/send_statistic_base_service.h"
#include "services/statistics/analytics_sdks.h"

struct DayCounterSaveData;

/// The first analytics service, which also hears of test builds. The service learns who the player is even while it is
/// locked.
class PrimaryAnalyticsService final : public SendStatisticBaseService {
public:
    explicit PrimaryAnalyticsService(const DayCounterSaveData& dayCounter)
        : SendStatisticBaseService("Primary", "#00FFEE"), _dayCounter(dayCounter) {}

    bool IsLocked() const override;
    void Initialize();
    /// Sends an event, and adds the play day, the session and the sending type.
    void Send(std::string_view eventName, const StatisticParameters& parameters = {}) const;
    static void SetUserLevelProp(int level);

private:
    const DayCounterSaveData& _dayCounter;
};
