#pragma once
#include "units/unit_activity.h"

/// A building in a friend's city at which the visitor may help, for the world's guest reward. Nothing of it is saved.
class GuestActivity final : public IActivity {
public:
    explicit GuestActivity(UnitBase& unit) : _unit(unit) {}

    /// Withdraws all offers.
    static void SetCompleteGuestActionForAllMap();
    bool IsClickAvailable() const { return _isClickAvailable; }

    bool IsValid() const override { return _isClickAvailable; }
    void Start() override;                       // offers
    void ImmediatelyCompleteProcess() override;  // withdraws
    void GiveReady() override;                   // the visitor's tap
    void Restore() override { Start(); }
    void Reset() override {}
    void Stop() override {}

private:
    UnitBase& _unit;
    bool _isClickAvailable = false;
};
