#pragma once
#include "units/unit_activity.h"

/// A visitor's help at a building in a friend's city, for which the visitor gets the world's guest reward. Nothing of
/// it is saved.
class GuestActivity final : public IActivity {
public:
    explicit GuestActivity(UnitBase& unit) : _unit(unit) {}

    /// Ends the visitor's chances to help, at all buildings on the map.
    static void SetCompleteGuestActionForAllMap();
    bool IsClickAvailable() const { return _isClickAvailable; }

    bool IsValid() const override { return _isClickAvailable; }
    void Start() override;                       // offers the visitor to help
    void ImmediatelyCompleteProcess() override;  // withdraws the offer
    void GiveReady() override;                   // takes the help, and gives the reward
    void Restore() override { Start(); }
    void Reset() override {}
    void Stop() override {}

private:
    UnitBase& _unit;
    bool _isClickAvailable = false;
};
