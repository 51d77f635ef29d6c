#pragma once
#include <memory>
#include <vector>

#include "gamedata/pairs.h"

class UnitBase;

/// Something that a unit does for a while: growing, producing, helping a friend. Its state and its deadline are in the
/// unit's record.
class IActivity {
public:
    virtual ~IActivity() = default;

    virtual std::vector<ScriptableIntInt> GetRequirements() const = 0;  // what starting costs
    virtual bool IsValid() const = 0;                                   // it may start now
    virtual void Start() = 0;
    virtual void ImmediatelyCompleteProcess() = 0;
    virtual void GiveReady() = 0;  // hands out the result
    virtual void Restore() = 0;    // goes on after a load
    virtual void Reset() = 0;      // forgets the deadline, too
    virtual void Stop() = 0;
};

/// What a tap on a unit does.
class UnitActionBase {
public:
    virtual ~UnitActionBase() = default;
    virtual void Click() = 0;
    /// After the world has been loaded: what ran goes on.
    virtual void Restore() = 0;
};

/// All processes that units know. `unit_kinds.cpp` tells who has which.
enum class ActivityType {
    None,
    GuestActivity,
    // production and income
    CraftingActivityBase,
    LivingCraftingActivity,
    GoldenCraftingActivity,
    SwapHouseCraftingActivity,
    ResourceCraftingActivity,
    BookerHouseActivity,
    MissionHouseActivity,
    // construction
    FoundationUpgradeActivity,
    UpgradeActivity,
    LivingUpgradeActivity,
    GoldenUpgradeActivity,
    DecorUpgradeActivity,
    StorehouseUpgradeActivity,
    SwapHouseUpgradeActivity,
    ZoneUpgradeActivity,
    BridgeUpgradeActivity,
};
enum class UnitActionType {
    None,
    GuestUnitAction,
    FoundationUnitAction,
    CraftingUpgradeUnitAction,
    CityHallUnitAction,
    LivingUnitAction,
    GoldenUnitAction,
    DecorUnitAction,
    StorehouseUnitAction,
    SwapHouseUnitAction,
    BookerHouseUnitAction,
    MissionHouseUnitAction,
    OrderHouseUnitAction,
    PortUnitAction,
    ZoneUnitAction,
    ResourceUnitAction,
};

/// Null for None. Units do nothing yet, so there is nothing for the others either.
std::unique_ptr<IActivity> MakeActivity(ActivityType type, UnitBase& unit);
std::unique_ptr<UnitActionBase> MakeUnitAction(UnitActionType type, UnitBase& unit);
