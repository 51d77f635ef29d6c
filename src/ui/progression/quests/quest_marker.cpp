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

bool AnyMission(const auto& wants) {
    return std::ranges::any_of(QuestManager::Collection().GetCurrentQuests(), [&](const QuestStateData* quest) {
        return std::ranges::any_of(quest->Missions, wants);
    });
}

bool WantsBought(const MissionData& mission, const Params& item) {
    if (Has(item.EventTypes, mission.Event)) return true;
    return Has(mission.Target, item.Sid) && !Has(StockTypes, mission.Event) &&
           std::ssize(UnitsManager::GetMany.BySid(item.Sid)) < mission.Amount;
}

}  // namespace

bool CheckOnEvent(const Params& params) {
    const auto standsFor = [&](const auto& family) {
        return std::ranges::any_of(family, [&](EventType type) { return Has(params.EventTypes, type); });
    };
    return AnyMission([&](const MissionStateData& mission) {
        const MissionData& data = mission.Data;
        if (standsFor(CraftTypes)) return Has(data.Crafting, params.Fid);
        if (standsFor(UpgradeTypes))
            return !mission.IsDone() && Has(data.Target, params.Sid) && data.Level > params.Count;
        if (standsFor(BuyTypes)) return WantsBought(data, params);
        return standsFor(StockTypes) && Has(data.Target, params.Sid) && Has(StockTypes, data.Event);
    });
}

bool CheckUnitsInShop(const std::vector<ShopUnitDataItem>& units) {
    const std::vector<int> wanted = GetUnitsInShop();
    return std::ranges::any_of(units, [&](const ShopUnitDataItem& unit) { return Has(wanted, unit.Sid); });
}

std::vector<int> GetUnitsInShop() {
    std::vector<int> kinds;
    for (const QuestStateData* quest : QuestManager::Collection().GetCurrentQuests())
        for (const MissionStateData& mission : quest->Missions) {
            if (Has(StockTypes, mission.Data.Event)) continue;
            for (const int sid : mission.Data.Target)
                if (Has(BuyTypes, mission.Data.Event) || !UnitsManager::IsExistInWorldBySid(sid)) kinds.push_back(sid);
        }
    return kinds;
}

}  // namespace QuestMarkerService
