#include <algorithm>
#include <numeric>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "gamedata/common/interval_driven_data.h"
#include "gamedata/units/facility_kinds.h"
#include "progression/quest_manager.h"
#include "social/social_data_manager.h"
#include "units/queries/owned_units.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

template <class Test>
int CountUnits(const std::vector<int>& kinds, Test holds) {
    return int(std::ranges::count_if(OwnedUnits(kinds), [&](const UnitData* unit) { return holds(*unit); }));
}

bool IsUpgrading(const UnitData& unit) {
    return unit.ActionState() == ActionState::Upgrade || unit.ActionState() == ActionState::ReadyUpgrade;
}

/// Counts the trees, rocks and the like that still have to be cleared away.
int CountResources(const EventParams& goal) {
    int byKind = 0, containing = 0, amount = 0;
    for (const int sid : goal.Targets) byKind += int(UnitsManager::GetMany.BySid(sid).size());
    for (const UnitBase* unit : UnitsManager::GetMany.All()) {
        const auto* resource =
            unit->UnitAdminData ? unit->UnitAdminData->AdminDataByCast<ResourceAdminItem>() : nullptr;
        if (!resource) continue;
        int given = 0;
        for (const auto& [sid, count] : resource->Outs)
            if (std::ranges::find(goal.Targets, sid) != goal.Targets.end()) given += count;
        containing += given > 0;
        amount += given;
    }
    switch (goal.Function) {
        case CountingFunction::count:
            return containing;
        case CountingFunction::sum:
            return amount;
        default:
            return byKind;
    }
}

}  // namespace

int EventListener::GetAutoCompletePoints(const EventParams& goal, int current) {
    const int target = goal.Targets.empty() ? 0 : goal.Targets.front();
    switch (goal.EventType) {
        case EventType::BuyFromShop:
            // A bought building counts towards the goal even while it is being built, or when it was put away
            // unfinished.
            return CountUnits(goal.Targets, [](const UnitData& unit) {
                return unit.Level() > 0 || IsUpgrading(unit) || UnitsManager::GetUnitDataFromStockById(unit.Id());
            });
        // A goal to place a building that was a gift counts every building of its kind: players may have replaced the
        // gift, or have had one before.
        case EventType::ConfirmUnitReplaceFromStock:
            return std::max(current, std::accumulate(goal.Targets.begin(), goal.Targets.end(), 0, [](int sum, int sid) {
                                return sum + int(UnitsManager::GetMany.ByZoneState(sid, true).size());
                            }));
        case EventType::CollectResource:
            return std::max(goal.Required - CountResources(goal), current);
        case EventType::StartUpgrade:
            return CountUnits(goal.Targets, [&](const UnitData& unit) {
                return unit.Level() >= goal.Required || (unit.Level() + 1 == goal.Required && IsUpgrading(unit));
            });
        case EventType::ReadyUpgrade: {
            const auto isHighEnough = [&](const UnitData& unit) { return unit.Level() >= goal.Required; };
            return CountUnits(goal.Targets, isHighEnough) > 0 ? goal.Required : 0;
        }
        case EventType::LevelUp:
            if (target == AdminDataHelper::WorldData().Constant.Happiness && target != 0)
                return StockManager::Levels().Happiness().CurrentLevel();
            return target == StockManager::Experience ? StockManager::Levels().Experience().CurrentLevel() : 0;
        case EventType::FinishQuest:
            return std::ranges::any_of(goal.Quests, QuestManager::IsFinished) ? goal.Required : 0;
        case EventType::SelectNickname:
            return std::max(current, int(UserManager::MyProfile().HasOwnName()));
        case EventType::ChooseAvatar:
            return std::max(current, int(UserManager::MyProfile().HasOwnAvatar()));
        case EventType::TotalFriendsRefresh:
            return std::max(current, SocialDataManager::PlayerProfiles().AllFriendsCount() - 1);  // without the mayor
        case EventType::MarkCalendar:
            return UserManager::CalendarCountdown() - 1;
        case EventType::UnlockLand:
            return WorldManager::IsWorldOpened(goal.Land);
        default:
            return current;
    }
}
