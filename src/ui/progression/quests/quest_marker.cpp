/*
 * Decides which buildings, recipes and stock items get the quest badge by testing them against the
 * open missions of the current quests. The missions are gathered afresh on each call, so there is
 * no cache to keep in step. `CheckOnEvent` sorts an item by what the player can do with it, while
 * the shop's answers come from `LacksBuildings`. Missions that wait for a finished product or
 * upgrade stop asking for more once enough work is in progress.
 */
#include "ui/progression/quests/quest_marker.h"

#include <algorithm>
#include <array>

#include "gamedata/units/shop_unit_data_model.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_collection_service.h"
#include "units/units_manager.h"

namespace QuestMarkerService {
namespace {

constexpr std::array CraftTypes{EventType::ReadyCraft, EventType::StartCrafting, EventType::ImmediatelyCompleteCraft,
                                EventType::SpeedUpCrafting};
constexpr std::array UpgradeTypes{EventType::ReadyUpgrade, EventType::StartUpgrade,
                                  EventType::ImmediatelyCompleteUpgrade, EventType::SpeedUpUpgrade};
constexpr std::array BuyTypes{EventType::BuyFromShop};
constexpr std::array StockTypes{EventType::RemoveFromStock, EventType::ChooseGift};

bool Has(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != list.end();
}

// The pointers lead into the quests' own mission lists, so use them at once and don't keep them.
std::vector<const MissionStateData*> OpenMissions() {
    std::vector<const MissionStateData*> missions;
    for (const QuestStateData* quest : QuestManager::Collection().GetCurrentQuests())
        for (const MissionStateData& mission : quest->Missions)
            if (!mission.IsDone()) missions.push_back(&mission);
    return missions;
}

// Never below 1: with 5 required and 3 there it gives 2, with 5 of 5 still 1. Otherwise zero busy
// units would pass as enough in the checks below.
int MissingOf(const MissionStateData& mission) {
    return std::max(1, mission.RequiredAmount() - mission.CurrentAmount());
}

/// Whether as many products as the mission still needs are being made or wait to be collected.
bool IsUnderWay(const MissionStateData& mission) {
    const auto isAtIt = [&](const UnitBase* unit) {
        return unit->UnitData.FormulaId() && Has(mission.Data.Crafting, unit->UnitData.FormulaId());
    };
    // A mission that asks for the start of crafting is never under way here, so it keeps its
    // badge.
    return mission.Data.Event == EventType::ReadyCraft &&
           std::ranges::count_if(UnitsManager::GetMany.All(), isAtIt) >= MissingOf(mission);
}

/// Whether as many buildings as the mission still needs are being built or upgraded to the level that it asks for.
bool IsBeingBuilt(const MissionStateData& mission) {
    const auto isUpgrading = [&](const UnitBase* unit) {
        // For a mission that asks for level 3, a level 2 building in upgrade counts and a level 1
        // building doesn't.
        return (unit->IsUpgrade() || unit->IsReadyUpgrade()) && unit->UnitData.Level() + 1 >= mission.Data.Level &&
               Has(mission.Data.Target, unit->UnitData.SId());
    };
    return mission.Data.Event == EventType::ReadyUpgrade &&
           std::ranges::count_if(UnitsManager::GetMany.All(), isUpgrading) >= MissingOf(mission);
}

/// Whether the player has fewer buildings than the mission needs, wherever they are and however far they are built.
bool LacksBuildings(const MissionStateData& mission) {
    const MissionData& data = mission.Data;
    if (Has(StockTypes, data.Event)) return false;
    // An open purchase mission wants another purchase, whatever the player owns already.
    if (Has(BuyTypes, data.Event)) return true;
    // Upgrade missions need `Amount` buildings, so 2 owned of 3 is too few. For other missions one
    // building of any target kind will do.
    const bool needsEach = data.Event == EventType::StartUpgrade || data.Event == EventType::ReadyUpgrade;
    int owned = 0;
    for (const int sid : data.Target) owned += UnitsManager::GetCount(sid, false);
    return owned < (needsEach ? data.Amount : 1);
}

}  // namespace

bool CheckOnEvent(const Params& params) {
    const auto standsFor = [&](const auto& family) {
        return std::ranges::any_of(family, [&](EventType type) { return Has(params.EventTypes, type); });
    };
    return std::ranges::any_of(OpenMissions(), [&](const MissionStateData* mission) {
        const MissionData& data = mission->Data;
        // Recipes are matched by `Fid` alone, so this has to return before the test of `Sid`.
        if (standsFor(CraftTypes)) return Has(data.Crafting, params.Fid) && !IsUnderWay(*mission);
        if (!Has(data.Target, params.Sid)) return false;
        // A mission for level 3 marks buildings up to level 2.
        if (standsFor(UpgradeTypes)) return data.Level > params.Count && !IsBeingBuilt(*mission);
        if (standsFor(BuyTypes)) return LacksBuildings(*mission);
        return standsFor(StockTypes) &&
               (Has(StockTypes, data.Event) || data.Event == EventType::ConfirmUnitReplaceFromStock);
    });
}

bool CheckUnitsInShop(const std::vector<ShopUnitDataItem>& units) {
    const std::vector<int> wanted = GetUnitsInShop();
    return std::ranges::any_of(units, [&](const ShopUnitDataItem& unit) { return Has(wanted, unit.Sid); });
}

std::vector<int> GetUnitsInShop() {
    std::vector<int> kinds;
    for (const MissionStateData* mission : OpenMissions())
        if (LacksBuildings(*mission))
            kinds.insert(kinds.end(), mission->Data.Target.begin(), mission->Data.Target.end());
    return kinds;
}

}  // namespace QuestMarkerService
