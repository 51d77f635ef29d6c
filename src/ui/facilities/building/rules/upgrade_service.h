#pragma once
#include "ui/facilities/building/rules/building_service.h"
#include "ui/facilities/building/rules/upgrade_cost.h"
#include "ui/facilities/building/rules/upgrade_gains.h"

/// Works out what the upgrade panel shows, and starts the upgrade.
class UnitInteractionV3UpgradeService : public BuildingService {
public:
    /// Not started, not started and paid with bucks, running.
    enum class ButtonState { Default, Donate, Boost };
    struct Params {
        UpgradeCostParams CostParams;
        UpgradeInfoParams InfoParams;
        UnitInteractionV3UpgradeService::ButtonState ButtonState{};
        bool IsNeedInstantlyButton = false;
        std::string DefaultButtonText;
        std::int64_t Price = 0, InstantPrice = 0;  // in bucks
    };

    /// An upgrade that takes time has begun.
    std::function<void()> OnStartCallback;

    Params GetParams();
    ButtonState GetButtonState() const;
    TimePanel::Params GetTimeParams() const;
    /// The window shows the upgrade panel at once, while the camera is still on its way.
    bool IsNeedPreOpen() const;

    /// When it is refused, the player is led to the missing building or offered the missing materials. `isImmediate`
    /// opens a zone at once, for its special price.
    void OnStart(bool isImmediate);
    void SearchByInfra() const;

    // False when a building is missing, to which the player is led, or else bucks, for which the bank opens.
    bool DonatCheckAvailability() const;
    bool InstantlyCheckAvailability() const;

private:
    bool TryStart(bool isImmediate) const;
    bool CheckInfrastructure() const;
    void OpenPurchasing(bool isImmediate);
    std::string DefaultButtonText() const;
};
