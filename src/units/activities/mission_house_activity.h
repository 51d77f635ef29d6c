#pragma once
#include "units/activities/timed_activity.h"

/// Turns a scout camp ready when the first of its scouts is due. The scouts themselves are `MissionHouseManager`'s.
class MissionHouseActivity final : public TimedActivity {
public:
    explicit MissionHouseActivity(UnitBase& unit) : TimedActivity(unit) {}

    /// Whenever a scout was sent.
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    void GiveReady() override;
    void Restore() override;
    void Stop() override;

private:
    Subscription _scoutFinished = 0;
};
