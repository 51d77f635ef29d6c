#pragma once
#include "units/activities/timed_activity.h"

/// Marks a scout camp as ready when the first of its scouts is due back. `MissionHouseManager` keeps the scouts
/// themselves.
class MissionHouseActivity final : public TimedActivity {
public:
    explicit MissionHouseActivity(UnitBase& unit) : TimedActivity(unit) {}

    /// Waits for the scout who is due back first. Called whenever a scout was sent out.
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    void GiveReady() override;
    void Restore() override;
    void Stop() override;

private:
    Subscription _scoutFinished = 0;
};
