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

/// Something that a unit does for a while: growing, producing, helping a friend. The unit's record holds the activity's
/// state and deadline. An activity with a price is started by `TechnoManager::TryStartJob`.
class IActivity : public Watched {
public:
    virtual ~IActivity() = default;

    virtual std::vector<ScriptableIntInt> GetRequirements() const { return {}; }  // what starting costs
    virtual bool IsValid() const = 0;  // true when the activity may start now
    /// Tells analytics and quests what the activity's price is paid for.
    virtual std::optional<TransactionContext> ContextOfSpentMaterialsForStartActivity() const { return {}; }
    virtual void Start() = 0;
    virtual void ImmediatelyCompleteProcess() = 0;
    /// Hands out the activity's result, which may give the unit other activities, or take it off the map.
    virtual void GiveReady() = 0;
    virtual void Restore() = 0;  // continues after a load; harmless while the activity runs
    virtual void Reset() = 0;    // stops the activity, and forgets its deadline
    virtual void Stop() = 0;
};

/// An activity to which workers walk when it starts.
class IWorkersWalkingFromStartActivity {
public:
    virtual ~IWorkersWalkingFromStartActivity() = default;

    /// The pictures shown while the activity runs, among them the figures of its workers.
    virtual std::span<const ElementData> CompositionElements() const = 0;
    virtual void PlayCompositionByElementName(const std::string& name) = 0;
    /// Hides the figures of the workers at the building until the walking workers arrive.
    virtual void Initialize() = 0;
};

/// All activities that units can have. The table in `unit_kinds.cpp` says which family has which.
enum class ActivityType {
    None,
    GuestActivity,
    // activities of production and income
    CraftingActivityBase,
    LivingCraftingActivity,
    GoldenCraftingActivity,
    SwapHouseCraftingActivity,
    ResourceCraftingActivity,
    BookerHouseActivity,
    MissionHouseActivity,
    // activities of building and upgrading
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

/// Makes an activity or a tap action of this type for the unit; null for `None`.
std::unique_ptr<IActivity> MakeActivity(ActivityType type, UnitBase& unit);
std::unique_ptr<UnitActionBase> MakeUnitAction(UnitActionType type, UnitBase& unit);
