/*
 * Two factories that turn a stored type value into the object that carries out the behaviour. Each
 * call creates a new object bound to the given unit and passes its ownership to the caller. Both
 * return null for None alone, and both have a fallback for values without a case of their own.
 */
#include "units/unit_activity.h"

#include "units/actions/guest_unit_action.h"
#include "units/actions/house_unit_actions.h"
#include "units/actions/resource_unit_action.h"
#include "units/activities/crafting_activity.h"
#include "units/activities/guest_activity.h"
#include "units/activities/income_activity.h"
#include "units/activities/mission_house_activity.h"
#include "units/activities/resource_crafting_activity.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/activities/upgrade_activity.h"

std::unique_ptr<IActivity> MakeActivity(ActivityType type, UnitBase& unit) {
    using Type = ActivityType;
    switch (type) {
        // Must be listed, or None would reach the default and start an upgrade.
        case Type::None:
            return nullptr;
        case Type::GuestActivity:
            return std::make_unique<GuestActivity>(unit);
        case Type::CraftingActivityBase:
            return std::make_unique<CraftingActivityBase>(unit);
        case Type::LivingCraftingActivity:
            return std::make_unique<LivingCraftingActivity>(unit);
        case Type::GoldenCraftingActivity:
            return std::make_unique<GoldenCraftingActivity>(unit);
        case Type::SwapHouseCraftingActivity:
            return std::make_unique<SwapHouseCraftingActivity>(unit);
        case Type::ResourceCraftingActivity:
            return std::make_unique<ResourceCraftingActivity>(unit);
        case Type::BookerHouseActivity:
            return std::make_unique<BookerHouseActivity>(unit);
        case Type::MissionHouseActivity:
            return std::make_unique<MissionHouseActivity>(unit);
        // The one upgrade with a class of its own. It needs no type argument, as the class already
        // settles which upgrade it is.
        case Type::ZoneUpgradeActivity:
            return std::make_unique<ZoneUpgradeActivity>(unit);
        // The type goes along because one class serves several values here. A new activity that is
        // no upgrade needs its own case above, since the default hides a forgotten one from the
        // compiler's switch warnings.
        default:  // the other upgrades differ only in what the new level brings
            return std::make_unique<UpgradeActivityWithWalkingWorkers>(unit, type);
    }
}

std::unique_ptr<UnitActionBase> MakeUnitAction(UnitActionType type, UnitBase& unit) {
    using Type = UnitActionType;
    switch (type) {
        case Type::None:
            return nullptr;
        case Type::GuestUnitAction:
            return std::make_unique<GuestUnitAction>(unit);
        case Type::SwapHouseUnitAction:
            return std::make_unique<SwapHouseUnitAction>(unit);
        case Type::BookerHouseUnitAction:
            return std::make_unique<BookerHouseUnitAction>(unit);
        case Type::MissionHouseUnitAction:
            return std::make_unique<MissionHouseUnitAction>(unit);
        case Type::OrderHouseUnitAction:
            return std::make_unique<OrderHouseUnitAction>(unit);
        case Type::PortUnitAction:
            return std::make_unique<PortUnitAction>(unit);
        case Type::ResourceUnitAction:
            return std::make_unique<ResourceUnitAction>(unit);
        // A value without a special class gets the plain base action rather than null, so
        // UnitActionBase must stay a class that can be created by itself.
        default:
            return std::make_unique<UnitActionBase>(unit);
    }
}
