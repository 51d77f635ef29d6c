#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "economy/transactions/transaction.h"
#include "engine/core/ref.h"

class UnitActionBase;
class UnitBase;
struct ElementData;

/// Something that a unit does for a while: growing, producing, helping a friend. Its state and its deadline are in the
/// unit's record. What has a price is started by `TechnoManager::TryStartJob`.
class IActivity : public Watched {
public:
    virtual ~IActivity() = default;

    virtual std::vector<ScriptableIntInt> GetRequirements() const { return {}; }  // what starting costs
    virtual bool IsValid() const = 0;                                             // it may start now
    /// Why the price is paid.
    virtual std::optional<TransactionContext> ContextOfSpentMaterialsForStartActivity() const { return {}; }
    virtual void Start() = 0;
    virtual void ImmediatelyCompleteProcess() = 0;
    /// Hands out the result. The unit may get other activities by it, or leave the map.
    virtual void GiveReady() = 0;
    virtual void Restore() = 0;  // goes on after a load; harmless when it runs
    virtual void Reset() = 0;    // stops, and forgets the deadline
    virtual void Stop() = 0;
};

/// An activity to which workers walk when it starts.
class IWorkersWalkingFromStartActivity {
public:
    virtual ~IWorkersWalkingFromStartActivity() = default;

    /// What is shown while it runs, among it the figures of its workers.
    virtual std::span<const ElementData> CompositionElements() const = 0;
    virtual void PlayCompositionByElementName(const std::string& name) = 0;
    /// Makes the figures wait for their workers.
    virtual void Initialize() = 0;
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

/// Null for None.
std::unique_ptr<IActivity> MakeActivity(ActivityType type, UnitBase& unit);
std::unique_ptr<UnitActionBase> MakeUnitAction(UnitActionType type, UnitBase& unit);
