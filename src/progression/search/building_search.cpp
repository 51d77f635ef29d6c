#include "progression/search/building_search.h"

#include <algorithm>
#include <climits>

#include "gamedata/units/facility_kinds.h"
#include "progression/search_action_helper.h"
#include "units/units_manager.h"

namespace BuildingSearch {
namespace {

using namespace SearchActionHelper;

bool Contains(const Sids& list, int id) {
    return std::ranges::count(list, id) > 0;
}

/// Adds buildings of these kinds from the stock to the ways on which a search can lead the player. `wayOf` tells how
/// soon each of them helps.
template <class WayOf>
void AddStored(Ways& ways, const Sids& kinds, WayOf wayOf) {
    for (const UnitData* stored : UnitsManager::GetStockUnits())
        if (Contains(kinds, stored->SId()))
            ways.Add(wayOf(*stored), [sid = stored->SId()] {
                OpenStockWindowOnUnit(sid);
                return true;
            });
}

void AddElsewhere(Ways& ways, const Sids& kinds, const std::function<void(UnitBase&)>& onNewLand = {}) {
    ways.AddShop(kinds);
    ways.AddNewLand(kinds, onNewLand);
}

/// Adds the upgrades of these buildings to the ways on which a search can lead the player, busy buildings last. For a
/// building that is on its way to the next level already, `wayOf` tells how soon it helps.
template <class WayOf>
void AddUpgrades(Ways& ways, std::vector<UnitBase*> units, WayOf wayOf) {
    std::ranges::stable_sort(units, {}, [](const UnitBase* unit) { return unit->IsCrafting() || unit->IsUpgrade(); });
    for (UnitBase* unit : units)
        if (unit->IsReadyUpgrade() || unit->IsUpgrade())
            ways.AddPoint(wayOf(*unit), *unit);
        else
            ways.Add(Way::Upgrade, [unit] { return SafeOpenUnitInteractionOnUpgradePanel(*unit); });
}

int LevelOf(const UnitBase* unit) {
    return unit->UnitData.Level();
}

}  // namespace

void AddLevels(Ways& ways, const SearchParams& goal) {
    const auto isLow = [&](const UnitData& unit) { return unit.Level() < goal.Level; };
    // Whether the goal only asks to start upgrades. Such a goal has counted every start, so buildings that have the
    // level, or are on their way to it, no longer help.
    const bool isForStart = goal.EventType == EventType::StartUpgrade;

    std::vector<UnitBase*> lower = UnitsByIds(goal.Ids);
    for (UnitBase* unit : UnitsOfKinds(goal.Storage, true))
        if (std::ranges::count(lower, unit) == 0) lower.push_back(unit);
    std::erase_if(lower, [&](const UnitBase* unit) { return !isLow(unit->UnitData); });
    std::ranges::stable_sort(lower, std::greater(), LevelOf);
    // Whether a building's next upgrade brings it to the goal's level: a building site, for instance, only gets to
    // level 1.
    const auto getsThere = [&](const UnitBase* unit) { return unit->UnitData.Level() + 1 >= goal.Level; };
    const auto isOnItsWay = [&](const UnitBase* unit) { return unit->IsUpgrade() && getsThere(unit); };
    const bool isEnough = std::ranges::count_if(lower, isOnItsWay) >= goal.Missing;
    const auto wayOf = [&](const UnitBase& unit) {
        if (!getsThere(&unit)) return Way::Upgrade;
        if (isForStart) return Way::Elsewhere;  // its upgrade has counted
        if (unit.IsReadyUpgrade()) return Way::Collect;
        return isEnough ? Way::Wait : Way::Elsewhere;
    };
    // Leads the player to a building that lacks only one level, even if it is busy or in the stock, rather than to a
    // new building site.
    const auto farther = std::ranges::stable_partition(lower, getsThere);
    AddUpgrades(ways, {lower.begin(), farther.begin()}, wayOf);

    AddStored(ways, goal.Storage, [&](const UnitData& unit) {
        if (isLow(unit)) return Way::Upgrade;
        return isForStart ? Way::Elsewhere : Way::TakeOut;
    });
    AddUpgrades(ways, {farther.begin(), farther.end()}, wayOf);
    AddElsewhere(ways, goal.Storage);
}

void AddGrowth(Ways& ways, const Sids& kinds, bool isOneEnough) {
    std::vector<UnitBase*> units = UnitsOfKinds(kinds, true);
    std::erase_if(units, [](const UnitBase* unit) { return !unit->UnitAdminData->IsCanUpgrade(); });
    std::ranges::stable_sort(units, {}, LevelOf);  // the first levels cost least
    AddUpgrades(ways, std::move(units), [&](const UnitBase& unit) {
        if (unit.IsReadyUpgrade()) return Way::Collect;
        return isOneEnough ? Way::Wait : Way::Elsewhere;
    });
    AddStored(ways, kinds, [](const UnitData&) { return Way::TakeOut; });
    AddElsewhere(ways, kinds);
}

void AddVisits(Ways& ways, const Sids& kinds) {
    for (UnitBase* unit : SoonestFirst(UnitsOfKinds(kinds, true)))
        ways.AddPoint(unit->IsUpgrade() ? Way::Wait : Way::Begin, *unit);
    AddStored(ways, kinds, [](const UnitData&) { return Way::TakeOut; });
    AddElsewhere(ways, kinds);
}

void AddIncome(Ways& ways, const Sids& kinds) {
    std::vector<UnitBase*> units = SoonestFirst(UnitsOfKinds(kinds, true));
    std::ranges::stable_sort(units, {}, [](const UnitBase* unit) { return unit->UnitData.CraftingTime(); });
    for (UnitBase* unit : units)
        if (unit->IsReady())
            ways.AddPoint(Way::Collect, *unit);
        else
            ways.AddPoint(unit->UnitData.Level() > 0 && !unit->IsUpgrade() ? Way::Begin : Way::Wait, *unit);
    AddStored(ways, kinds, [](const UnitData&) { return Way::TakeOut; });
    AddElsewhere(ways, kinds);
}

void AddMakers(Ways& ways, const Sids& kinds, const Sids& recipes, bool isForStart,
               const std::function<void(UnitBase&)>& onNotYet) {
    const auto knows = [&](const UnitData& unit, int more = 0) {
        return IsMade(recipes, unit.SId(), unit.Level() + more);
    };
    const auto wayTo = [&](const UnitBase& unit) {
        const bool isAtIt = !isForStart && Contains(recipes, unit.UnitData.FormulaId());
        if (unit.IsUpgrade() || unit.IsReadyUpgrade()) {
            if (!knows(unit.UnitData, 1)) return Way::Upgrade;
            return unit.IsUpgrade() ? Way::Busy : Way::Begin;
        }
        if (unit.IsReadyCraft() && isAtIt) return Way::Collect;
        if (!knows(unit.UnitData)) return Way::Upgrade;
        if (unit.IsCrafting()) return isAtIt ? Way::Wait : Way::Busy;
        return Way::Begin;
    };
    const auto addUpgrade = [&](Way way, UnitBase* unit) {
        ways.Add(way, [unit, onNotYet] {
            const bool isShown = SafeOpenUnitInteractionOnUpgradePanel(*unit);
            if (isShown && onNotYet) onNotYet(*unit);
            return isShown;
        });
    };
    std::vector<UnitBase*> farther;
    for (UnitBase* unit : SoonestFirst(UnitsOfKinds(kinds, true))) {
        if (!IsMade(recipes, unit->UnitData.SId(), INT_MAX)) continue;
        const Way way = wayTo(*unit);
        if (way != Way::Upgrade)
            ways.Add(way, [unit, recipes] { return SafeOpenUnitInteractionOnCraftPanel(*unit, recipes); });
        else if (knows(unit->UnitData, 1))
            addUpgrade(way, unit);
        else
            farther.push_back(unit);
    }
    AddStored(ways, kinds, [&](const UnitData& unit) { return knows(unit) ? Way::TakeOut : Way::Upgrade; });

    // Leads the player to buy a building that can begin the recipe at once, rather than to upgrade one that lacks
    // several levels.
    Sids ready = kinds;
    std::erase_if(ready, [&](int kind) { return !IsMade(recipes, kind, 1); });
    ways.AddShop(ready);
    std::ranges::stable_sort(farther, std::greater(), LevelOf);
    for (UnitBase* unit : farther) addUpgrade(Way::Shop, unit);
    AddElsewhere(ways, kinds, onNotYet);
}

void AddGatherings(Ways& ways, const Sids& kindsAndMaterials) {
    const auto isOfKind = [&](const UnitBase* unit) { return Contains(kindsAndMaterials, unit->UnitData.SId()); };
    const auto yields = [&](const UnitBase* unit) {
        const auto& outs = unit->UnitAdminData->AdminDataByCast<ResourceAdminItem>()->Outs;
        return std::ranges::any_of(outs, [&](const auto& out) { return Contains(kindsAndMaterials, out.Key); });
    };
    std::vector<UnitBase*> wanted = UnitsManager::GetMany.ByType(UnitClass::ResourcedUnit);
    std::erase_if(wanted, [&](const UnitBase* unit) { return !isOfKind(unit) && !yields(unit); });
    std::ranges::stable_partition(wanted, isOfKind);
    for (UnitBase* unit : SoonestFirst(wanted))
        if (unit->ReplaceComponent->OnUndiscoveredTerritory())
            ways.Add(Way::NewLand, [unit] { return OpenLandOf(*unit); });
        else
            ways.Add(Way::Gather, [unit] { return Tap(*unit); });
}

}  // namespace BuildingSearch
