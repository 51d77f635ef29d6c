#pragma once
#include "ui/facilities/building/rules/building_service.h"
#include "ui/facilities/building/rules/upgrade_cost.h"
#include "ui/facilities/building/rules/upgrade_gains.h"

/// Works out what the upgrade panel shows, and starts the upgrade.
class UnitInteractionV3UpgradeService : public BuildingService {
public:
    /// The state of the upgrade: not started, not started and costing bucks, or running.
    enum class ButtonState { Default, Donate, Boost };
    struct Params {
        UpgradeCostParams CostParams;
        UpgradeInfoParams InfoParams;
        UnitInteractionV3UpgradeService::ButtonState ButtonState{};
        bool IsNeedInstantlyButton = false;
        std::string DefaultButtonText;
        std::int64_t Price = 0, InstantPrice = 0;  // in bucks
    };

    /// Called when an upgrade that takes time has begun.
    std::function<void()> OnStartCallback;

    Params GetParams();
    ButtonState GetButtonState() const;
    TimePanel::Params GetTimeParams() const;
    /// True when the window shows the upgrade panel at once, while the camera is still on its way.
    bool IsNeedPreOpen() const;

    /// Starts the upgrade. When that is refused, leads the player to the missing building or offers the missing
    /// materials. `isImmediate` opens a zone at once, for a special price.
    void OnStart(bool isImmediate);
    void SearchByInfra() const;

    // `DonatCheckAvailability` checks whether the bucks suffice for an upgrade, `InstantlyCheckAvailability` whether
    // they suffice to open a zone at once. Both are false after leading the player to a missing building, or to the
    // bank for missing bucks.
    bool DonatCheckAvailability() const;
    bool InstantlyCheckAvailability() const;

private:
    bool TryStart(bool isImmediate) const;
    bool CheckInfrastructure() const;
    void OpenPurchasing(bool isImmediate);
    std::string DefaultButtonText() const;
};
